import { HttpClient } from '@angular/common/http';
import { inject } from '@angular/core';
import { provideTranslateLoader, TranslateLoader, TranslationObject } from '@ngx-translate/core';
import { map } from 'rxjs';
import { settings } from '@/config/settings';

/** The Spanish texts, with the settings that two of them name filled in. */
export const provideTexts = () => provideTranslateLoader(() => createTranslateLoader(inject(HttpClient)));

export function createTranslateLoader(http: HttpClient): TranslateLoader {
  return {
    getTranslation: (language) =>
      http
        .get(`./assets/i18n/${language}.json`, { responseType: 'text' })
        .pipe(
          map((text): TranslationObject =>
            JSON.parse(text.replaceAll('{{customerServiceEmail}}', settings.customerServiceEmail)),
          ),
        ),
  };
}
