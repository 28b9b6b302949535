import { ChangeDetectionStrategy, Component, ElementRef, inject, input } from '@angular/core';
import { MaskitoDirective } from '@maskito/angular';
import { upperCase } from '@/components/form/field';
import { Icon } from '@/components/icon/icon';
import { Promotion } from '@/modules/checkout/providers/promotion';
import { takeFocus } from '@/platform/navigation/screen-focus';

/** The field for a coupon or a gift card's code, and the code itself once the shop has taken it. */
@Component({
  selector: 'app-promotion-code',
  imports: [Icon, MaskitoDirective],
  template: `
    @if (promotion.hasCouponAplied()) {
      <p><app-icon name="check" /> {{ promotion.giftCardCode() }}</p>
    } @else {
      <input
        #entry
        autocapitalize="characters"
        autocomplete="off"
        autocorrect="off"
        enterkeyhint="done"
        spellcheck="false"
        [disabled]="promotion.isLocked()"
        [maskito]="upperCase"
        [placeholder]="placeholder()"
        [attr.aria-label]="placeholder()"
        [value]="promotion.giftCardCode()"
        (input)="enter(entry.value)"
        (keydown.enter)="apply(button)"
      />
      <button
        #button
        class="button quiet"
        type="button"
        [disabled]="promotion.isLocked()"
        (click)="apply(button)"
      >
        Aplicar
      </button>
    }
  `,
  styleUrl: './promotion-code.scss',
  host: { '[attr.placeholder]': 'null' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PromotionCode {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly promotion = inject(Promotion);
  protected readonly upperCase = upperCase;

  readonly placeholder = input.required<string>();

  /** Removes invisible characters, which a pasted code may contain. */
  protected enter(code: string): void {
    this.promotion.giftCardCode.set(code.replace(/\p{Cf}/gu, ''));
  }

  protected async apply(button: HTMLElement): Promise<void> {
    // Closes the keyboard.
    takeFocus(button);
    await this.promotion.applyUserGiftCard();
    // The button has made way for the code.
    if (!button.isConnected) takeFocus(this.host.querySelector('p'));
  }
}
