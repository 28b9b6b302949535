import { provideTranslateLoader, TranslationObject } from '@ngx-translate/core';
import { of } from 'rxjs';
import texts from '@/assets/i18n/es.json';
import { settings } from '@/config/settings';

/** The Spanish texts, with the settings that two of them name filled in. They come with the app: no start waits for them. */
export const provideTexts = () => provideTranslateLoader(() => ({ getTranslation: () => of(spanish()) }));

function spanish(): TranslationObject {
  return JSON.parse(
    JSON.stringify(texts).replaceAll('{{customerServiceEmail}}', settings.customerServiceEmail),
  );
}
