/*
 * Answers requests for a maker's product content: a JSON record, an HTML story page and the script
 * that animates its chapters. The record is looked up by part number and brand, and its text comes
 * from the content kept for the product's subfamily. It also carries the address of the story
 * page, which names the product by the shop's own code instead.
 */
import { type Product, products } from '../catalogue';
import { contentOf } from '../catalogue/data/content';
import { productPicture } from '../pictures';
import { escapeText } from '../pictures/svg';
import { Page, type Resources, Refusal, get } from '../resource';
import { partNumber } from './distributor';
import { productNamed } from './rows';

/** The makers' product content, found by the maker's part number. */
export const productContent: Resources = {
  '/content/api': get(['ProductCode', 'Brand', 'Language', 'UserName'], ({ query }) => {
    if (query.Language !== 'es_MX' || query.UserName === '')
      throw new Refusal(400, '"Language" is "es_MX", and "UserName" the account of the shop');
    // Part number and brand must both match, so a right number under the wrong brand finds
    // nothing.
    const product = products.find(
      (one) => partNumber(one) === query.ProductCode && one.brand === query.Brand,
    );
    // A product whose subfamily has no content gets the same answer as an unknown one, and that is
    // an ordinary message, not a refusal.
    const content = product && contentOf[product.subfamily.name];
    return content
      ? { msg: 'OK', data: contentRecord(product, content.reasons) }
      : { msg: 'The requested product is not present in the database' };
  }),

  '/content/story': get(
    ['product'],
    ({ query }) => new Page('text/html', storyPage(productNamed(query.product))),
  ),

  '/content/presentation.js': get([], () => new Page('text/javascript', PRESENTATION)),
};

function contentRecord(product: Product, reasons: [title: string, text: string][]) {
  // Brand and barcode are left out before anything is counted, so they take up none of the five
  // bullet points and do not shift the halves.
  const technical = product.attributes.filter(({ name }) => !['Marca', 'Código de barras'].includes(name));
  // Rounded up, so the first group gets the extra attribute: 7 are split into 4 and 3, and a
  // single one leaves the second group empty.
  const half = Math.ceil(technical.length / 2);
  return {
    GeneralInfo: {
      BrandPartCode: partNumber(product),
      GeneratedBulletPoints: { Values: technical.slice(0, 5).map(({ name, value }) => `${name}: ${value}`) },
    },
    FeaturesGroups: [
      featureGroup('Características', technical.slice(0, half)),
      featureGroup('Detalles técnicos', technical.slice(half)),
    ],
    ReasonsToBuy: reasons.map(([title, text]) => ({ Title: title, Value: text })),
    ProductStory: [{ URL: `/content/story?product=${product.code}` }],
  };
}

const featureGroup = (title: string, attributes: Product['attributes']) => ({
  FeatureGroup: { Name: { Value: title } },
  Features: attributes.map(({ name, value }) => ({
    Feature: { Name: { Value: name } },
    PresentationValue: value,
  })),
});

/** The page hides what has the class "pet-hide"; its reader takes that text away before showing it. */
function storyPage(product: Product): string {
  // The first chapter stays visible and the later ones are hidden. Pictures are numbered from 1
  // and start over when the views run out: with 3 views, four chapters show 1, 2, 3 and 1. A
  // subfamily without a story leaves just the header.
  const chapters = (contentOf[product.subfamily.name]?.story ?? []).map(
    ([title, text], index) => `
    <section class="chapter ${index > 0 ? 'pet-hide' : ''}">
      <img src="${productPicture(product, 1 + (index % product.picture.views))}" alt="">
      <h2>${title}</h2>
      <p>${text}</p>
    </section>`,
  );
  // The product name is escaped because a character such as "&" or "<" in it would be read as
  // markup.
  return `<!doctype html>
<html lang="es">
  <head>
    <meta charset="utf-8">
    <meta name="viewport" content="width=device-width">
    <title>${escapeText(product.name)}</title>
    <style>
      body { margin: 0; font: 16px/1.5 system-ui, sans-serif; color: #002856; background: #fff }
      header { padding: 32px 24px; color: #fff; background: linear-gradient(135deg, #002856, #2471a3) }
      h1 { margin: 0; font-size: 26px; line-height: 1.2 }
      h2 { text-wrap: balance }
      .chapter { padding: 24px; text-align: center; transition: opacity .6s }
      .chapter:nth-of-type(even) { background: #eef4f8 }
      .chapter img { width: 100%; max-width: 320px; border-radius: 16px }
      .pet-hide { display: none }
    </style>
  </head>
  <body>
    <header><h1>${escapeText(product.name)}</h1></header>${chapters.join('')}
  </body>
</html>`;
}

/** Lets the chapters of a story appear as they are scrolled into view. */
const PRESENTATION = `
const chapters = new IntersectionObserver((entries) => {
  for (const { target, isIntersecting } of entries) target.style.opacity = isIntersecting ? 1 : 0.2;
});
document.querySelectorAll('.chapter').forEach((chapter) => chapters.observe(chapter));
`;
