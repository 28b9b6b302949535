import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Icon } from '@/components/icon/icon';
import { Picture } from '@/components/picture/picture';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { AppConfig } from '@/config/config';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { ProfileHeader } from '@/modules/profile/components/profile-header/profile-header';
import { LoginService } from '@/modules/security/providers/login-service';
import { SessionManagerService } from '@/modules/session/providers/session-manager-service';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';
import { textOf } from '@/util/texts';

interface Entry {
  text: string;
  open: (navigation: Navigation) => Promise<boolean>;
}

const groups: { title: string; entries: Entry[] }[] = [
  {
    title: 'GENERAL',
    entries: [
      { text: 'Editar mi perfil', open: (to) => to.push('EditProfilePage') },
      { text: 'Cambiar mi foto de perfil', open: (to) => to.push('EditAvatarPage') },
      { text: 'Medios de pago', open: (to) => to.push('PaymentOptionPage') },
      { text: 'Direcciones de envío', open: (to) => to.push('AddressBookPage') },
    ],
  },
  {
    title: 'SEGURIDAD',
    entries: [
      { text: 'Cambiar mi correo electrónico', open: (to) => to.push('EditEmailPage') },
      { text: 'Cambiar contraseña', open: (to) => to.push('EditPasswordPage') },
      {
        text: 'Pregunta de seguridad',
        open: (to) => to.push('ChangeSecurityQuestionInAppPage', { showBackButton: true }),
      },
    ],
  },
  {
    title: 'OTROS',
    entries: [
      { text: 'Pais/Región', open: (to) => to.push('EditRegionPage') },
      { text: 'Eliminar mi cuenta', open: (to) => to.push('CloseAccountPage') },
    ],
  },
];

/** Who is signed in, the way to each editor of the account, and the sign-out. */
@Component({
  selector: 'page-profile',
  imports: [Icon, IonContent, Picture, ProfileHeader, QuickAccess],
  templateUrl: './profile.html',
  styleUrl: './profile.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProfilePage {
  private readonly login = inject(LoginService);
  private readonly navigation = inject(Navigation);
  private readonly presses = new PressGuard();
  protected readonly sessionManager = inject(SessionManagerService);
  protected readonly viewUtils = inject(ViewUtils);

  protected readonly groups = groups;
  protected readonly defaultPicture = AppConfig.app.defaultProfileImage;

  constructor() {
    useScreen();
  }

  protected open({ open }: Entry): Promise<void> {
    return this.presses.run(() => open(this.navigation));
  }

  protected logout(): Promise<void> {
    return this.presses.run(async () => {
      if (!(await this.viewUtils.showConfirm(textOf('messages.closeSession')))) return;
      if (await this.login.logout()) await this.navigation.push('LoginFrontPage');
      else this.viewUtils.tell('messages.closeSessionProblem');
    });
  }
}
