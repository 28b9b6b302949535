const shop = {
  target: `http://localhost:${process.env.SHOP_PORT ?? 4300}`,
  // An answer that the shop breaks off must break off in the browser too, or the app waits out its time limit.
  configure: (proxy) =>
    proxy.on('proxyRes', (answer, _request, response) => answer.on('error', () => response.destroy())),
};

const paths = [
  '/API',
  '/velmora',
  '/web',
  '/corporate',
  '/content',
  '/gateway',
  '/integration',
  '/lender',
  '/bank',
  '/pictures',
  '/steer',
];

export default {
  ...Object.fromEntries(paths.map((path) => [path, shop])),
  '/app/': { ...shop, ws: true },
};
