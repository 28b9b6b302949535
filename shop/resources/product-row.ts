/*
 * Builds the row that describes a product in lists and on its own screen, from its prices, the
 * units left in the world and the visitor's wish lists. Fields that do not apply are sent as null
 * and yes-or-no values as "S" or "N". Promotion ends and variant groups are worked out on each
 * call.
 */
import { type Product, pricesOf } from '../catalogue';
import { HOUR, OPENED } from '../clock';
import { badgePicture, productPicture } from '../pictures';
import type { RequestContext } from '../resource';

const flag = (yes: unknown): 'S' | 'N' => (yes ? 'S' : 'N');

/** A product as every list and the product screen receive it, for this world and customer. */
export function productRow(product: Product, { world, visitor }: Pick<RequestContext, 'world' | 'visitor'>) {
  const { price, net, tax, listPrice } = pricesOf(product);
  const units = world.unitsLeft(product);
  const { variants, badge, category, family, subfamily } = product;
  // Only the first differing attribute fits in the row; a product without variants has no group,
  // hence the nulls below.
  const [group] = groupsOf(product);
  return {
    articulo: product.code,
    descripcion: product.name,
    detalle: product.details,
    imagen: productPicture(product),
    multimedio: 'imagen',
    precio: price,
    preciosd: listPrice,
    impuesto: tax,
    descuento: product.discount,
    espromo: flag(product.promotion),
    deseo: flag(visitor?.wishLists.some(({ products }) => products.includes(product.code))),
    finalizapromo: promotionEnd(product),
    grupo: flag(variants),
    criteriogrupo: group?.criteriogrupo ?? null,
    valoragrupa: group?.valoragrupa ?? null,
    itemsagrupados: group?.itemsagrupados ?? null,
    etiquetagrupo: variants?.label ?? null,
    udsdisponibles: units,
    diasdisponible: units > 0 ? 0 : product.backInDays,
    disponible: flag(units > 0),
    precio_siv: net,
    exento: flag(product.taxPercent === 0),
    max_venta: product.limit ?? null,
    icono: badge ? badgePicture : null,
    icono_color: badge?.colour ?? null,
    efecto: badge?.effect ?? null,
    texto_promo: product.promoText ?? null,
    texto_cantidad: product.quantityText ?? null,
    pasillo: category.supermarket ? family.code : null,
    seccion: category.supermarket ? subfamily.code : null,
    descripcion_pasillo: category.supermarket ? subfamily.name : null,
    externo: flag(product.externalSku),
    sku: product.externalSku ?? null,
    cod_proveedor_local: product.provider,
    tasacero: flag(product.zeroInterest),
  };
}

/** When the running promotion ends; one that has ended begins anew. */
function promotionEnd({ promotion }: Product): number | null {
  // This also catches a length of 0 hours, by which the division below could not work.
  if (!promotion?.hours) return null;
  const length = promotion.hours * HOUR;
  // Counts the full rounds since the opening. With 48 hours a round and 100 hours gone, 2 are
  // over, so the current one ends 144 hours after the opening.
  const over = Math.floor((Date.now() - OPENED) / length);
  return OPENED + (over + 1) * length;
}

/** For each attribute in which its variants differ, all of them as a text: "|code|value|picture|code|value|picture". */
export function groupsOf(product: Product) {
  const members = product.variants?.members ?? [];
  // The product is found among the members by identity, so it must be the very object that the
  // catalogue holds, not a copy. Its differences are then matched with those of the other members
  // by position, which requires every member to list them in the same order.
  const own = members.find((member) => member.product === product)?.differences ?? [];
  return own.map(({ id, value }, at) => ({
    criteriogrupo: id,
    itemsagrupados: members
      .map(
        ({ product, differences }) => `|${product.code}|${differences[at]?.value}|${productPicture(product)}`,
      )
      .join(''),
    valoragrupa: value,
  }));
}
