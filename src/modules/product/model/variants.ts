import { ProductAttribute } from '@/modules/catalogue/model/product-attribute';
import { ProductGroup } from '@/modules/catalogue/model/product-group';
import { hasProductCode } from '@/modules/catalogue/model/product-utils';
import { codeKey } from '@/util/wire';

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

/** Groups whose attribute has no name are left out. */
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

/** Of several products with the same label one stays: the product shown, or else the first. */
function optionsOf({ productList, groupLabel }: ProductGroup, shownKey: string): VariantOption[] {
  const options = new Map<string, VariantOption>();
  const pieces = (productList ?? '').replace('|', '').split('|');
  for (let at = 0; at < pieces.length; at += 3) {
    const [productCode, label, image] = pieces.slice(at, at + 3);
    if (productCode === undefined || label === undefined || image === undefined) break;
    const key = codeKey(productCode);
    const active = key === shownKey;
    if (options.has(label) && !active) continue;
    options.set(label, {
      productCode,
      key,
      label: (active && groupLabel) || label,
      image: image.trim(),
      active,
    });
  }
  return [...options.values()].filter(hasProductCode);
}
