import { ProductAttribute } from '@/modules/catalogue/model/product-attribute';
import { ProductGroup } from '@/modules/catalogue/model/product-group';
import { hasProductCode } from '@/modules/catalogue/model/product-utils';
import { StringUtils } from '@/util/string-utils';
import { codeKey } from '@/util/wire';

const { isSame } = StringUtils;

export interface VariantOption {
  productCode: string;
  key: string;
  label: string;
  image: string;
  /** It is the product shown. */
  active: boolean;
}

/** The variants of a product that differ in one attribute, such as its colour. */
export interface VariantGroup {
  attribute: string;
  options: VariantOption[];
  /** They belong to the product shown before, and those of the present one are awaited. */
  outdated?: boolean;
}

/**
 * Returns the groups with all products that the shop lists, often several with the same label. `closestVariants` picks
 * one for each label. Groups whose attribute is not among `attributes` are left out.
 */
export function variantGroups(
  groups: readonly ProductGroup[],
  attributes: readonly ProductAttribute[],
  shownKey: string,
): VariantGroup[] {
  return groups.flatMap((group) => {
    const named = attributes.find(({ attributeId }) => attributeId === group.attributeId);
    return named ? [{ attribute: named.attribute ?? '', options: optionsOf(group, shownKey) }] : [];
  });
}

/**
 * The groups with one product for each label, the one that is most like the product shown: from a red M, "azul" leads
 * to the blue M. Of two that have as much in common with it, the one that keeps the attribute last chosen.
 */
export function closestVariants(groups: readonly VariantGroup[], chosen: readonly string[]): VariantGroup[] {
  const newestChoice = ({ attribute }: VariantGroup) => chosen.lastIndexOf(attribute);
  const alike = [...groups]
    .sort((one, other) => newestChoice(other) - newestChoice(one))
    .map(({ options }) => {
      const shown = options.find(({ active }) => active);
      return options.filter(({ label }) => isSame(label, shown?.label)).map(({ key }) => key);
    });
  const likeness = ({ key, active }: VariantOption) =>
    active ? Infinity : alike.reduce((sum, keys, at) => sum + (keys.includes(key) ? 1 - at / 100 : 0), 0);

  return groups.map((group) => {
    const closest: VariantOption[] = [];
    for (const option of group.options) {
      const at = closest.findIndex(({ label }) => isSame(label, option.label));
      const other = closest[at];
      if (!other) closest.push(option);
      else if (likeness(option) > likeness(other)) closest[at] = option;
    }
    return { ...group, options: closest };
  });
}

/**
 * The groups as they stand once one of their products has been chosen, until the shop names those of that product.
 * An outdated one marks nothing: the red shirt was an L, the blue one may be an M.
 */
export function groupsAfterChoice(groups: readonly VariantGroup[], chosenKey: string): VariantGroup[] {
  return groups.map(({ attribute, options }) => ({
    attribute,
    options: options.map((option) => ({ ...option, active: option.key === chosenKey })),
    outdated: !options.some(({ key }) => key === chosenKey),
  }));
}

function optionsOf({ productList, groupLabel }: ProductGroup, shownKey: string): VariantOption[] {
  const options: VariantOption[] = [];
  const pieces = (productList ?? '').replace('|', '').split('|');
  for (let at = 0; at < pieces.length; at += 3) {
    const [productCode, label, image] = pieces.slice(at, at + 3);
    if (productCode === undefined || label === undefined || image === undefined) break;
    const key = codeKey(productCode);
    options.push({ productCode, key, label, image: image.trim(), active: key === shownKey });
  }
  // The shop may name the value of the product shown more carefully than its list does.
  const shown = options.find(({ active }) => active);
  const hasSame = ({ active, label }: VariantOption) => active || isSame(label, shown?.label);
  return options
    .filter(hasProductCode)
    .map((option) => (groupLabel && hasSame(option) ? { ...option, label: groupLabel } : option));
}
