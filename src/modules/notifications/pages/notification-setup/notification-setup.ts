/*
 * Lets the customer switch kinds of notices on and off and saves the choice at the shop. On each
 * visit the types and the stored settings are read together, and each type gets a form control of
 * its own. Taps change only these controls; saving turns them back into the settings text, sends
 * it with the shop's other settings and then leaves the screen.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { FormControl } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { map, switchMap } from 'rxjs';
import { Toggle } from '@/components/form/toggle';
import { Header } from '@/components/header/header';
import { ListState } from '@/components/list-state/list-state';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { configurationOf, isSwitchedOn } from '@/modules/notifications/model/notification-settings';
import { NotificationSettingsService } from '@/modules/notifications/providers/notification-settings-service';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { PressGuard } from '@/util/press-guard';

/**
 * nonNullable makes reset return to the starting value instead of null, which ionViewWillEnter
 * relies on to get false.
 */
const toggle = (isOn: boolean) => new FormControl(isOn, { nonNullable: true });

/** The customer chooses which kinds of notices the shop sends. */
@Component({
  selector: 'page-notification-setup',
  imports: [Header, IonContent, ListState, Toggle],
  templateUrl: './notification-setup.html',
  styles: '.skeleton { height: 264px; border-radius: var(--radius-m); }',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NotificationSetupPage {
  private readonly navigation = inject(Navigation);
  private readonly service = inject(NotificationSettingsService);
  private readonly viewUtils = inject(ViewUtils);
  private readonly screen = useScreen();
  private readonly presses = new PressGuard();

  protected readonly disabledAllFlag = toggle(false);
  /**
   * The settings are requested once the types have arrived, and a value exists only when both
   * reads have succeeded. Each read creates new controls, so switches that were not saved are gone
   * at the next visit.
   */
  protected readonly stored = rxResource({
    // Before the first visit the count is 0, which becomes undefined and keeps the resource from
    // loading. Each later change of the count starts a new read.
    params: () => this.screen.visits() || undefined,
    stream: () =>
      this.service.getNotificationsType().pipe(
        switchMap((types) =>
          this.service.getNotificationsConfig().pipe(
            map((settings) => ({
              settings,
              types: types.map((type) => ({
                ...type,
                control: toggle(isSwitchedOn(settings.configuration, type)),
              })),
            })),
          ),
        ),
      ),
  });

  /** Each visit reads the types' switches again. "Desactivar todas" is not stored at the shop, so it is reset here. */
  ionViewWillEnter(): void {
    this.disabledAllFlag.reset();
  }

  /** While all are switched off, the first tap on a type only lifts that. */
  protected optionChanged(control: FormControl<boolean>): void {
    if (!this.disabledAllFlag.value) return;
    // Takes back the tap itself, so the type stays off until it is tapped again.
    control.setValue(false);
    this.disabledAllFlag.setValue(false);
  }

  /**
   * Only switching this on touches the types. Switching it off does not restore what they were
   * before.
   */
  protected disableAll(isOn: boolean): void {
    if (isOn) this.stored.value()?.types.forEach(({ control }) => control.setValue(false));
  }

  protected performSettingsSave(): Promise<void> {
    return this.presses.run(async () => {
      // The settings are saved as a whole: without having read them, all would be wiped.
      if (!this.stored.hasValue()) {
        // Whether the read failed or is not finished, this press saves nothing; the customer has
        // to press again once the switches are there.
        this.stored.reload();
        return;
      }
      const { settings, types } = this.stored.value();
      // Reads the controls anew at each call, so two calls give different texts if a switch was
      // changed in between.
      const shown = () => configurationOf(types.map((type) => ({ ...type, checked: type.control.value })));
      let configuration: string;
      try {
        // Repeats until what was sent matches the switches. If "1$S,2$N," is sent and type 2 is
        // tapped before the answer, shown gives "1$S,2$S," and a second save follows. Once the
        // customer has left the screen, no further round starts.
        do {
          configuration = shown();
          // The spread carries the shop's own four settings along unchanged; only the
          // configuration is replaced.
          await this.service.saveNotificationsConfig({ ...settings, configuration });
          // The switches stay usable meanwhile.
        } while (this.screen.isShown() && configuration !== shown());
      } catch {
        this.viewUtils.tell('messages.dataNotSaved');
        return;
      }
      // If the customer has already left during the save, pop would close whichever screen is in
      // front now.
      if (this.screen.isShown()) await this.navigation.pop();
    });
  }
}
