import { settings } from './settings';

const { customerServiceEmail, helpPhone, whatsAppBase, whatsAppPhone } = settings;

export interface Contact {
  text: string;
  link: string;
  target?: string;
}

/** "+50622220000" reads "2222-0000". */
const local = (phone: string) => `${phone.slice(-8, -4)}-${phone.slice(-4)}`;

export const helpContacts: Record<'phone' | 'whatsApp' | 'mail', Contact> = {
  phone: { text: local(helpPhone), link: `tel:${helpPhone}` },
  whatsApp: {
    text: local(whatsAppPhone),
    link: `${whatsAppBase}/send?phone=${encodeURIComponent(whatsAppPhone)}`,
    target: '_blank',
  },
  mail: { text: customerServiceEmail.toLowerCase(), link: `mailto:${customerServiceEmail}` },
};
