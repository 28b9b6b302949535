import { HttpEvent, HttpHandler, HttpInterceptor, HttpRequest } from '@angular/common/http';
import { inject, Injectable, InjectionToken } from '@angular/core';
import { Observable } from 'rxjs';
import { timeLimit } from '@/util/within';

/** How long a request of the web view may take, in milliseconds. */
export const DEFAULT_TIMEOUT = new InjectionToken<number>('DEFAULT_TIMEOUT');

/** A request without an answer in time fails with RxJS's `TimeoutError`; its header "timeout" may set another limit. */
@Injectable()
export class TimeoutInterceptor implements HttpInterceptor {
  private readonly defaultTimeout = inject(DEFAULT_TIMEOUT);

  intercept(request: HttpRequest<unknown>, next: HttpHandler): Observable<HttpEvent<unknown>> {
    const limit = Number(request.headers.get('timeout'));
    return next.handle(request).pipe(timeLimit(limit > 0 ? limit : this.defaultTimeout));
  }
}
