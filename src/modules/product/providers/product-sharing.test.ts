import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { RESTConfig } from '@/config/rest-config';
import { Product } from '@/modules/catalogue/model/product';
import { Share } from '@/platform/share';
import { settle, setUpApp, TestApp } from '@/testing/app';
import { at } from '@/testing/at';
import { lateResponse } from '@/testing/shop';
import { ProductSharing } from './product-sharing';

const { WS_PARAM_SHARE_URL: BASE, WS_PRODUCT_IMAGES: MEDIA } = RESTConfig;
const DOWNLOAD =
  'Descarga la app de Quobi para que veas todo el detalle del producto y otras increíbles ofertas.';
const FAILED = 'Ocurrió un problema al compartir';
const stores = (end: string) =>
  ` * Google Play: https://play.google.com/store/apps/details?id=cr.quobi.app ${end}` +
  ` * App Store: https://apps.apple.com/cr/app/id0000000000 ${end}` +
  ` * AppGallery: https://appgallery.huawei.com/app/C000000000 ${end}`;

const apps = { viaWhatsApp: vi.fn(), viaFacebook: vi.fn(), viaEmail: vi.fn() };
let app: TestApp;

async function share(channel: string, productCode = 'A1', description = 'Silla <b> & mesa') {
  app.dialogs.willPress(`Compartir por ${channel}`);
  await TestBed.inject(ProductSharing).share({ productCode, description, price: 1499.6 } as Product);
  await settle();
}

beforeEach(() => {
  app = setUpApp({ provide: Share, useValue: apps });
  Object.values(apps).forEach((channel) => channel.mockReset().mockResolvedValue(undefined));
  app.shop.on(BASE, ['https://q.test/p/']).on(MEDIA, null);
});

it('writes the text of each channel', async () => {
  for (const channel of ['WhatsApp', 'Facebook', 'Email']) await share(channel);
  expect(apps.viaWhatsApp).toHaveBeenCalledExactlyOnceWith(
    'Este producto te puede interesar *"Silla <b> & mesa"* a tan solo *₡1500* colones. \n\n',
    'https://q.test/p/A1',
  );
  expect(apps.viaFacebook).toHaveBeenCalledExactlyOnceWith(
    'Este producto te puede interesar "Silla <b> & mesa" a tan solo ₡1500 colones. \n\n' +
      `Puedes verlo en: \n\nhttps://q.test/p/A1\n\n${DOWNLOAD} \n\n${stores('\n\n')}`,
    'https://q.test/p/A1',
    'Copiamos el mensaje en tu portapapeles para que lo pegues en tu post.',
    expect.any(Function),
  );
  expect(apps.viaEmail).toHaveBeenCalledExactlyOnceWith(
    expect.objectContaining({
      subject: 'Producto de Quobi que te puede interesar.',
      html:
        'Este producto te puede interesar <b>"Silla &lt;b&gt; &amp; mesa"</b> a tan solo <b>1500</b> colones. <br><br>' +
        `Puedes verlo en: \n\n <br>https://q.test/p/A1<br><br><b>${DOWNLOAD}</b><br><br>${stores('<br><br>')}`,
    }),
    expect.any(Function),
  );
  expect(app.shop.sent(MEDIA)).toHaveLength(1);
});

it.each([
  [[{ imagen: 'https://i.test/P_7_600.jpg', imagenes: 1 }], ['P_7_600.jpg']],
  [[{ imagen: 'https://i.test/P_1_600.jpg', imagenes: 2 }], ['P_1_600.jpg', 'P_2_600.jpg']],
  [[{ imagen: 'https://i.test/a.jpg;https://i.test/b.jpg;', imagenes: 3 }], ['a.jpg', 'b.jpg']],
  [[{ imagen: 'https://i.test/a.jpg', imagenes: 0 }], []],
  [new Error('offline'), []],
])('attaches for the media %j the pictures %j', async (media, names) => {
  app.shop.on(MEDIA, media);
  await share('Email');
  const [mail] = at(apps.viaEmail.mock.calls, 0);
  expect(await mail.pictures).toEqual(names.map((name) => `https://i.test/${name}`));
});

it.each(['WhatsApp', 'Facebook', 'Email'])(
  'opens %s over no other screen that the customer has reached meanwhile, and says nothing there',
  async (channel) => {
    const [found, failed] = [lateResponse(), lateResponse()];
    app.shop.on(BASE, found.response, failed.response);
    let hasLeft = false;
    app.navigation.watchFront.mockResolvedValue(() => hasLeft);
    await share(channel, 'A1');
    await share(channel, 'B2');
    hasLeft = true;
    found.give(['https://q.test/']);
    failed.give(new Error('offline'));
    await settle();
    expect(Object.values(apps).flatMap((one) => one.mock.calls)).toEqual([]);
    expect(app.dialogs.toasts).toEqual(['Abriendo...', 'Abriendo...']);
  },
);

it.each([
  ['WhatsApp', 'N', [FAILED]],
  ['Facebook', 'N', [FAILED]],
  ['Facebook', new Error('offline'), [`${FAILED}offline`]],
  ['Email', new Error('offline'), [FAILED]],
  ['WhatsApp', 'https://q.test/', ['La app solicitada no se encuentra disponible']],
  ['Email', 'https://q.test/', ['La app solicitada no se encuentra disponible']],
  ['Facebook', 'https://q.test/', []],
])('without an app for %s and with the base address %s, says %j', async (channel, base, toasts) => {
  app.shop.on(BASE, base);
  Object.values(apps).forEach((one) => one.mockRejectedValue(new Error('missing')));
  await share(channel);
  expect(app.dialogs.toasts).toEqual(['Abriendo...', ...toasts]);
});

it('sends each text once, with its own link, when shares overlap', async () => {
  const late = lateResponse();
  app.shop.on(BASE, late.response);
  await share('WhatsApp', 'A1', 'Silla');
  await share('WhatsApp', 'A1', 'Silla');
  await share('WhatsApp', 'B2', 'Mesa');
  late.give(['https://q.test/']);
  await settle();
  expect(apps.viaWhatsApp.mock.calls).toEqual([
    [expect.stringContaining('Silla'), 'https://q.test/A1'],
    [expect.stringContaining('Mesa'), 'https://q.test/B2'],
  ]);
});
