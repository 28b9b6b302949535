import { createHash } from 'node:crypto';
import { setTimeout as wait } from 'node:timers/promises';
import { test as base, expect, type ConsoleMessage, type Page } from '@playwright/test';
import type { Booking } from '../shop/payments/books';
import type { Fields } from '../shop/resource';
import type { Command, RequestNote } from '../shop/steering';
import { putInHand } from './handset';

/** The local shop as one test has it to itself. */
export class Shop {
  /** What the audit of the books may find at the end; a test that leaves a stored or unknown charge says so. */
  expectedAudit: unknown[] = [];

  constructor(private readonly page: Page) {}

  /**
   * Expects a charge without a sale in the books at the end of the test. Call it before the press that charges, and with
   * `false` once the sale is saved. A test that fails in between then does not report a fault in the books, too.
   */
  expectChargeWithoutSale(isExpected = true): void {
    this.expectedAudit = isExpected ? [expect.stringContaining('but nothing sold')] : [];
  }

  /** Makes the next answers fail, be late, be empty, get lost or never come; see `shop/steering.ts`. */
  async steer(command: Command): Promise<void> {
    await this.page.request.post('/steer', { data: command, failOnStatusCode: true });
  }

  /** Signs in and stores the session on the phone, where the app finds it at its next start. */
  async signIn(email = 'cliente@quobi.test', password = 'Cliente1'): Promise<void> {
    const answer = await this.page.request.get('/API/AutenticaUsuario', {
      params: {
        metodoacceso: 'email',
        correo: email,
        password: createHash('md5').update(password).digest('hex'),
        usuario_rs: '',
        pais: 'CR',
        modelo: '',
        plataforma: '',
        moneda: 'CRC',
        uuid: '',
      },
    });
    const [{ id_usuario: userId, token, nombre: name }] = await answer.json();
    const record = await this.page.request.get('/API/ConsultaMaestra', {
      params: { id_usuario: userId, token },
    });
    const [{ identificacion: identification, telefono: phone }] = await record.json();
    await this.page.goto('/assets/i18n/es.json');
    await this.page.evaluate(
      (principal) =>
        new Promise<void>((resolve) => {
          const opening = indexedDB.open('quobi', 1);
          opening.onupgradeneeded = () => opening.result.createObjectStore('values');
          opening.onsuccess = () => {
            const writing = opening.result.transaction('values', 'readwrite');
            writing.objectStore('values').put(JSON.stringify(principal), '$principal');
            writing.oncomplete = () => {
              opening.result.close();
              resolve();
            };
          };
        }),
      {
        userId: Number(userId),
        token: Number(token),
        name,
        email,
        identification: String(identification),
        phone: String(phone),
      },
    );
  }

  async requests(resource: string): Promise<RequestNote[]> {
    const { requests } = await this.notes();
    return requests.filter((request) => request.resource === resource);
  }

  /** The fields of each request for the resource, in the order in which they were answered. */
  async sent(resource: string): Promise<Fields[]> {
    return (await this.requests(resource)).map(({ fields }) => fields);
  }

  /** The requests that have placed an order. */
  async placings(): Promise<Fields[]> {
    return (await this.sent('ModificarOC')).filter(({ estado }) => estado === 'PROC');
  }

  /** The charges that have not been returned. */
  async keptCharges(): Promise<Booking[]> {
    return (await this.books()).bookings.filter(({ returned }) => !returned);
  }

  async complaints(): Promise<string[]> {
    return (await this.notes()).complaints;
  }

  /** Every charge of a gateway, lender or bank, and the sales and charges that do not match. */
  async books(): Promise<{ bookings: Booking[]; audit: string[] }> {
    const { bookings, audit } = await this.notes();
    return { bookings, audit };
  }

  private async notes(): Promise<{
    complaints: string[];
    requests: RequestNote[];
    bookings: Booking[];
    audit: string[];
  }> {
    return (await this.page.request.get('/steer')).json();
  }
}

/**
 * The app prints uncaught errors itself, after "ERROR". So does Playwright's clock for the timers that it runs,
 * from an injected script, which has no address.
 */
const isUncaught = (message: ConsoleMessage) =>
  message.type() === 'error' &&
  (message.text().startsWith('ERROR') || (message.args().length > 0 && !message.location().url));

/**
 * Every test has a shop of its own, which answers as another maker's back end might (`shop/stranger.ts`). To pass, the
 * test must have sent no request that the shop refuses, have left no uncaught error in the app, and have paid for
 * exactly what it has bought.
 */
export const test = base.extend<{ shop: Shop; uncaughtErrors: string[] }>({
  page: async ({ page }, use) => {
    await putInHand(page);
    await use(page);
    // The app may still ask for what a test answers itself.
    await page.unrouteAll({ behavior: 'ignoreErrors' });
  },
  uncaughtErrors: [
    async ({ page }, use) => {
      const errors: string[] = [];
      page.on('pageerror', (error) => errors.push(error.message));
      page.on('console', (message) => isUncaught(message) && errors.push(message.text()));
      await use(errors);
      expect(errors).toEqual([]);
    },
    { auto: true },
  ],
  shop: [
    async ({ page, context, baseURL }, use, info) => {
      await context.addCookies([{ name: 'shop-world', value: info.testId, url: baseURL }]);
      const seed = process.env['SHOP_SEED'];
      await info.attach('To repeat the answers of the shop', { body: `SHOP_SEED=${seed}` });
      const shop = new Shop(page);
      await shop.steer({ reset: true, seed: `${seed} ${info.testId}` });
      await use(shop);
      const isCutShort = info.errors.length > 0;
      // A payment of the failed test may still be running.
      if (isCutShort) await wait(10_000);
      expect(await shop.complaints()).toEqual([]);
      const { audit } = await shop.books();
      // A failed test may have ended before the charge that it expects. Then the audit finds nothing.
      if (!isCutShort || audit.length > 0) expect(audit, 'the books').toEqual(shop.expectedAudit);
    },
    { auto: true },
  ],
});

export { expect };
