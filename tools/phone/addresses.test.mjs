import { expect, it } from 'vitest';
import { settings as local } from '../../src/config/settings.local';
import { addressFaults } from './addresses.mjs';

const real = Object.fromEntries(
  Object.entries(local).map(([name, value]) => [name, /localhost/.test(value) ? 'https://shop.test' : value]),
);

it.each([
  ['no fault', {}, [[], [], []]],
  ['an address of the local shop', { endpoint: local.endpoint }, [['endpoint'], [], []]],
  ['an address without "https://"', { endpoint: 'http://shop.test/API' }, [[], ['endpoint'], []]],
  ['a missing address', { realtimeBase: '' }, [[], ['realtimeBase'], []]],
  ['an address with a space', { realtimeBase: 'https://live shop.test' }, [[], ['realtimeBase'], []]],
  ['an address without "https://"', { ga4TagUrl: 'tags.test' }, [[], ['ga4TagUrl'], []]],
  [
    'an origin with a "/" at its end',
    { gatewayCheckoutOrigin: 'https://bank.test/' },
    [[], [], ['gatewayCheckoutOrigin']],
  ],
  ['no fault', { gatewayCheckoutOrigin: 'https://bank.test:8443' }, [[], [], []]],
])("finds %s in a real shop's settings with %j", (_, changes, faults) => {
  expect(Object.values(addressFaults({ ...real, ...changes }, local))).toEqual(faults);
});
