/*
 * Translates the shop's rewards settings, and the customer's points or coupons, into typed
 * objects. One table of promotions drives the key type, the reply table and the list of active
 * promotions, so these three cannot drift apart. A settings row is first translated and then
 * counted, which adds two values that the reply table does not name.
 */
import { AppConfig } from '@/config/config';
import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { asCode, asFlag, asNumber, Field, fromWire, mapper, ReplyTable } from '@/util/wire';

/**
 * Types these two session attributes for code that uses the session keys; the configuration may
 * also be stored as null.
 */
declare module '@/modules/session/model/session-keys' {
  interface SessionAttributes {
    [AppConfig.session.REWARDS_CONFIGURATION]: RewardsConfiguration | null;
    [AppConfig.session.REWARDS_LOADED]: boolean;
  }
}

/** In the order of their banners: the wire name of each flag, and the ending of the names of its targets. */
const promotions = {
  giftCard: ['tarjetaregalo', 'TR'],
  nextPurchaseDiscount: ['descuentoproximacompra', 'DC'],
  friendRecomendation: ['recomendarunamigo', 'RA'],
  freeShipping: ['enviogratis', 'EG'],
} as const;

export type Promotion = keyof typeof promotions;

/**
 * The empty member stands for the flag itself: `giftCard` with '' stays `giftCard`, and with
 * 'Banner' it becomes `giftCardBanner`. Four promotions with six endings make 24 keys.
 */
type Detail = '' | 'Banner' | 'ShowProductCode' | 'ShowCategoryId' | 'ShowFamilyId' | 'ShowSubFamilyId';

/** Of each promotion: its flag ("S" while it is active), its banner, and where that leads. */
export interface RewardsConfiguration extends Record<`${Promotion}${Detail}`, string | null> {
  discountWithTimerCart: string | null;
  discountWithTimerValue: string | null;
  promosQty: number;
  hasPromos: boolean;
}

/**
 * For `giftCard` this yields the flag from `tarjetaregalo`, the banner from `tarjetaregalobanner`
 * and the product code from `articuloTR`. The keys are built as plain strings, so the compiler
 * does not notice when one differs from the names in `Detail`; change both together.
 */
const reply: ReplyTable<RewardsConfiguration> = {
  ...Object.fromEntries<string | Field<string>>(
    Object.entries(promotions).flatMap(([promotion, [flag, ending]]) => [
      [promotion, asFlag(flag)],
      [`${promotion}Banner`, `${flag}banner`],
      [`${promotion}ShowProductCode`, asCode(`articulo${ending}`)],
      [`${promotion}ShowCategoryId`, asCode(`id_categoria${ending}`)],
      [`${promotion}ShowFamilyId`, asCode(`id_familia${ending}`)],
      [`${promotion}ShowSubFamilyId`, asCode(`id_subfamilia${ending}`)],
    ]),
  ),
  discountWithTimerCart: 'descuentocontimercarrito',
  discountWithTimerValue: 'descuentocontimercarritovalor',
};

/**
 * Follows the order of the keys in `promotions`. Null, or a value other than 'S', leaves a
 * promotion out.
 */
export const activePromotions = (configuration: RewardsConfiguration): Promotion[] =>
  (Object.keys(promotions) as Promotion[]).filter((promotion) => configuration[promotion] === 'S');

export const RewardsConfigurationMapper = mapper<SessionModel, RewardsConfiguration>(credentials, (row) => {
  // The count needs the translated flags, so this comes first. With `giftCard` and `freeShipping`
  // at 'S' and the other two null, `promosQty` is 2 and `hasPromos` is true.
  const configuration = fromWire<RewardsConfiguration>(row, reply);
  const promosQty = activePromotions(configuration).length;
  return { ...configuration, promosQty, hasPromos: promosQty > 0 };
});

/**
 * The keys also make up `ConsultRewards`, so an entry added here extends the type as well.
 * `points` is kept apart because it is read as a number.
 */
const consultTexts = {
  date_Points: 'fechapuntos',
  free_Shipping: 'enviogratis',
  free_Shipping_Banner: 'enviogratisbanner',
  gift_Card: 'tarjetaregalo',
  Gift_Card_Banner: 'tarjetaregalobanner',
  recommend_A_Friend: 'recomendarunamigo',
  recommend_A_Friend_Banner: 'recomendarunamigobanner',
  next_Purchase_Discount: 'descuentoproximacompra',
  next_Purchase_Discount_Banner: 'descuentoproximacomprabanner',
  discount_With_Timer_Cart: 'descuentocontimercarrito',
  discount_With_Timer_Value: 'descuentocontimercarritovalor',
  expiration_Date: 'fechavencimiento',
  description: 'descripcion',
  code: 'codigo',
  image: 'imagen',
  multimedia: 'multimedio',
  estate: 'estado',
};

/** The customer's points, or a coupon: each resource fills its own fields. */
export type ConsultRewards = Record<keyof typeof consultTexts, string | null> & { points: number | null };

export const ConsultRewardsMapper = mapper<SessionModel, ConsultRewards>(credentials, {
  points: asNumber('puntos'),
  ...consultTexts,
});
