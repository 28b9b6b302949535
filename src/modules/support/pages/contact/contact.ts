import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Animation } from '@/components/animation/animation';
import { Header } from '@/components/header/header';
import { settings } from '@/config/settings';
import { useScreen } from '@/platform/navigation/use-screen';

const { customerServiceEmail, helpPhone, whatsAppBase, whatsAppPhone } = settings;

/** "+50622220000" reads "2222-0000". */
const local = (phone: string) => `${phone.slice(-8, -4)}-${phone.slice(-4)}`;

/** How and when the customer service is reached. */
@Component({
  selector: 'page-contact',
  imports: [Animation, Header, IonContent],
  templateUrl: './contact.html',
  styleUrl: './contact.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContactPage {
  protected readonly channels = [
    { label: 'Teléfono:', text: local(helpPhone), link: `tel:${helpPhone}` },
    {
      label: 'Whatsapp:',
      text: local(whatsAppPhone),
      link: `${whatsAppBase}/send?phone=${encodeURIComponent(whatsAppPhone)}`,
      target: '_blank',
    },
    { label: 'Correo:', text: customerServiceEmail.toLowerCase(), link: `mailto:${customerServiceEmail}` },
  ];

  constructor() {
    useScreen();
  }
}
