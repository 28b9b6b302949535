import { ElementRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { TranslateService } from '@ngx-translate/core';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { HomeFavsDataSet } from '@/modules/home/providers/home-data-sets';
import { CartManagerService } from '@/modules/cart/providers/cart-manager-service';
import { LoginService } from '@/modules/security/providers/login-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { StatusBar } from '@/platform/status-bar';
import { HomeFlexPage } from './home-flex';

const logout = vi.fn();
const setRoot = vi.fn();
const showAlert = vi.fn();
const presentToast = vi.fn();

let home: HomeFlexPage;
let manager: SessionManagerService;

beforeEach(() => {
  vi.resetAllMocks();
  TestBed.configureTestingModule({
    providers: [
      { provide: ElementRef, useValue: new ElementRef(document.createElement('div')) },
      { provide: CartManagerService, useValue: {} },
      { provide: HomeFavsDataSet, useValue: {} },
      { provide: LoginService, useValue: { logout } },
      { provide: Navigation, useValue: { has: () => true, setRoot } },
      { provide: StatusBar, useValue: { setColor: () => undefined } },
      { provide: TranslateService, useValue: { instant: (key: string) => key } },
      { provide: ViewUtils, useValue: { showAlert, presentToast } },
    ],
  });
  manager = TestBed.inject(SessionManagerService);
  home = TestBed.runInInjectionContext(() => new HomeFlexPage());
});

describe('a customer whose session the shop has ended', () => {
  const principal = { userId: 5, token: 77, forceLogout: 'S' };

  it.each([
    [true, [['LoginPage']], []],
    [false, [], [['messages.closeSessionProblem']]],
  ])('is told, signed out (%s), and led on', async (closed, roots, toasts) => {
    manager.getSession().setPrincipal(principal);
    logout.mockResolvedValue(closed);
    home.ionViewDidEnter();
    await vi.waitFor(() => expect(logout).toHaveBeenCalled());
    await new Promise((resolve) => setTimeout(resolve));
    expect(showAlert).toHaveBeenCalledWith('messages.sessionExpired');
    expect(setRoot.mock.calls).toEqual(roots);
    expect(presentToast.mock.calls).toEqual(toasts);
  });
});
