import { inject, Injectable, Injector } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { AppConfig } from '@/config/config';
import { LoginService } from '@/modules/security/providers/login-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Analytics } from '@/platform/analytics/analytics';
import { FacebookAnalytics } from '@/platform/analytics/facebook-analytics';
import { Dialogs } from '@/platform/dialogs';
import { ScreenOrientation } from '@/platform/display/screen-orientation';
import { SplashScreen } from '@/platform/display/splash-screen';
import { TextZoom } from '@/platform/display/text-zoom';
import { forgetEarlyResponses } from '@/platform/http/early-requests';
import { Menu } from '@/platform/navigation/menu';
import { Navigation } from '@/platform/navigation/navigation';
import { Phone } from '@/platform/phone';
import { Events } from '@/util/events';
import { NetUtils } from '@/util/net-utils';
import { succeeds } from '@/util/succeeds';
import { CustomerRecord } from './customer-record';
import { LoadLists } from './home-lists';
import { HomeOpener } from './home-opener';
import { OutdatedHome } from './outdated-home';
import { PushSetup } from './push-setup';
import { Startup } from './startup';

const { event } = AppConfig;

/**
 * An older iPhone sees `VersionCheckPage`. This never happens in an installed app, since `tools/phone/ios.mjs` builds
 * it for later versions only.
 */
const OLDEST_IOS = 12.2;

/** Delays work that the customer does not see, such as the push registration, so that the first screen shows sooner. */
const SETTLED_MS = 1500;

declare module '@/util/events' {
  interface EventPayloads {
    /** For how many milliseconds the app was away. */
    [AppConfig.event.APP_PLATFORM_RESUME]: number;
  }
}

/** Starts the app up to its first screen, and again when the network returns or after a long time away. */
@Injectable({ providedIn: 'root' })
export class StartSequence {
  private readonly analytics = inject(Analytics);
  private readonly facebook = inject(FacebookAnalytics);
  private readonly customerRecord = inject(CustomerRecord);
  private readonly dialogs = inject(Dialogs);
  private readonly events = inject(Events);
  private readonly home = inject(HomeOpener);
  private readonly injector = inject(Injector);
  private readonly login = inject(LoginService);
  private readonly menu = inject(Menu);
  private readonly navigation = inject(Navigation);
  private readonly orientation = inject(ScreenOrientation);
  private readonly outdatedHome = inject(OutdatedHome);
  private readonly phone = inject(Phone);
  private readonly push = inject(PushSetup);
  private readonly sessionManager = inject(SessionManagerService);
  private readonly splash = inject(SplashScreen);
  private readonly startup = inject(Startup);
  private readonly textZoom = inject(TextZoom);

  private connecting?: Promise<void>;

  async run(): Promise<void> {
    await this.phone.ready();
    void this.splash.hide();

    this.analytics.start();
    this.facebook.log('fb_mobile_activate_app');
    void this.limitTextZoom();
    this.startup.onStart();
    this.listen();
    setTimeout(() => this.setUpPhone(), SETTLED_MS);

    if (NetUtils.isOffline()) {
      void this.dialogs.prepare();
      void this.navigation.setRoot('OfflinePage');
    } else if (this.phone.iosVersion < OLDEST_IOS) {
      void this.navigation.setRoot('VersionCheckPage');
      void this.connected();
    } else {
      this.home.open(this.connected());
    }
  }

  private setUpPhone(): void {
    void this.orientation.lockPortrait();
    void this.push.pushSetup();
    setTimeout(() => void this.push.permiso(), 2000);
  }

  private listen(): void {
    this.events.on(event.CONNECTION_ESTABLISHED).subscribe(() => this.startAnew());
    this.outdatedHome.replacements.subscribe((lists) => this.startAnew(lists));
    this.events
      .on(event.AUTH_SESSSION_STARTED)
      .subscribe(({ principal }) => void this.customerRecord.initUserData(principal));
    // Dates, because timers stand still while a phone sleeps.
    let left = Date.now();
    this.phone.pause.subscribe(() => {
      left = Date.now();
      this.events.publish(event.APP_PLATFORM_PAUSE);
    });
    this.phone.resume.subscribe(() => {
      this.events.publish(event.APP_PLATFORM_RESUME, Date.now() - left);
    });
  }

  private startAnew(lists?: LoadLists): void {
    forgetEarlyResponses();
    // A tap in the open menu would open a screen that the next `setRoot` removes again.
    void this.menu.close();
    // The start-up screen comes first: nobody counts as signed in while `connected()` restores the session, and an open
    // home would turn into a guest's.
    const customerKnown = this.navigation.setRoot('StartupPage').then(() => this.connected());
    this.home.open(customerKnown, lists);
  }

  /** Resolves once it is known who the customer is. A check that is still under way serves a new start as well. */
  private connected(): Promise<void> {
    return (this.connecting ??= this.connect().finally(() => (this.connecting = undefined)));
  }

  /** Restores the stored session and has the shop confirm it. */
  private async connect(): Promise<void> {
    const session = this.sessionManager.getSession();
    await session.restore();
    const valid = await firstValueFrom(this.login.checkIfTokenIsValid());
    if (!valid) void session.reset();
    void succeeds(this.goOn(valid));
    setTimeout(() => void this.dialogs.prepare(), 5000);
  }

  private async goOn(isCustomer: boolean): Promise<void> {
    const { AfterStart } = await import('./after-start');
    this.injector.get(AfterStart).begin(isCustomer);
  }

  /** Android enlarges texts beyond what the screens hold. */
  private async limitTextZoom(): Promise<void> {
    if (!this.phone.isIOS && (await this.textZoom.get()) > 100) void this.textZoom.set(90);
  }
}
