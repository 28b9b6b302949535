import type texts from '@/assets/i18n/es.json';

/** The key of a text in the `messages` group. */
export type MessageKey = `messages.${keyof typeof texts.messages}`;
