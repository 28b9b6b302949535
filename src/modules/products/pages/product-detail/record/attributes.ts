import { ProductAttributeDetail } from '@/modules/products/model/product-attribute';

/** What a product has under one heading. */
export interface AttributeGroup {
  attributeId: number;
  attribute: string;
  details: ProductAttributeDetail[];
}

export function attributeGroups(rows: readonly ProductAttributeDetail[]): AttributeGroup[] {
  const groups = new Map<string, AttributeGroup>();
  for (const row of rows) {
    if (!row.attributeId) continue;
    const attribute = row.attributeDescription ?? '';
    const key = `${row.attributeId} ${attribute}`;
    const group = groups.get(key) ?? { attributeId: Number(row.attributeId), attribute, details: [] };
    group.details.push(row);
    groups.set(key, group);
  }
  return [...groups.values()];
}

/** The shop's information on a product, each text a sentence in HTML; several of them are a list. */
export function informationGroups(rows: readonly ProductAttributeDetail[]): AttributeGroup[] {
  return attributeGroups(rows).map((group) => ({
    ...group,
    details: group.details.map((detail) => {
      const text = (detail.characteristicDescription ?? '').replace(/\.?$/, '.');
      const several = group.details.length > 1;
      return { ...detail, characteristicDescription: several ? `<ul><li>${text}</li></ul>` : text };
    }),
  }));
}
