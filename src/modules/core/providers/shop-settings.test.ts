/*
 * Runs three questions to the shop through the test app, one row for each reply. A row holds the
 * request, the response, the expected meaning and the function that asks. Missing and empty
 * replies must read as no, except for the share address, where they are an error.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { setUpApp, signIn } from '@/testing/app';
import { at } from '@/testing/at';
import { AppRateService } from './app-rate-service';
import { ParamService } from './param-service';
import { VersionService } from './version-service';

/**
 * Read from the configuration, so the expected request follows a new app version.
 */
const { version } = AppConfig.app;
const newVersion = () => TestBed.inject(VersionService).isUpdateAvailable();
const rating = () => TestBed.inject(AppRateService).checkAppRate();
const shareUrl = () => TestBed.inject(ParamService).getShareUrl();

it.each([
  ['a new version', ['ConsultaVersion', `version=${version}`], { cambio: 'S' }, true, newVersion],
  ['a new version', ['ConsultaVersion', `version=${version}`], { cambio: 'N' }, false, newVersion],
  ['a new version', ['ConsultaVersion', `version=${version}`], null, false, newVersion],
  ['the rating prompt', ['ConsultaValorarApp', 'usuario=7'], 'S', true, rating],
  ['the rating prompt', ['ConsultaValorarApp', 'usuario=7'], [], false, rating],
  ['the share address', ['ConsultaUrlCompartir'], 'https://shop.test/p/', 'https://shop.test/p/', shareUrl],
  ['the share address', ['ConsultaUrlCompartir'], 'N', 'The shop has no share address', shareUrl],
  ['the share address', ['ConsultaUrlCompartir'], null, 'The shop has no share address', shareUrl],
])('asks the shop about %s with %j, and reads %j as %j', async (_, request, response, meaning, read) => {
  const { shop } = setUpApp();
  // This id is the source of `usuario=7` in the rating request.
  signIn({ userId: 7 });
  shop.on(at(request, 0), response);
  // A failure becomes its message, so a row can expect an error text in the place of a value.
  expect(await firstValueFrom<unknown>(read()).catch((error: Error) => error.message)).toBe(meaning);
  // Name and query are joined to `ConsultaValorarApp?usuario=7`; a name alone stays without a
  // question mark. The list of one also rules out a second request.
  expect(shop.addresses).toEqual([request.join('?')]);
});
