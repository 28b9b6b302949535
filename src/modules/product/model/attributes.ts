import { ProductAttributeDetail } from '@/modules/catalogue/model/product-attribute';

/** What a product has under one heading. */
export interface AttributeGroup {
  attributeId: number;
  attribute: string;
  details: ProductAttributeDetail[];
}

/** The shop's terms of delivery, payment, warranty or return for a product. The descriptions are HTML. */
export interface InformationGroup extends Omit<AttributeGroup, 'details'> {
  details: Pick<ProductAttributeDetail, 'characteristicDescription'>[];
}

export function attributeGroups(
  rows: readonly ProductAttributeDetail[],
  keyOf = (row: ProductAttributeDetail) => `${row.attributeId} ${row.attributeDescription}`,
): AttributeGroup[] {
  const groups = new Map<string, AttributeGroup>();
  for (const row of rows) {
    const { attributeId, attributeDescription } = row;
    if (!attributeId) continue;
    const group = groups.get(keyOf(row));
    if (group) group.details.push(row);
    else {
      const attribute = attributeDescription ?? '';
      groups.set(keyOf(row), { attributeId: Number(attributeId), attribute, details: [row] });
    }
  }
  return [...groups.values()];
}

/**
 * Groups the shop's information on a product. Each text gets a full stop, unless it ends with one or with an HTML tag.
 * If a group has several texts, they become list items.
 */
export function informationGroups(rows: readonly ProductAttributeDetail[]): InformationGroup[] {
  return attributeGroups(rows, ({ attributeId }) => `${attributeId}`).map((group) => ({
    ...group,
    details: group.details.map((detail) => {
      const text = (detail.characteristicDescription ?? '').trimEnd().replace(/(?<![.>])$/, '.');
      const several = group.details.length > 1;
      return { ...detail, characteristicDescription: several ? `<ul><li>${text}</li></ul>` : text };
    }),
  }));
}
