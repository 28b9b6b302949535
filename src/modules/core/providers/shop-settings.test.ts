import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { setUpApp, signIn } from '@/testing/app';
import { at } from '@/testing/at';
import { AppRateService } from './app-rate-service';
import { ParamService } from './param-service';
import { VersionService } from './version-service';

const { version } = AppConfig.app;
const newVersion = () => TestBed.inject(VersionService).isUpdateAvailable();
const rating = () => TestBed.inject(AppRateService).checkAppRate();
const shareUrl = () => TestBed.inject(ParamService).getShareUrl();

it.each([
  [newVersion, ['ConsultaVersion', `version=${version}`], { cambio: 'S' }, true],
  [newVersion, ['ConsultaVersion', `version=${version}`], { cambio: 'N' }, false],
  [newVersion, ['ConsultaVersion', `version=${version}`], null, false],
  [rating, ['ConsultaValorarApp', 'usuario=7'], 'S', true],
  [rating, ['ConsultaValorarApp', 'usuario=7'], [], false],
  [shareUrl, ['ConsultaUrlCompartir'], 'https://shop.test/p/', 'https://shop.test/p/'],
  [shareUrl, ['ConsultaUrlCompartir'], 'N', 'The shop has no share address'],
  [shareUrl, ['ConsultaUrlCompartir'], null, 'The shop has no share address'],
])('%o requests %o and takes %o for %o', async (read, request, response, meaning) => {
  const { shop } = setUpApp();
  signIn({ userId: 7 });
  shop.on(at(request, 0), response);
  expect(await firstValueFrom<unknown>(read()).catch((error: Error) => error.message)).toBe(meaning);
  expect(shop.addresses).toEqual([request.join('?')]);
});
