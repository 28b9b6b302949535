import { describe, expect, it } from 'vitest';
import { cleanHtml } from './html';

const keep = (html: string) => cleanHtml(html, { styles: 'keep' });

describe('cleanHtml', () => {
  it.each([
    ['a script', 'a<script>alert(1)</script>b', 'ab'],
    ['a handler', '<img src="https://x/y.png" onerror="alert(1)">', '<img src="https://x/y.png">'],
    ['a handler after a slash', '<img/onerror=alert(1)/src=x>', '<img>'],
    ['a frame', '<iframe srcdoc="<script>alert(1)</script>">x</iframe>b', 'b'],
    ['a form', '<form action="https://x"><input name="pin"><button>Pay</button>a</form>', 'a'],
    [
      'a form that hides its own nature',
      '<form><input name="childNodes"><input name="localName"><img name="attributes" onerror="x"></form>',
      '<img>',
    ],
    ['a script address', '<a href="javascript:alert(1)">a</a>', '<a>a</a>'],
    ['a script address in disguise', '<a href=" &#1;java&#10;script&colon;alert(1)">a</a>', '<a>a</a>'],
    ['a page as data', '<a href="data:text/html,<script>x</script>">a</a>', '<a>a</a>'],
    ['a drawing as data', '<img src="data:image/svg+xml,<svg onload=x>">', '<img>'],
    ['an address of the app itself', '<a href="/cart">a</a><img src="/x">', '<a>a</a><img>'],
    ['a drawing', '<svg><a xlink:href="javascript:x"><text>a</text></a></svg>b', 'b'],
    [
      'markup that changes when read again',
      '<math><mtext><table><mglyph><style><!--</style><img title="--&gt;&lt;img src=x onerror=x&gt;">',
      '',
    ],
    [
      'markup hidden from a reader without scripts',
      'a<noscript><p title="</noscript><img src=x onerror=x>"></noscript>',
      'a',
    ],
    ['markup in a comment', '<!--><img src=x onerror=x>-->a', '<img>--&gt;a'],
    ['markup in a template', '<template><img onerror=x></template>a', 'a'],
    [
      'a new base, other documents and a redirection',
      '<base href="//x"><link href="//x"><meta http-equiv="refresh">a',
      'a',
    ],
    ['a style sheet', '<style>*{display:none}</style>a', 'a'],
    ['names that the app uses', '<p id="root" class="modal" name="x" slot="start">a</p>', '<p>a</p>'],
    ['an attribute with the name of a built-in', '<b constructor="x" __proto__="y">a</b>', '<b>a</b>'],
    ['an element of the app', '<ion-modal is-open="true"><b>a</b></ion-modal>', '<b>a</b>'],
    [
      'a button around a link',
      '<button style="position: fixed; color: red" onclick="x" formaction="javascript:x"><a href="//x">a</a></button>',
      '<span style="display: inline-block; text-align: center; color: red;">' +
        '<a href="https://x" target="_blank" rel="noopener">a</a></span>',
    ],
    ['a button in a script link', '<a href="javascript:x"><button>a</button></a>', '<a></a>'],
    [
      'a page',
      '<body onload="x" bgcolor="navy" text="white" style="position: fixed; margin: 0; height: 9px">a</body>',
      '<div style="background-color: navy; color: white;">a</div>',
    ],
    ['text that looks like markup', '&lt;img src=x onerror=x&gt;', '&lt;img src=x onerror=x&gt;'],
  ])('disarms %s', (_what, html, safe) => expect(keep(html)).toBe(safe));

  it('leaves what a text is made of, and opens its links outside the app', () => {
    const text =
      '<h2 align="center">Términos &amp; más</h2><ul><li>Uno</li></ul>' +
      '<table border="1"><tbody><tr><td colspan="2">a<br>b</td></tr></tbody></table>';
    expect(keep(text)).toBe(text);
    const photos = '<img src="data:image/jpeg;base64,/9j/"><img src="data:image/jpg;base64,/9j/">';
    expect(keep(photos)).toBe(photos);
    expect(keep('<a href="https://x.test/?a=1&amp;b">a</a>')).toBe(
      '<a href="https://x.test/?a=1&amp;b" target="_blank" rel="noopener">a</a>',
    );
  });

  it.each([
    ['color: red; font-size: 12px', 'color: red; font-size: 12px;'],
    ['position: fixed; top: 0; z-index: 9; color: red', 'color: red;'],
    ['background: url(https://x/y) red', 'background-color: red;'],
    ['background-color: transparent; border-color: transparent', 'border-color: transparent;'],
    ['background-image: u\\72l(https://x/y); color: red', 'color: red;'],
    ['list-style-image: url(https://x); color: red', 'color: red;'],
    ['margin-top: -500px; color: red', 'color: red;'],
    ['transform: translateY(-9px); --ion-color-primary: red; color: red', 'color: red;'],
    ['display: table-cell; white-space: nowrap; color: red', 'color: red;'],
    ['display: flex; color: red', 'display: flex; color: red;'],
    ['width: 100%; margin: 8px', 'width: 100%; margin: 8px;'],
    ['width: 50%; float: left', 'width: 50%; float: left;'],
    ['color: rgb(1, 2, 3)', 'color: rgb(1, 2, 3);'],
    [
      'background-image: linear-gradient(90deg, rgb(0, 40, 86), red); color: white',
      'background-image: linear-gradient(90deg, rgb(0, 40, 86), red); color: white;',
    ],
    ['background-image: linear-gradient(red, blue), url(https://x/y); color: red', 'color: red;'],
    [
      'background-image: linear-gradient(-45deg, red, blue)',
      'background-image: linear-gradient(-45deg, red, blue);',
    ],
    ['max-height: 0px; overflow: hidden', 'max-height: 0px; display: none;'],
    ['max-height: 0px; overflow: hidden; padding-bottom: 50%', 'max-height: 0px; padding-bottom: 50%;'],
  ])('of the style "%s" keeps "%s"', (style, kept) => {
    expect(keep(`<p style="${style}">a</p>`)).toBe(`<p style="${kept}">a</p>`);
    expect(cleanHtml(`<p style="${style}">a</p>`, { styles: 'drop' })).toBe('<p>a</p>');
  });

  it('lets a picture take no more room than its own limit', () => {
    expect(keep('<img style="width: 100%; max-width: 140px">')).toBe(
      '<img style="width: 140px; max-width: 140px;">',
    );
  });

  it.each([
    ['<body bgcolor="navy"><p>a</p>', '<div style="background-color: navy; padding: 8px;"><p>a</p></div>'],
    ['<body style="background: url(https://x/y); color: white"><p>a</p>', '<p>a</p>'],
  ])('of the page "%s" keeps "%s"', (page, kept) => {
    expect(keep(page)).toBe(kept);
    expect(cleanHtml(page, { styles: 'drop' })).toBe('<p>a</p>');
  });

  it('drops the colours of a text together with its styles', () => {
    const text = '<table bgcolor="red"><tbody><tr><td><font color="white">a</font></td></tr></tbody></table>';
    expect(keep(text)).toBe(text);
    expect(cleanHtml(text, { styles: 'drop' })).toBe(
      '<table><tbody><tr><td><font>a</font></td></tr></tbody></table>',
    );
  });

  it('lets a long address break after its marks, and nothing else', () => {
    expect(keep('<b>Vea</b> https://www.x.test/guias/uso-diario.pdf, 24/7, desde ₡1,245,900.00')).toBe(
      '<b>Vea</b> https://www.<wbr>x.<wbr>test/<wbr>guias/<wbr>uso-<wbr>diario.pdf, 24/7, desde ₡1,245,900.00',
    );
  });

  it.each([
    ['Todo&nbsp;para&nbsp;el&nbsp;hogar,&nbsp;hoy', 'Todo para el hogar, hoy'],
    ['Desde&nbsp;₡&nbsp;5&nbsp;000 por 2&nbsp;kg', 'Desde ₡&nbsp;5&nbsp;000 por 2&nbsp;kg'],
    ['<p>&nbsp;</p>a&nbsp;&nbsp;b 9 p.&nbsp;m.', '<p>&nbsp;</p>a&nbsp;&nbsp;b 9 p.&nbsp;m.'],
  ])('lets "%s" break where it reads "%s"', (text, shown) => expect(keep(text)).toBe(shown));

  it('makes nothing of nothing', () => expect(cleanHtml(null, { styles: 'drop' })).toBe(''));
});
