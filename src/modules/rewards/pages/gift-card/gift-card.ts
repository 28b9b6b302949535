/*
 * Composes a gift card and passes it, with a redemption code, to the preview or straight to the
 * checkout. The offer of designs and amounts loads as one resource, and signals derived from it
 * feed the choices, while the form holds the texts. Showing the screen retries an empty offer and
 * schedules the check of the phone. `confirm` then runs the checks in order, builds the card from
 * signals and form, and gets its code from `GiftCardPayment`, whose state the later pages share.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { IonContent } from '@ionic/angular/ion-content';
import { forkJoin, map } from 'rxjs';
import { Choice } from '@/components/form/choice';
import { Field } from '@/components/form/field';
import { check, FormChecks } from '@/components/form/form-checks';
import { Picker } from '@/components/form/picker';
import { Submit } from '@/components/form/submit';
import { Header } from '@/components/header/header';
import { ListState } from '@/components/list-state/list-state';
import { Picture } from '@/components/picture/picture';
import { QuickAccess } from '@/components/quick-access/quick-access';
import { Slide } from '@/components/slider/slide';
import { Slider } from '@/components/slider/slider';
import { AppConfig } from '@/config/config';
import { RequiredUpdate } from '@/modules/core/providers/required-update';
import { ViewUtils } from '@/modules/core/providers/view-utils';
import { ComposedGiftCard, firstDeliveryDay, isSameGiftCard } from '@/modules/rewards/model/gift-card';
import { GiftCardPayment } from '@/modules/rewards/providers/gift-card-payment';
import { GiftCardService } from '@/modules/rewards/providers/gift-card-service';
import { DeviceLock } from '@/modules/security/providers/device-lock';
import { useMoney } from '@/modules/session/providers/use-money';
import { Dialogs } from '@/platform/dialogs';
import { Navigation } from '@/platform/navigation/navigation';
import { useScreen } from '@/platform/navigation/use-screen';
import { readAmount } from '@/util/amount';
import { DateUtils } from '@/util/date-utils';
import { PressGuard } from '@/util/press-guard';
import { StringUtils } from '@/util/string-utils';
import { textOf } from '@/util/texts';

const { app } = AppConfig;

/**
 * Marks "another amount" in `selectedAmount`. Being negative, it cannot equal an amount on offer,
 * as those are filtered to be above zero.
 */
const OTHER_AMOUNT = -1;
const LEAST_AMOUNT = 5000;
const DEVICE_CHECK_MS = 3000;
const usualMessage: string = app.giftCatdDefaultMessage;

