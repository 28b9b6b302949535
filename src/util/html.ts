import DOMPurify from 'dompurify';

const words = (text: string) => text.split(' ');

/** Allowed elements. Any other is replaced by its contents. */
const shown = words(
  'a abbr address article b big blockquote br center cite code dd del details div dl dt em figcaption ' +
    'figure font footer h1 h2 h3 h4 h5 h6 header hr i img ins li mark ol p pre q s section small span ' +
    'strike strong sub summary sup table tbody td tfoot th thead tr u ul',
);

/** Elements removed together with their contents, which are not meant to be read. */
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
  ['src', /^(https?:|data:image\/(gif|jpe?g|png|webp)[;,])/i],
]);

/** Style properties that change how a text looks, not where it is on the screen. */
const allowedProperty =
  /^(background-(color|image)|color|clear|display|float|(letter|word)-spacing|line-height|((max|min)-)?(height|width)|opacity|vertical-align|white-space|(align|border|flex|font|justify|list-style|margin|padding|text)(-[a-z-]+)?)$/;

/**
 * No function but a colour's or a gradient's, since others may hold an address; no negative length, which leads out
 * of place.
 */
const plainValue =
  /^(?!.*-[\d.])([^()\\]|rgba?\([^()]*\)|(linear|radial)-gradient\(([^()\\]|rgba?\([^()]*\))*\))*$/;

const purifier = DOMPurify();

/**
 * Texts are made for wide screens: only pictures keep any width, and what is to have a part of the room that part.
 * Cells beside a picture share out the room in proportion to their widths in pixels.
 */
function fits(element: Element, property: string, value: string): boolean {
  if (property !== 'width' || element.localName === 'img' || /^\s*\d{1,2}(\.\d+)?%/.test(value)) return true;
  if (!element.matches('td, th')) return /^\s*100%/.test(value);
  return /^\d+$/.test(value) && !!element.closest('table')?.querySelector('img');
}

purifier.addHook('uponSanitizeAttribute', (element, attribute) => {
  const { attrName, attrValue } = attribute;
  if (addresses.get(attrName)?.test(attrValue) === false || !fits(element, attrName, attrValue))
    attribute.keepAttr = false;
});

purifier.addHook('afterSanitizeAttributes', (element) => {
  if (element.hasAttribute('href')) {
    element.setAttribute('target', '_blank');
    element.setAttribute('rel', 'noopener');
  }
  if (element instanceof HTMLElement && element.hasAttribute('style')) filterStyle(element);
});

/**
 * HTML from outside, reduced to its harmless parts: nothing in it runs, asks for input or uses the app's own
 * elements. Links open outside the app. Where its styles are kept, it has to stand in a box that clips it.
 */
export function cleanHtml(html: string | null | undefined, { styles }: { styles: 'keep' | 'drop' }): string {
  return purifier.sanitize(html ?? '', {
    ALLOWED_TAGS: shown,
    FORBID_CONTENTS: removed,
    ALLOWED_ATTR: [...attributes, ...addresses.keys(), ...(styles === 'keep' ? ['style'] : [])],
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
  });
}

function filterStyle(element: HTMLElement): void {
  const { style } = element;
  const declarations = Array.from(style, (name) => [name, style.getPropertyValue(name)] as const);
  element.removeAttribute('style');
  for (const [name, value] of declarations) {
    if (allowedProperty.test(name) && plainValue.test(value) && fits(element, name, value))
      style.setProperty(name, value);
  }
}
