import { type Random, between, pick, seeded, shuffle } from '../random';
import { reviewTexts, reviewers } from './data/reviews';
import { seasons } from './data/seasons';
import { type Model, itemsOf, modelsOf, nameOf, shopPrice, values } from './models';
import type { CategoryTable, Traits } from './tables';
import type { Attribute, Category, Family, Product, Promotion, Review, VariantGroup } from './types';

/** Where a subfamily lies, for each product of it. */
type Place = Pick<Product, 'category' | 'family' | 'subfamily' | 'season'>;

const FIRST_CATEGORY = 10;
const SUPPLIERS = 18;
const BADGES = [
  { effect: 'shake', colour: 'd41c3f' },
  { effect: 'pulse', colour: '2471a3' },
  { effect: 'bounce', colour: 'a86400' },
];

const digits = (number: number, length: number): string => String(number).padStart(length, '0');

export function buildCatalogue(tables: readonly CategoryTable[]) {
  const products: Product[] = [];
  const attributeIds = new Map<string, number>();

  const attribute = (name: string, value: string): Attribute => {
    const id = attributeIds.get(name) ?? attributeIds.size + 1;
    attributeIds.set(name, id);
    return { id, name, value };
  };

  const categories = tables.map((table, index) => {
    const code = String(FIRST_CATEGORY + index);
    const { name, icon, colour, supermarket = false, prefix = code } = table;
    const category: Category = { code, name, icon, colour, supermarket, families: [] };
    let sold = 0;
    const nextCode = () => prefix + digits(++sold, 5);

    for (const familyTable of table.families) {
      const family: Family = {
        code: code + digits(category.families.length + 1, 2),
        name: familyTable.name,
        icon: familyTable.subfamilies.flatMap(itemsOf)[0]?.icon ?? icon,
        subfamilies: [],
      };
      category.families.push(family);

      for (const subfamilyTable of familyTable.subfamilies) {
        const number = digits(family.subfamilies.length + 1, 2);
        const subfamily = { code: family.code + number, name: subfamilyTable.name };
        family.subfamilies.push(subfamily);

        const traits: Traits = {
          ...table,
          ...familyTable,
          ...subfamilyTable,
          specs: { ...table.specs, ...familyTable.specs, ...subfamilyTable.specs },
        };
        const season = traits.season && { season: seasonNamed(traits.season) };
        const place: Place = { category, family, subfamily, ...season };
        for (const model of modelsOf(subfamilyTable, traits))
          products.push(...productsOf(model, traits, place, attribute, nextCode));
      }
    }
    return category;
  });
  return { categories, products, attributes: [...attributeIds].map(([name, id]) => ({ id, name })) };
}

function seasonNamed(name: string) {
  const season = seasons.find((season) => season.name === name);
  if (!season) throw new Error(`No season ${name}`);
  return season;
}

