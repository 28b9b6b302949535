import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { PurchaseOrderService } from '@/modules/orders/providers/purchase-order-service';
import { UniqueIdService } from '@/modules/security/providers/unique-id-service';
import { UserService } from '@/modules/security/providers/user-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Device } from '@/platform/device';
import { PhoneRegistration } from './phone-registration';

const registerUUID = vi.fn();
const getUser = vi.fn();
const modifyUser = vi.fn();
const addSimpleLog = vi.fn();

let manager: SessionManagerService;
let phone: PhoneRegistration;

beforeEach(() => {
  vi.resetAllMocks();
  addSimpleLog.mockReturnValue(of(undefined));
  TestBed.configureTestingModule({
    providers: [
      { provide: Device, useValue: { info: async () => ({ uuid: 'phone-1' }) } },
      { provide: PurchaseOrderService, useValue: { addSimpleLog } },
      { provide: UniqueIdService, useValue: { registerUUID } },
      { provide: UserService, useValue: { getUser, modifyUser } },
    ],
  });
  manager = TestBed.inject(SessionManagerService);
  phone = TestBed.inject(PhoneRegistration);
});

describe('the id of the phone', () => {
  it('is registered once for a signed-in customer, and again after a failure', async () => {
    await phone.storeUniqueDeviceID();
    expect(registerUUID).not.toHaveBeenCalled();

    manager.getSession().setPrincipal({ userId: 5, token: 77 });
    registerUUID.mockResolvedValueOnce(false).mockResolvedValue(true);
    for (let entry = 0; entry < 3; entry++) await phone.storeUniqueDeviceID();
    expect(registerUUID.mock.calls).toEqual(Array(2).fill(['phone-1']));
    expect(manager.get(AppConfig.session.DEVICE_UNIQUE_ID)).toBe('phone-1');
  });
});

describe('the push registration', () => {
  beforeEach(() => manager.getSession().setPrincipal({ userId: 5, token: 77, name: 'Ana' }));

  it('is saved with the whole record of the shop, of which the phone may know little', async () => {
    manager.setPushNotificationDeviceId('push-1');
    getUser.mockReturnValue(of({ name: 'Ana', phone: '88112233' }));
    modifyUser.mockResolvedValue({});
    await phone.updateUserFirebaseToken();
    expect(modifyUser).toHaveBeenCalledWith({
      ...{ name: 'Ana', phone: '88112233' },
      ...{ userId: 5, token: 77, deviceToken: 'push-1' },
    });
    expect(manager.getPrincipal()?.deviceToken).toBe('push-1');
    expect(addSimpleLog.mock.calls).toEqual([['[PUSH_NOTIFICATION] STORE TOKEN 5 ', '5']]);
  });

  it.each([
    ['the save fails', 'push-1', '"down"'],
    ['there is none', null, 'NO HAY TOKEN, NO HAY PERMISOS PARA ENVIAR PUSH NOTIFICATION'],
  ])('is logged as an error when %s', async (_case, id, message) => {
    if (id) manager.setPushNotificationDeviceId(id);
    getUser.mockReturnValue(of({}));
    modifyUser.mockRejectedValue('down');
    await phone.updateUserFirebaseToken();
    expect(addSimpleLog.mock.calls).toEqual([['[PUSH_NOTIFICATION] STORE TOKEN 5 - ERROR', message]]);
  });
});
