/*
 * Checks how a session is saved, restored and ended, and what the session manager clears along
 * with it. A restart is played by resetting the test module and setting the app up again with the
 * same store, so only written values survive. The tests inside "on a phone" add a keychain kept in
 * a map, whose methods can be replaced to make it fail. There the store holds a mark with the user
 * id, and the keychain holds the record.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { ErrorLog } from '@/platform/errors/error-log';
import { Keychain } from '@/platform/storage/keychain';
import { Store } from '@/platform/storage/store';
import { settle, setUpApp } from '@/testing/app';
import { TestStore } from '@/testing/store';
import { Events } from '@/util/events';
import { SessionManagerService } from './session-manager-service';
import { SessionService } from './session-service';

describe('the session', () => {
  let session: SessionService;
  let manager: SessionManagerService;
  let store: TestStore;

  // The manager is injected even where a test does not use it: its constructor subscribes to the
  // events that clear attributes and lists.
  beforeEach(() => {
    ({ store } = setUpApp());
    session = TestBed.inject(SessionService);
    manager = TestBed.inject(SessionManagerService);
  });

  it('is there again after a restart, once it was saved', async () => {
    session.setPrincipal({ userId: 5, token: 77, picture: '  ', pictureType: 'url' });
    expect(await session.save()).toBe(true);
    // The new module creates a new service with nothing in memory. Until `restore` runs, it knows
    // no customer, whatever the store holds.
    TestBed.resetTestingModule();
    setUpApp({ provide: Store, useValue: store });
    session = TestBed.inject(SessionService);
    expect(session.toModel()).toEqual({ userId: null, token: null });

    expect(await session.restore()).toBe(true);
    expect(session.toModel()).toEqual({ userId: 5, token: 77 });
    expect(session.getPrincipal()).toMatchObject({
      picture: 'assets/images/profile/profile.png',
      pictureType: 'url',
    });
  });

  it.each([null, { userId: 5, token: 0 }, { token: 77 }, 'broken'])(
    'is a guest when %j was stored',
    async (stored) => {
      // Somebody is signed in first, to show that a readable but unusable record signs them out.
      // Only a failed read keeps them.
      session.setPrincipal({ userId: 1, token: 1 });
      await store.set('$principal', stored);
      expect(await session.restore()).toBe(false);
      expect(session.getPrincipal()).toBeNull();
    },
  );

  it('keeps the customer when the store cannot be read', async () => {
    session.setPrincipal({ userId: 5, token: 77 });
    // The rejected read makes `restore` fall back on the customer it held before it cleared the
    // signal.
    vi.spyOn(store, 'get').mockRejectedValue(new Error('The store is not open'));
    expect(await session.restore()).toBe(true);
    expect(session.toModel()).toEqual({ userId: 5, token: 77 });
  });

  it('forgets on a reset what belongs to the customer', async () => {
    const kept = ['$errors', 'mustRate', 'charge-7'];
    const forgotten = ['quobi-session-cache-wishlist', 'quobi-ord7', 'cydep-ufidr-jhncx'];
    for (const key of [...kept, ...forgotten]) await store.set(key, 1);
    // `reset` removes some keys by prefix and others by name, the latter only when it has a
    // customer to forget.
    session.setPrincipal({ userId: 5, token: 77 });

    expect(await session.reset()).toBe(true);
    expect(session.isAuthenticated()).toBe(false);
    expect(await Promise.all(kept.map((key) => store.get(key)))).toEqual([1, 1, 1]);
    expect(await Promise.all(forgotten.map((key) => store.get(key)))).toEqual([null, null, null]);
  });

  it('keeps the record of a customer who has left, but lets nobody in with it', async () => {
    session.setPrincipal({ userId: 5, token: 77, name: 'Ana', socialNetworkUserId: 'g', appleToken: 'a' });
    await session.save();
    // Without a keychain, `reset` removes and then rewrites the same store entry. In the other
    // order the record would be lost.
    await session.reset();
    expect(await store.get('$principal')).toMatchObject({
      userId: 5,
      name: 'Ana',
      token: null,
      socialNetworkUserId: null,
      appleToken: null,
    });
    expect(await session.restore()).toBe(false);
  });

  it.each([
    ["deletes a customer's recent searches", { userId: 5, token: 77 }, null],
    ["keeps a guest's recent searches", null, ['tv']],
  ])('%s when it ends', async (_, user, left) => {
    await session.storeItem('$searchTermLog', ['tv']);
    // With null, `reset` skips the whole part that forgets a customer, so the searches stay.
    session.setPrincipal(user);
    await session.reset();
    expect(await store.get('$searchTermLog')).toEqual(left);
  });

  describe('on a phone', () => {
    const refuse = () => Promise.reject(new Error('refused'));
    let records: Map<string, unknown>;
    let keychain: Pick<Keychain, 'isAvailable' | 'get' | 'set' | 'remove'>;

    // The same store and keychain objects go into each new app, so a fault put into the keychain
    // lasts across starts.
    const start = () => {
      TestBed.resetTestingModule();
      setUpApp({ provide: Store, useValue: store }, { provide: Keychain, useValue: keychain });
      session = TestBed.inject(SessionService);
      return session.restore();
    };

    beforeEach(async () => {
      records = new Map();
      keychain = {
        isAvailable: true,
        get: async (key) => records.get(key) ?? null,
        set: async (key, value) => void records.set(key, value),
        remove: async (key) => void records.delete(key),
      };
      // The first start brings in the service that uses the keychain, and the second proves that
      // mark and record together sign customer 5 in. Each test below begins from there.
      await start();
      session.setPrincipal({ userId: 5, token: 77 });
      await session.save();
      expect(await start()).toBe(true);
    });

    // The last column is what the keychain still holds: the record without its token, nothing at
    // all, or the untouched record. In the last case only the missing mark in the store keeps
    // customer 5 out.
    it.each([
      ['works', {}, { userId: 5, token: null }],
      ['takes no writes', { set: refuse }, undefined],
      ['takes no change', { set: refuse, remove: refuse }, { userId: 5, token: 77 }],
    ])('lets nobody in after a sign-out when the keychain %s', async (_how, faults, left) => {
      Object.assign(keychain, faults);
      await session.reset();
      // `reset` does not wait for the keychain, so its work has to finish before the records are
      // looked at.
      await settle();
      if (left) expect(records.get('$principal')).toMatchObject(left);
      else expect(records).toEqual(new Map());
      expect(await start()).toBe(false);

      // Nor does the next customer's sign-in bring them back.
      session.setPrincipal({ userId: 6, token: 78 });
      // When the keychain refuses the write, the store still marks customer 6. The keychain then
      // has no record, or that of customer 5, and since 5 is not 6 the next start signs nobody in.
      const isSaved = await session.save();
      expect(isSaved).toBe(!('set' in faults));
      await start();
      expect(session.toModel().userId).toBe(isSaved ? 6 : null);
    });

    it.each([
      ['Android', refuse],
      ['iOS', async () => null],
    ])(
      'signs nobody out for good after a failed read of the keychain on %s, and shows the next customer nothing of the former one',
      async (_, fail) => {
        const { get } = keychain;
        await session.storeItem('$searchTermLog', ['tv']);
        await session.storeItem('cydep-ufidr-jhncx', 'apple');
        await TestBed.inject(ErrorLog).append('failed');
        keychain.get = fail;
        // The running app still has the customer in memory and keeps them. The start after it has
        // nobody to fall back on.
        expect(await session.restore()).toBe(true);
        expect(await start()).toBe(false);
        // Nobody is signed in at this point, so `reset` leaves the mark alone, and customer 5
        // returns once the keychain can be read.
        await session.reset();
        keychain.get = get;
        expect(await start()).toBe(true);
        expect(await store.get('cydep-ufidr-jhncx')).toBe('apple');

        keychain.get = fail;
        await start();
        // Nobody is in memory, so `endOther` takes the former customer from the mark. Its user id
        // 5 differs from 6, and the reset removes the mark too.
        await session.endOther({ userId: 6 });
        expect(await store.get('$searchTermLog')).toBeNull();
        expect(await TestBed.inject(ErrorLog).readVisible()).toEqual([]);
        keychain.get = get;
        expect(await start()).toBe(false);

        // What a guest searches for after that is their own.
        await session.storeItem('$searchTermLog', ['radio']);
        // No mark is left, so there is no former customer to end and the guest's searches stay.
        await session.endOther({ userId: 7 });
        expect(await store.get('$searchTermLog')).toEqual(['radio']);
      },
    );
  });

  it('reports a failed write to the caller that awaits it, and to nobody else', async () => {
    store.set = () => Promise.reject(new Error('full'));
    // Nobody awaits this write. Without the catch in `handled`, its rejection would be unhandled
    // and fail the run.
    void session.storeItem('$searchTermLog', []);
    await expect(session.storeItem('$searchTermLog', [])).rejects.toThrow('full');
    expect(await session.save()).toBe(false);
  });

  it('resolves a reset to false when the stored values cannot be removed', async () => {
    vi.spyOn(store, 'removeAll').mockRejectedValue(new Error('broken'));
    session.setPrincipal({ userId: 5, token: 77 });
    // The customer is cleared from memory before the store is asked, so a failed removal changes
    // only the result.
    expect(await session.reset()).toBe(false);
    expect(session.getPrincipal()).toBeNull();
  });

  it('clears the values passed between screens, and the loaded lists, at once when it begins or ends', () => {
    const clearDataSet = vi.fn();
    manager.registerDataSet({
      getId: () => 'list',
      getDataSet: vi.fn(),
      updateDataSet: vi.fn(),
      setDataSet: vi.fn(),
      clearDataSet,
    });
    manager.set('userInfoUpdated', true);
    manager.setCheckoutProcessStarted(true);
    expect(manager.pull('userInfoUpdated')).toBe(true);
    expect(manager.pull('userInfoUpdated')).toBeNull();

    // None of these is awaited: `reset` and `restore` publish their event before their first wait,
    // so the values must be gone as soon as the call returns.
    const endings = [
      () => void session.reset(),
      () => void session.restore(),
      () =>
        TestBed.inject(Events).publish(AppConfig.event.AUTH_SESSSION_FINISHED, { principal: null, time: 0 }),
    ];
    endings.forEach((end, index) => {
      manager.set('userInfoUpdated', true);
      end();
      expect(manager.get('userInfoUpdated')).toBeNull();
      expect(clearDataSet).toHaveBeenCalledTimes(index + 1);
    });
    // This flag is a signal of its own, outside the attributes, so the endings leave it as it was.
    expect(manager.isCheckoutProcessStarted()).toBe(true);
  });

  it('knows the currency and the halt of the customer', () => {
    expect([manager.getCurrencySymbol(), manager.isSessionHalted()]).toEqual(['₡', false]);
    session.setPrincipal({ currency: 'USD', forceLogout: 'S' });
    expect([manager.getCurrencySymbol(), manager.isSessionHalted()]).toEqual(['$', true]);
    // A currency without an entry in the symbol map, like GBP, gets the same symbol as no customer
    // at all.
    session.setPrincipal({ currency: 'GBP', forceLogout: 'N' });
    expect([manager.getCurrencySymbol(), manager.isSessionHalted()]).toEqual(['₡', false]);
  });
});
