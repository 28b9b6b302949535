import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { Header } from '@/components/header/header';
import { Icon } from '@/components/icon/icon';
import { Skeleton } from '@/components/skeleton/skeleton';
import { TabPager } from '@/components/tab-pager/tab-pager';
import { PurchaseCountdown } from '@/modules/cart/providers/purchase-countdown';
import { HomeSection } from '@/modules/catalogue/model/home-section';
import { HaltedSession } from '@/modules/home/providers/halted-session';
import { PhoneRegistration } from '@/modules/home/providers/phone-registration';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';

/** No section of the shop stands behind these tabs. */
const section: HomeSection = {
  sectionId: 0,
  sectionName: '',
  order: 0,
  color: null,
  visible: 'S',
  type: '',
  template: null,
  templateType: null,
};

const tabs = (
  [
    { title: 'De todo un poco', screen: 'HomeSuggestedPage', navbarStyle: 'blue' },
    { title: 'Favoritos', screen: 'HomeFavsPage', navbarStyle: 'blue' },
    { title: 'Promociones', screen: 'HomeOffersPage', navbarStyle: 'red' },
    { title: 'Categorias', screen: 'HomeCategoriesPage', navbarStyle: 'blue' },
    { title: 'Temporadas', screen: 'HomeSeasonalPage', navbarStyle: 'warm-yellow' },
  ] as const
).map((tab) => ({ ...tab, params: { section } }));

/** The home with five fixed tabs, for a customer who signs in while the shop lists no sections. */
@Component({
  selector: 'page-home',
  imports: [Header, Icon, Skeleton, TabPager],
  templateUrl: './home.html',
  styleUrl: './home.scss',
  host: { class: 'ion-page', '[class]': 'tabs[index()]?.navbarStyle' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomePage {
  private readonly countdown = inject(PurchaseCountdown);
  private readonly haltedSession = inject(HaltedSession);
  private readonly phone = inject(PhoneRegistration);
  protected readonly navigation = inject(Navigation);

  protected readonly tabs = tabs;
  protected readonly index = signal(0);

  constructor() {
    useScreen();
  }

  ionViewWillEnter(): void {
    // Nobody can buy with a phone that the shop does not know.
    void this.phone.storeUniqueDeviceID();
    this.countdown.leaveCheckout();
  }

  ionViewDidEnter(): void {
    void this.haltedSession.check();
  }
}
