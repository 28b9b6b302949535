import { home } from './app';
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
