import { home } from './app';
import { chooseNewCard, expectPlaced, openPaymentStep, passBankPage, pay } from './checkout';
import { expect, test } from './shop';

const faults = {
  'cannot be written': () => {
    IDBObjectStore.prototype.put = () => {
      throw new DOMException('full', 'QuotaExceededError');
    };
  },
  'never opens': () => {
    IDBFactory.prototype.open = () => ({}) as IDBOpenDBRequest;
  },
};

for (const [fault, breakStore] of Object.entries(faults)) {
  test(`the app starts with a store that ${fault}`, async ({ page }) => {
    await page.addInitScript(breakStore);
    await page.goto('/');
    // A slow phone may take its time to open its store.
    await expect(home(page)).toBeVisible({ timeout: 40_000 });
  });
}

test('a payment goes on when the phone has ended the store while the customer read the code', async ({
  page,
  shop,
}) => {
  await shop.signIn();
  await openPaymentStep(page);
  await chooseNewCard(page, '4000000000001091');
  await pay(page);
  await expect(page.locator('.bank-page')).toBeVisible();
  // What iOS does to connections behind a sleeping app: requests on them are never answered.
  await page.evaluate(() => {
    const { open } = IDBFactory.prototype;
    const { transaction } = IDBDatabase.prototype;
    const alive = new WeakSet<IDBDatabase>();
    IDBFactory.prototype.open = function (...database) {
      const request = open.apply(this, database);
      request.addEventListener('success', () => alive.add(request.result));
      return request;
    };
    IDBDatabase.prototype.transaction = function (...names) {
      if (alive.has(this)) return transaction.apply(this, names);
      const objectStore = () => ({ get: () => ({}), put: () => ({}), delete: () => ({}) });
      return { objectStore } as unknown as IDBTransaction;
    };
  });
  await passBankPage(page);
  await expectPlaced(page);
});
