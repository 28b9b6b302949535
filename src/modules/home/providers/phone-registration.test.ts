import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it } from 'vitest';
import { AppConfig } from '@/config/config';
import { RESTConfig } from '@/config/rest-config';
import { ProfileService } from '@/modules/profile/providers/profile-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { settle, setUpApp, signIn } from '@/testing/app';
import { lateResponse, TestShop } from '@/testing/shop';
import { PhoneRegistration } from './phone-registration';

const { WS_ADD_PURCHASE_LOG, WS_REGISTER_IMEI, WS_SECURITY_GET_USER, WS_SECURITY_MODIFY_USER } = RESTConfig;

let manager: SessionManagerService;
let phone: PhoneRegistration;
let shop: TestShop;

beforeEach(() => {
  ({ shop } = setUpApp());
  manager = TestBed.inject(SessionManagerService);
  phone = TestBed.inject(PhoneRegistration);
});

describe('the id of the phone', () => {
  it('is registered once for a signed-in customer, and again after a failure', async () => {
    shop.on(WS_REGISTER_IMEI, new Error('down'), []);
    await phone.storeUniqueDeviceID();
    expect(shop.requests).toEqual([]);

    signIn();
    for (let entry = 0; entry < 3; entry++) await phone.storeUniqueDeviceID();
    expect(shop.sent(WS_REGISTER_IMEI)).toMatchObject(
      Array(2).fill({ id_usuario: '5', token: '77', uuid: 'phone-1' }),
    );
    expect(manager.get(AppConfig.session.DEVICE_UNIQUE_ID)).toBe('phone-1');
  });
});

describe('the push registration', () => {
  const upload = async () => {
    await phone.updateUserFirebaseToken();
    await settle();
    return shop.sent(WS_ADD_PURCHASE_LOG).map((line) => [line['funcionalidad'], line['trama']]);
  };

  beforeEach(() => {
    signIn({ name: 'Ana' });
    shop.on(WS_SECURITY_GET_USER, [{ nombre: 'Ana', correo: 'ana@quobi.test' }]).on(WS_ADD_PURCHASE_LOG, {});
  });

  it("is saved with the customer's whole record, read from the shop, as a save replaces the record", async () => {
    manager.setPushNotificationDeviceId('push-1');
    shop.on(WS_SECURITY_MODIFY_USER, { estado: 'OK' });
    expect(await upload()).toEqual([['[PUSH_NOTIFICATION] STORE TOKEN 5 ', '5']]);
    expect(shop.sent(WS_SECURITY_MODIFY_USER)).toMatchObject([
      { nombre: 'Ana', correo: 'ana@quobi.test', id_usuario: 5, token: 77, token_dispositivo: 'push-1' },
    ]);
    expect(manager.getPrincipal()?.deviceToken).toBe('push-1');
  });

  it('is saved once, after a running save of the profile, and with the new values of the profile', async () => {
    manager.setPushNotificationDeviceId('push-1');
    const late = lateResponse();
    shop.on(WS_SECURITY_MODIFY_USER, late.response, { estado: 'OK' });
    const profile = TestBed.inject(ProfileService);
    await profile.read();
    const saved = profile.save({ name: 'Beatriz' });
    const uploaded = upload();
    await settle();
    late.give({ estado: 'OK' });
    await Promise.all([saved, uploaded]);
    await upload();
    expect(shop.sent(WS_SECURITY_MODIFY_USER)).toMatchObject([
      { nombre: 'Beatriz' },
      { nombre: 'Beatriz', token_dispositivo: 'push-1' },
    ]);
  });

  it.each([
    ['the save fails', 'push-1', expect.stringContaining('down')],
    ['the phone has none', null, 'NO HAY TOKEN, NO HAY PERMISOS PARA ENVIAR PUSH NOTIFICATION'],
  ])('is logged as an error when %s', async (_case, id, message) => {
    if (id) manager.setPushNotificationDeviceId(id);
    shop.on(WS_SECURITY_MODIFY_USER, new Error('down'));
    expect(await upload()).toEqual([['[PUSH_NOTIFICATION] STORE TOKEN 5 - ERROR', message]]);
  });
});
