import { settings } from '@/config/settings';
import { StringUtils } from '@/util/string-utils';

/** What is said about a shared product. */
export interface ShareContent {
  description: string;
  /** As text, without a currency sign. */
  price: string;
  link: string;
}

const INTRO = 'Este producto te puede interesar';
const SEE = 'Puedes verlo en: \n\n';
const DOWNLOAD =
  'Descarga la app de Quobi para que veas todo el detalle del producto y otras increíbles ofertas.';

function storeLines(ending: string): string {
  const { androidPackageId, appGalleryPage, appStoreUrl, iosStoreId, playStoreUrl } = settings;
  return [
    ` * Google Play: ${playStoreUrl}/store/apps/details?id=${androidPackageId}`,
    ` * App Store: ${appStoreUrl}/cr/app/id${iosStoreId}`,
    ` * AppGallery: ${appGalleryPage}`,
  ]
    .map((line) => `${line} ${ending}`)
    .join('');
}

/** The stars mark bold type. WhatsApp gets the link on its own. */
export const whatsAppText = ({ description, price }: ShareContent): string =>
  `${INTRO} *"${description}"* a tan solo *₡${price}* colones. \n\n`;

export const facebookText = ({ description, price, link }: ShareContent): string =>
  `${INTRO} "${description}" a tan solo ₡${price} colones. \n\n${SEE}${link}\n\n${DOWNLOAD} \n\n` +
  storeLines('\n\n');

export const emailBody = ({ description, price, link }: ShareContent): string =>
  `${INTRO} <b>"${StringUtils.escapeHtml(description)}"</b> a tan solo <b>${price}</b> colones. <br><br>` +
  `${SEE} <br>${StringUtils.escapeHtml(link)}<br><br><b>${DOWNLOAD}</b><br><br>` +
  storeLines('<br><br>');
