import type { AddressInfo } from 'node:net';

import { createShop } from './server';

const shop = createShop({ delayMs: Number(process.env['SHOP_DELAY_MS'] ?? 0) });
shop.listen(Number(process.env['SHOP_PORT'] ?? 4300), () =>
  console.log(
    `The local shop, which is the app's back end, listens on localhost:${(shop.address() as AddressInfo).port}`,
  ),
);
