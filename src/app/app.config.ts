import {
  HTTP_INTERCEPTORS,
  provideHttpClient,
  withFetch,
  withInterceptorsFromDi,
} from '@angular/common/http';
import { ApplicationConfig, ErrorHandler, provideBrowserGlobalErrorListeners } from '@angular/core';
import { provideTranslateService } from '@ngx-translate/core';
import { AppConfig } from '@/config/config';
import { provideFramework } from '@/platform/navigation/framework';
import { SCREENS } from '@/platform/navigation/screens';
import { errorPrinter } from '@/util/error-printer';
import { DEFAULT_TIMEOUT, TimeoutInterceptor } from '@/util/timeout-interceptor';
import { screens } from './screens';
import { provideTexts } from './texts';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useValue: errorPrinter },
    provideFramework({
      mode: 'md',
      useSetInputAPI: true,
      hardwareBackButton: true,
      swipeBackEnabled: false,
      backButtonText: '',
      scrollAssist: false,
    }),
    provideHttpClient(withFetch(), withInterceptorsFromDi()),
    { provide: HTTP_INTERCEPTORS, useClass: TimeoutInterceptor, multi: true },
    { provide: DEFAULT_TIMEOUT, useValue: AppConfig.app.timeout },
    provideTranslateService({ loader: provideTexts() }),
    { provide: SCREENS, useValue: screens },
  ],
};
