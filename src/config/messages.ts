import type texts from '@/assets/i18n/es.json';

/** The key of a text in the `messages` group. */
export type MessageKey = `messages.${keyof typeof texts.messages}`;

/** What customers read when neither the shop nor the network answers. */
export const NO_CONNECTION = '¿Tienes conexión de internet?';
