import { AppConfig } from '@/config/config';
import { StringUtils } from '@/util/string-utils';

interface Coded {
  productCode?: string | null;
}

/** The fields that every kind of product record has for its tile. */
interface TileFields {
  isGroup?: string | null;
  isAvailable?: string | null;
  isInWishList?: string | null;
  isPromo?: string | null;
  discountPercentage?: number | null;
  availableInDays?: number | null;
  iconEffect?: string | null;
  iconColor?: string | null;
}

export const ProductUtils = {
  /** To be applied once, to a record fresh from its row. */
  handleDefaults(product: TileFields | null | undefined): void {
    if (!product) return;
    for (const flag of ['isGroup', 'isAvailable', 'isInWishList', 'isPromo'] as const) {
      if (StringUtils.isEmpty(product[flag])) product[flag] = AppConfig.app.defaultNO;
    }
    for (const amount of ['discountPercentage', 'availableInDays'] as const) {
      if (StringUtils.isEmpty(product[amount])) product[amount] = 0;
    }
    if (product.iconEffect) product.iconEffect = `anim-${product.iconEffect}`;
    product.iconColor = product.iconColor ? `#${product.iconColor}` : '#d41c3f';
  },
};

/** False for the blank row by which the shop says "nothing". */
export const hasProductCode = ({ productCode }: Coded): boolean => StringUtils.isNotEmpty(productCode);
