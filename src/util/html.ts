const words = (text: string) => new Set(text.split(' '));

/** Elements that stay. Of all others only the contents do. */
const shown = words(
  'a abbr address article b big blockquote br center cite code dd del details div dl dt em figcaption ' +
    'figure font footer h1 h2 h3 h4 h5 h6 header hr i img ins li mark ol p pre q s section small span ' +
    'strike strong sub summary sup table tbody td tfoot th thead tr u ul',
);

/** Elements that go with their contents, which are not meant to be read. */
const removed = words(
  'audio button canvas iframe math noembed noframes noscript object script select style svg template textarea ' +
    'title video',
);

const attributes = words(
  'align alt bgcolor border cellpadding cellspacing color colspan dir face height lang rowspan size start ' +
    'title type valign width',
);

const addresses = new Map([
  ['href', /^(https?|mailto|tel):/i],
  ['src', /^(https?:|data:image\/(gif|jpeg|png|webp)[;,])/i],
]);

/** What a text may decide about itself: its looks, not its place on the screen. */
const looks =
  /^((background-)?color|clear|display|float|(letter|word)-spacing|line-height|(max-)?(height|width)|opacity|vertical-align|white-space|(border|font|list-style|margin|padding|text)(-[a-z-]+)?)$/;

/** No function but a colour's, since others may hold an address; no negative length, which leads out of place. */
const plainValue = /^(?!.*-[\d.])([^()\\]|rgba?\([^()]*\))*$/;

/**
 * HTML from outside, rebuilt from its harmless parts: nothing in it runs, asks for input or uses the app's own
 * elements. Links open outside the app. Where its styles are kept, it has to stand in a box that clips it.
 */
export function cleanHtml(html: string | null | undefined, { styles }: { styles: 'keep' | 'drop' }): string {
  // A parsed document is inert: it runs no script and loads no picture.
  const source = new DOMParser().parseFromString(html ?? '', 'text/html');
  const walker = source.createTreeWalker(
    source.body,
    NodeFilter.SHOW_ELEMENT | NodeFilter.SHOW_TEXT,
    (node) => {
      if (node instanceof Text || shown.has((node as Element).localName)) return NodeFilter.FILTER_ACCEPT;
      return removed.has((node as Element).localName) ? NodeFilter.FILTER_REJECT : NodeFilter.FILTER_SKIP;
    },
  );
  const copyChildren = (target: HTMLElement) => {
    if (!walker.firstChild()) return;
    do {
      const node = walker.currentNode;
      if (node instanceof Text) {
        target.append(node.data);
      } else {
        const copy = copyOf(node as HTMLElement, styles === 'keep');
        target.append(copy);
        copyChildren(copy);
      }
    } while (walker.nextSibling());
    walker.parentNode();
  };
  const result = source.createElement('div');
  copyChildren(result);
  return result.innerHTML;
}

function copyOf(element: HTMLElement, withStyles: boolean): HTMLElement {
  const copy = element.ownerDocument.createElement(element.localName);
  for (const { name, value } of element.attributes) {
    if (attributes.has(name) || addresses.get(name)?.test(value.trim())) copy.setAttribute(name, value);
  }
  if (copy.hasAttribute('href')) {
    copy.setAttribute('target', '_blank');
    copy.setAttribute('rel', 'noopener');
  }
  if (withStyles) {
    for (const name of Array.from(element.style)) {
      const value = element.style.getPropertyValue(name);
      if (looks.test(name) && plainValue.test(value)) copy.style.setProperty(name, value);
    }
  }
  return copy;
}
