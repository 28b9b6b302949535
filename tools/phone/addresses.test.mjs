import { expect, it } from 'vitest';
import { settings as local } from '../../src/config/settings.local';
import { addressFaults } from './addresses.mjs';

const real = Object.fromEntries(
  Object.entries(local).map(([name, value]) => [name, /localhost/.test(value) ? 'https://shop.test' : value]),
);

it.each([
  [{}, [[], [], []]],
  [{ endpoint: local.endpoint }, [['endpoint'], [], []]],
  [{ endpoint: 'http://shop.test/API' }, [[], ['endpoint'], []]],
  [{ realtimeBase: '' }, [[], ['realtimeBase'], []]],
  [{ realtimeBase: 'https://live shop.test' }, [[], ['realtimeBase'], []]],
  [{ ga4TagUrl: 'tags.test' }, [[], ['ga4TagUrl'], []]],
  [{ gatewayCheckoutOrigin: 'https://bank.test/' }, [[], [], ['gatewayCheckoutOrigin']]],
  [{ gatewayCheckoutOrigin: 'https://bank.test:8443' }, [[], [], []]],
])('a real shop with %j has these faults: %j', (changes, faults) => {
  expect(Object.values(addressFaults({ ...real, ...changes }, local))).toEqual(faults);
});
