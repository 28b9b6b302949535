import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Animation } from '@/components/animation/animation';
import { Header } from '@/components/header/header';
import { helpContacts } from '@/config/help-contacts';
import { useScreen } from '@/platform/navigation/use-screen';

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
    { label: 'Teléfono:', ...helpContacts.phone },
    { label: 'Whatsapp:', ...helpContacts.whatsApp },
    { label: 'Correo:', ...helpContacts.mail },
  ];

  constructor() {
    useScreen();
  }
}
