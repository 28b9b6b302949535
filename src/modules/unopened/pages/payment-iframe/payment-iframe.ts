import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { DomSanitizer } from '@angular/platform-browser';
import { Header } from '@/components/header/header';
import { htmlAddress, stay } from '@/modules/payments/providers/bank-pages';

/**
 * A bank's own document. It may run scripts and post forms, but can reach nothing of the app. Not in use: `BankPages`
 * shows the banks' pages.
 */
@Component({
  selector: 'page-payment-iframe',
  imports: [Header],
  template: `
    <app-header heading="payment-iframe" />
    @if (redirectData()) {
      <iframe title="FAC 3DS" [src]="address()"></iframe>
    }
  `,
  styles: ':host { justify-content: start } iframe { width: 100%; height: 500px; border: 0 }',
  host: { class: 'ion-page', '(window:beforeunload)': 'stay($event)' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PaymentIframePage {
  private readonly sanitizer = inject(DomSanitizer);

  protected readonly stay = stay;

  readonly redirectData = input.required<string>();

  protected readonly address = computed(() =>
    this.sanitizer.bypassSecurityTrustResourceUrl(htmlAddress(this.redirectData())),
  );
}
