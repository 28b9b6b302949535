import { provideTranslateLoader } from '@ngx-translate/core';
import { of } from 'rxjs';
import texts from '@/assets/i18n/es.json';

/** The Spanish texts come with the app: no start waits for them. */
export const provideTexts = () => provideTranslateLoader(() => ({ getTranslation: () => of(texts) }));
