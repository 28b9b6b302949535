import {
  HTTP_INTERCEPTORS,
  HttpBackend,
  provideHttpClient,
  withFetch,
  withInterceptorsFromDi,
} from '@angular/common/http';
import { ApplicationConfig, ErrorHandler, provideBrowserGlobalErrorListeners } from '@angular/core';
import { AppConfig } from '@/config/config';
import { HttpClientBackend } from '@/platform/http/http-client-backend';
import { DEFAULT_TIMEOUT, TimeoutInterceptor } from '@/platform/http/timeout-interceptor';
import { provideIonic } from '@/platform/navigation/ionic';
import { errorPrinter } from '@/util/error-printer';
import { provideScreens } from './screens';

export const appConfig: ApplicationConfig = {
  providers: [
    provideBrowserGlobalErrorListeners(),
    { provide: ErrorHandler, useValue: errorPrinter },
    provideIonic({
      mode: 'md',
      // `BackButton` hands the presses on.
      hardwareBackButton: false,
      swipeBackEnabled: false,
      backButtonText: '',
      scrollAssist: false,
    }),
    provideHttpClient(withFetch(), withInterceptorsFromDi()),
    { provide: HttpBackend, useClass: HttpClientBackend },
    { provide: HTTP_INTERCEPTORS, useClass: TimeoutInterceptor, multi: true },
    { provide: DEFAULT_TIMEOUT, useValue: AppConfig.app.timeout },
    provideScreens(),
  ],
};