/** Where a gift card is composed: its design, amount, recipient, message and day. */
@Component({
  selector: 'page-gift-card',
  imports: [
    Choice,
    Field,
    Header,
    IonContent,
    ListState,
    Picker,
    Picture,
    QuickAccess,
    ReactiveFormsModule,
    Slide,
    Slider,
    Submit,
  ],
  templateUrl: './gift-card.html',
  styleUrl: './gift-card.scss',
  host: { class: 'ion-page' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GiftCardPage {
  private readonly deviceLock = inject(DeviceLock);
  private readonly dialogs = inject(Dialogs);
  private readonly giftCards = inject(GiftCardService);
  private readonly navigation = inject(Navigation);
  private readonly payment = inject(GiftCardPayment);
  private readonly update = inject(RequiredUpdate);
  protected readonly viewUtils = inject(ViewUtils);

  private readonly screen = useScreen();
  private readonly checks = new FormChecks();
  private readonly presses = new PressGuard();
  private readonly emailField = viewChild<Field>('emailField');

  /**
   * `forkJoin` emits once both requests have completed, so a failure of either leaves the page
   * without designs and without amounts. Designs without a type id are dropped because that id
   * becomes the purchase's `giftCardId`, and amounts that are null, zero or negative are dropped
   * too.
   */
  protected readonly offer = rxResource({
    stream: () =>
      forkJoin([this.giftCards.getGiftCards(), this.giftCards.getGiftCardTypes()]).pipe(
        map(([designs, amounts]) => ({
          designs: designs.filter(({ giftCardTypeId }) => giftCardTypeId !== null),
          amounts: amounts.filter(({ amount }) => !!amount && amount > 0),
        })),
      ),
  });
  /**
   * `value()` throws while the resource is in error, hence the test with `hasValue()` first.
   */
  protected readonly gifCards = computed(() => (this.offer.hasValue() ? this.offer.value().designs : []));
  protected readonly giftCardTypes = computed(() =>
    this.offer.hasValue() ? this.offer.value().amounts : [],
  );
  /**
   * Starts at the first design and returns to it whenever the list changes, so a choice from an
   * earlier list does not linger.
   */
  protected readonly selectedGifCard = linkedSignal(() => this.gifCards().at(0));

  protected readonly money = useMoney();
  protected readonly otherAmount = OTHER_AMOUNT;
  protected readonly selectedAmount = signal(0);
  protected readonly customAmount = signal(0);
  protected readonly deliveryDate = signal(firstDeliveryDay());
  protected readonly deliveryDay = computed(() => DateUtils.dayLabel(this.deliveryDate()));
  protected readonly form = inject(NonNullableFormBuilder).group({
    email: '',
    name: '',
    cardDescription: usualMessage,
  });

  constructor() {
    // The option outlives this page. Clearing it makes the checkout look up the usual option again
    // instead of keeping the one used for an earlier card.
    this.payment.option.set(null);
    effect((onCleanup) => {
      if (!this.screen.isShown()) return;
      // Untracked, so that the effect depends on the screen being shown and not on the offer.
      // Otherwise an empty answer would run the effect again and reload without end. During the
      // first load the list is empty as well, but Angular ignores a reload then.
      untracked(() => this.gifCards().length === 0 && this.offer.reload());
      const timer = setTimeout(() => void this.deviceLock.ask(), DEVICE_CHECK_MS);
      // Leaving the screen before the delay is over cancels the check, and coming back starts a
      // new delay.
      onCleanup(() => clearTimeout(timer));
    });
  }

  protected askForAmount(): Promise<void> {
    // Set before the prompt opens, so dismissing the prompt leaves "another amount" selected with
    // its previous value. That is 0 at first, which `compose` refuses.
    this.selectedAmount.set(OTHER_AMOUNT);
    return this.presses.run(async () => {
      const prompt = await this.dialogs.alert({
        header: textOf('messages.giftCardTitle'),
        // This is a text field with the keyboard for numbers. A field of the type "number" would read "5.000" by the
        // phone's language settings, or return nothing.
        inputs: [{ name: 'amount', placeholder: 'Digite monto', attributes: { inputmode: 'numeric' } }],
        accept: 'Ok',
        decline: 'Cancel',
      });
      const { role, data } = await prompt.onWillDismiss<{ values?: { amount?: string } }>();
      if (role !== 'yes') return;
      const amount = readAmount(data?.values?.amount ?? '');
      const isEnough = this.checks.pass(check.that(amount >= LEAST_AMOUNT, 'messages.giftCardMinValue'));
      // The minimum is tested before rounding: 4999.6 is too little and becomes 0, while 5000.4
      // becomes 5000. Storing 0 also discards an earlier valid amount, so the card cannot be
      // bought at a figure the customer has just tried to replace.
      this.customAmount.set(isEnough ? Math.round(amount) : 0);
    });
  }

  protected async chooseDay(): Promise<void> {
    // The last day is one year after the first, computed on a copy because `setFullYear` changes
    // the date it is called on. From 29 February 2028 it lands on 1 March 2029.
    const first = firstDeliveryDay();
    const chosen = await this.navigation.openModal('DayPickerPage', {
      heading: 'FECHA',
      day: this.deliveryDate(),
      first,
      last: new Date(new Date(first).setFullYear(first.getFullYear() + 1)),
    });
    // Undefined means that no day was chosen, and the previous one stays.
    if (chosen !== undefined) this.deliveryDate.set(new Date(chosen));
  }

  protected confirm(next: 'GiftCardConfirmPage' | 'GiftCardCheckoutPage'): Promise<void> {
    return this.presses.run(async () => {
      // The update check comes first, so an outdated app gets no messages about the form. The form
      // is read after that wait and has to pass before the phone is checked.
      const composed = (await this.update.isUpToDate()) && this.compose();
      if (!composed) return;
      if (!(await this.deviceLock.letsBuy())) return this.viewUtils.tell('messages.lockedDeviceMessage');
      const selectedGifCard = await this.withCode(composed);
      // The steps above wait for answers and dialogs, and the customer may have left meanwhile.
      // The card pushed is the one `withCode` returned, which may be an earlier one.
      if (selectedGifCard && this.screen.isShown()) await this.navigation.push(next, { selectedGifCard });
    });
  }

  /** Undefined once the customer has been told what is wrong. */
  private compose(): Omit<ComposedGiftCard, 'cardPublicCode'> | undefined {
    const { email, name, cardDescription } = this.form.controls;
    const amount = this.selectedAmount() === OTHER_AMOUNT ? this.customAmount() : this.selectedAmount();
    // Kept in a constant so that it can be recognised below by identity. It is evaluated first but
    // reported last: with no amount and a wrong address, the customer hears about the amount.
    const wrongEmail = check.that(StringUtils.isOneEmail(email.value), 'messages.enterGiftCardEmail', email);
    const problem =
      check.that(amount >= 1, 'messages.gifCardAmountEnterValidValues') ??
      check.filled([email, name], 'messages.gifCardEnterValidValues') ??
      wrongEmail;
    // The field gets the focus only if the address is the problem being reported. When nothing is
    // wrong both sides are empty, and the first test keeps that from counting as a match.
    if (problem && problem === wrongEmail) this.emailField()?.focus();
    if (!this.checks.pass(problem)) return undefined;

    const design = this.selectedGifCard();
    // The design is spread first so that the entries replace its own amount, description and
    // `giftCardId`, while its image stays for the preview. `deliveryDate` is a number and a blank
    // message is null, which lets `isSameGiftCard` compare the fields with ===.
    return {
      ...design,
      giftCardId: design?.giftCardTypeId,
      amount,
      email: email.value,
      name: name.value,
      description: cardDescription.value.trim() ? cardDescription.value : null,
      deliveryDate: DateUtils.costaRicaMidnight(this.deliveryDate()),
    };
  }

  /**
   * Adds the redemption code. If an earlier card is paid but not saved at the shop yet, returns the earlier card instead
   * and tells the customer.
   */
  private async withCode(
    composed: Omit<ComposedGiftCard, 'cardPublicCode'>,
  ): Promise<ComposedGiftCard | undefined> {
    // A rejection becomes undefined, so the customer gets a message and `confirm` opens no page.
    const card = await this.payment.withCode(composed).catch(() => undefined);
    if (!card) this.viewUtils.tell('messages.serviceError');
    else if (!isSameGiftCard(card, composed)) {
      // Awaited, so the customer reads which card comes next, with its amount and recipient,
      // before the page changes.
      await this.viewUtils.showAlert(
        textOf('messages.giftCardAlreadyPaid', { amount: this.money(card.amount), email: card.email }),
      );
    }
    return card;
  }
}
