import { createShop } from './server';

const port = Number(process.env['SHOP_PORT'] ?? 4300);

createShop({ delayMs: Number(process.env['SHOP_DELAY_MS'] ?? 0) }).listen(port, () =>
  console.log(`The local shop answers on http://localhost:${port}`),
);
