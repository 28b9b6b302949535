import texts from '@/assets/i18n/es.json';

type Texts = typeof texts;

/** The key of a text in the `messages` group. */
export type MessageKey = `messages.${keyof Texts['messages']}`;

/** A group's name and the text's. Not every error code has a text. */
export type TextKey = {
  [Group in keyof Texts]: `${Group}.${Group extends 'error' ? string : keyof Texts[Group] & string}`;
}[keyof Texts];

const table = new Map(
  Object.entries(texts).flatMap(([group, entries]) =>
    Object.entries(entries).map(([name, text]) => [`${group}.${name}`, text] as const),
  ),
);

/** The app's text with this key; `values` fill its placeholders. A key without a text shows itself. */
export function textOf(key: TextKey, values: Record<string, string | number> = {}): string {
  const text = table.get(key) ?? key;
  return text.replace(/{{(.+?)}}/g, (placeholder, name: string) => String(values[name] ?? placeholder));
}
