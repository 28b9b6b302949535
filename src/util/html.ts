import DOMPurify from 'dompurify';

const words = (text: string) => text.split(' ');

/** Allowed elements. Any other is replaced by its contents. */
const shown = words(
  'a abbr address article b big blockquote br center cite code dd del details div dl dt em figcaption ' +
    'figure font footer h1 h2 h3 h4 h5 h6 header hr i img ins li mark ol p pre q s section small span ' +
    'strike strong sub summary sup table tbody td tfoot th thead tr u ul wbr',
);

/** Elements removed together with their contents, which are not meant to be read. */
const removed = words(
  'audio button canvas iframe math noembed noframes noscript object script select style svg template textarea ' +
    'title video',
);

const attributes = words(
  'align alt cellpadding cellspacing colspan dir face height lang rowspan size start title type valign width',
);

/** Kept or dropped together: a text in its own colour may be unreadable without its own background. */
const looks = words('bgcolor border color style text');

const addresses = new Map([
  ['href', /^(https?|mailto|tel):/i],
  ['src', /^(https?:|data:image\/(gif|jpe?g|png|webp)[;,])/i],
]);

/** Style properties that change how a text looks, not where it is on the screen. */
const allowedProperty =
  /^((-webkit-)?background-clip|background-(color|image)|color|clear|(column|row)-gap|display|float|(letter|word)-spacing|line-height|(max-)?(height|width)|opacity|vertical-align|white-space|(align|border|flex|font|justify|list-style|margin|padding|text)(-[a-z-]+)?)$/;

/**
 * Matches the style values that are kept. It excludes:
 * - `-[\d.]` before any bracket: a negative length can move a text over other parts of the screen.
 * - `initial` and `border-box`: browsers add them for what a shorthand such as `background` leaves out. An `initial`
 *   background colour would override the attribute `bgcolor`.
 * - `nowrap`: the lines could be wider than the screen.
 * - `table` and `table-cell`: only real tables are laid out as tables.
 * - Functions other than those of colours and gradients: `url()` would load an address.
 * - Backslashes, which can disguise such a function.
 */
const plainValue =
  /^(?![^(]*-[\d.]|(border-box|initial|nowrap)$|table)([^()\\]|rgba?\([^()]*\)|(linear|radial)-gradient\(([^()\\]|rgba?\([^()]*\))*\))*$/;

const purifier = DOMPurify();

/** Where an address can break: browsers find no such place, and a table is as wide as its longest word. */
const breaks = /(?<=\S{10}[/.@_?&=-])(?=\S{5})/g;

/**
 * No-break spaces that become plain ones. Some editors write every space as a no-break space, so that no line could
 * break. Those beside a digit or another space, and those after a full stop or a currency sign, are meant and stay.
 */
const needlessNbsp = /(?<=[^\s\d.\p{Sc}])\u00a0(?=[^\s\d])/gu;

/** A button in a link, or around one, is only how that link looks. */
purifier.addHook('beforeSanitizeElements', (node) => {
  if (!(node instanceof HTMLButtonElement) || !(node.closest('a[href]') ?? node.querySelector('a[href]')))
    return;
  const look = node.ownerDocument.createElement('span');
  look.style.cssText = `display: inline-block; text-align: center; ${node.style.cssText}`;
  look.append(...node.childNodes);
  node.replaceWith(look);
});

purifier.addHook('uponSanitizeElement', (node) => {
  if (!(node instanceof Text)) return;
  node.data = node.data.replace(needlessNbsp, ' ');
  for (const { index } of [...node.data.matchAll(breaks)].reverse())
    node.splitText(index).before(document.createElement('wbr'));
});

purifier.addHook('uponSanitizeAttribute', (_element, attribute) => {
  const allowed = addresses.get(attribute.attrName);
  if (!allowed) return;
  // An address that begins with `//` would get the page's protocol, which is `capacitor:` on an iPhone.
  attribute.attrValue = attribute.attrValue.replace(/^(?=\/\/)/, 'https:');
  attribute.keepAttr = allowed.test(attribute.attrValue);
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
  const page = purifier.sanitize(html ?? '', {
    ALLOWED_TAGS: shown,
    FORBID_CONTENTS: removed,
    ALLOWED_ATTR: [...attributes, ...addresses.keys(), ...(styles === 'keep' ? looks : [])],
    ALLOW_ARIA_ATTR: false,
    ALLOW_DATA_ATTR: false,
    RETURN_DOM: true,
  });
  return page instanceof HTMLBodyElement ? withPageBackground(page) : '';
}

/**
 * Returns the page's content. If the page has a background, the content gets a box with this background and with the
 * page's text colour, which may be unreadable on any other.
 */
function withPageBackground(page: HTMLBodyElement): string {
  const ground = page.ownerDocument.createElement('div');
  ground.style.backgroundColor = page.style.backgroundColor || page.bgColor;
  ground.style.backgroundImage = page.style.backgroundImage.replace('none', '');
  if (!ground.style.length) return page.innerHTML;
  ground.style.color = page.style.color || page.text;
  // The margin that browsers give a page.
  if (page.style.margin !== '0px') ground.style.padding = '8px';
  ground.append(...page.childNodes);
  return ground.outerHTML;
}

function filterStyle(element: HTMLElement): void {
  const { style } = element;
  // The app's own styles override `max-width`, so a picture with `width: 100%` would grow beyond its limit. It gets the
  // limit as its width.
  if (element.localName === 'img' && style.width === '100%' && /^\d+px$/.test(style.maxWidth))
    style.width = style.maxWidth;
  // Newsletters hide the text of their preview line with a height of 0 and `overflow`, which is removed below. A box
  // whose height comes from its padding is visible, and is kept.
  if (style.maxHeight === '0px' && style.overflow === 'hidden' && !parseFloat(style.paddingBottom))
    style.display = 'none';
  const declarations = Array.from(style, (name) => [name, style.getPropertyValue(name)] as const);
  element.removeAttribute('style');
  for (const [name, value] of declarations) {
    // A picture does not grow beyond its own width.
    if (name === 'width' && value === '100%' && element.matches('img[width]')) continue;
    // What a shorthand leaves behind in WebKit, where it hides `bgcolor`.
    if (name === 'background-color' && value === 'transparent') continue;
    if (allowedProperty.test(name) && plainValue.test(value)) style.setProperty(name, value);
  }
}