function productsOf(
  model: Model,
  traits: Traits,
  place: Place,
  attribute: (name: string, value: string) => Attribute,
  nextCode: () => string,
): Product[] {
  const { item, brand, line, size, factor } = model;
  const name = nameOf(model);
  // `random()` gives a fixed sequence of numbers. One more call would shift the numbers after it, and so change the
  // stock of every product. A new property needs a seed of its own, as the reviews have.
  const random = seeded(name);
  const discount = random() < 0.3 ? 5 * between(random, 1, 8) : 0;
  const promotion = discount > 0 ? promotionOf(random) : undefined;
  const shared = {
    ...place,
    model: nameOf({ ...model, size: '' }),
    brand,
    details: pick(random, traits.pitch ?? ['']),
    provider: String(400 + between(seeded(brand), 1, SUPPLIERS)),
    listPrice: shopPrice(item.price * factor * (0.85 + 0.35 * seeded(brand + line)())),
    discount,
    taxPercent: traits.taxPercent ?? 13,
    ...(promotion && { promotion, promoText: promoText(discount, promotion) }),
    ...(random() < 0.06 && discount > 0 && { badge: pick(random, BADGES) }),
    zeroInterest: item.price * factor > 60_000,
  } satisfies Partial<Product>;

  const valueOf = (spec: string, options: string[]): string => {
    // Every attribute takes a number, even where the value does not depend on it: one call less would also change
    // the stock.
    const byChance = pick(random, options);
    // The name may tell the value already: "Lino" in "Blusa de lino".
    const inName = options.find((option) =>
      ` ${item.name} `.toLowerCase().includes(` ${option.toLowerCase()} `),
    );
    // All sizes of a model have the same attributes: a phone's screen does not depend on its storage.
    return inName ?? (line ? pick(seeded(`${spec}, ${line}`), options) : byChance);
  };

  const attributes = [
    attribute('Marca', brand),
    ...(line ? [attribute('Modelo', line)] : []),
    ...(size ? [attribute(traits.sizeIs ?? 'Presentación', size)] : []),
    ...Object.entries(traits.specs ?? {})
      .filter(([, list]) => list !== '')
      .map(([spec, list]) => attribute(spec, valueOf(spec, values(list))))
      // Nobody gives a warranty on candles and screws.
      .filter(({ name }) => name !== 'Garantía' || item.price >= 5000),
  ];

  const criteria = Object.entries(traits.variants ?? {});
  const combinations = criteria.reduce<Attribute[][]>(
    (rows, [criterion, list]) =>
      rows.flatMap((row) => values(list).map((value) => [...row, attribute(criterion, value)])),
    [[]],
  );
  const members = combinations.map((differences) => {
    const limit = random() < 0.04 ? between(random, 1, 4) : undefined;
    const soldOut = random() < 0.05;
    const code = nextCode();
    const product: Product = {
      ...shared,
      code,
      name: [name, ...differences.map(({ name, value }) => `${name.toLowerCase()} ${value}`)].join(', '),
      attributes: [...attributes, ...differences, attribute('Código de barras', `74410${code}`)],
      stock: soldOut ? 0 : between(random, 1, 80),
      backInDays: soldOut && random() < 0.6 ? between(random, 3, 20) : 0,
      ...(limit && { limit, quantityText: limitText(limit) }),
      ...(traits.external && random() < 0.15 && { externalSku: `DX${between(random, 10_000, 99_999)}` }),
      reviews: reviewsOf(seeded(`reviews ${code}`)),
      picture: {
        icon: item.icon,
        ground: place.category.colour,
        views: between(random, 3, 5),
        tint: differences.find(({ name }) => name === 'Color')?.value,
      },
    };
    return { product, differences };
  });

  const [[criterion, list] = []] = criteria;
  if (criterion) {
    const label = `${values(list).length} ${criterion === 'Talla' ? 'tallas' : 'colores'}`;
    const variants: VariantGroup = { label, members };
    for (const { product } of members) product.variants = variants;
  }
  return members.map(({ product }) => product);
}

function promotionOf(random: Random): Promotion {
  const chance = random();
  if (chance < 0.15) return { type: 1, hours: pick(random, [1, 1, 2, 5, 12, 26, 50]) };
  if (chance < 0.4) return { type: 2, hours: 24 };
  return { type: 3 };
}

function promoText(discount: number, { type }: Promotion): string {
  const text = type === 1 ? '¡Últimas horas!' : type === 2 ? 'Oferta del día' : 'En promoción';
  return (
    `<div style="background:#d41c3f;color:#ffffff;padding:6px;text-align:center">` +
    `${text} <b>${discount} % de descuento</b></div>`
  );
}

const limitText = (limit: number): string => `<small>Máximo <b>${limit}</b> por cliente</small>`;

function reviewsOf(random: Random): Review[] {
  const isPopular = random() < 0.04;
  const count = isPopular ? reviewers.length : Math.max(0, between(random, -3, 6));
  return shuffle(random, reviewers)
    .slice(0, count)
    .map((name) => {
      const stars = pick(random, [5, 5, 5, 5, 4, 4, 4, 3, 3, 2, 1]);
      const text = pick(random, reviewTexts[stars] ?? []);
      return { name, stars, text, daysAgo: between(random, 1, 300) };
    })
    .sort((a, b) => a.daysAgo - b.daysAgo);
}
