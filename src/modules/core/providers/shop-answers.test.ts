/*
 * Gives the version, rating and share services a canned reply each and looks at both the request
 * they make and the meaning they find in the reply.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { RESTClient } from '@/util/rest-client';
import { AppRateService } from './app-rate-service';
import { ParamService } from './param-service';
import { VersionService } from './version-service';

/**
 * The service is injected inside the function, since `configureTestingModule` must run before the
 * first injection.
 */
const newVersion = () => TestBed.inject(VersionService).isUpdateAvailable();
const rating = () => TestBed.inject(AppRateService).checkAppRate(7);
const shareUrl = () => TestBed.inject(ParamService).getShareUrl();

it.each([
  [newVersion, ['ConsultaVersion', 'version=1.0.109'], { cambio: 'S' }, true],
  [newVersion, ['ConsultaVersion', 'version=1.0.109'], { cambio: 'N' }, false],
  [newVersion, ['ConsultaVersion', 'version=1.0.109'], null, false],
  [rating, ['ConsultaValorarApp', 'usuario=7'], 'S', true],
  [rating, ['ConsultaValorarApp', 'usuario=7'], [], false],
  [shareUrl, ['ConsultaUrlCompartir'], 'https://shop.test/p/', 'https://shop.test/p/'],
  [shareUrl, ['ConsultaUrlCompartir'], 'N', 'no address'],
  [shareUrl, ['ConsultaUrlCompartir'], null, 'no address'],
])('%o asks %o and takes %o for %o', async (ask, request, reply, meaning) => {
  // `of` emits the reply at once and completes, so `firstValueFrom` has its value without waiting.
  const getFirst = vi.fn(() => of<unknown>(reply));
  TestBed.configureTestingModule({ providers: [{ provide: RESTClient, useValue: { getFirst } }] });
  const answer = firstValueFrom<unknown>(ask()).catch((error) => error ?? 'no address');
  expect(await answer).toBe(meaning);
  // The request is spread into arguments, so the share address, with one element, must be asked
  // for without a query.
  expect(getFirst).toHaveBeenCalledWith(...request);
});
