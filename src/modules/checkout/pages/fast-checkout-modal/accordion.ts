import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  Injectable,
  Injector,
  input,
  signal,
} from '@angular/core';
import { Icon } from '@/components/icon/icon';

const STEPS = ['direccion', 'entrega', 'pago', 'confirmacion'] as const;

type Step = (typeof STEPS)[number];

/** Which of the checkout's four sections is open: one at most. */
@Injectable()
export class Accordion {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);

  readonly open = signal<Step | null>('confirmacion');

  gotostep(step: Step): void {
    this.open.set(step);
    afterNextRender(
      () => {
        // The button that has led here is hidden now, and a screen reader would begin at the start of the page.
        const isLast = step === 'confirmacion';
        this.host.querySelector<HTMLElement>(`#${step} h2 button`)?.focus({ preventScroll: !isLast });
        if (!isLast) this.irASeccion(step);
      },
      { injector: this.injector },
    );
  }

  irASeccion(step: Step): void {
    this.host.querySelector(`#${step}`)?.scrollIntoView?.({ behavior: 'smooth', block: 'start' });
  }
}

/** A numbered section. While it is closed its content is only hidden, and keeps what was entered. */
@Component({
  selector: 'accordion-step',
  imports: [Icon],
  template: `
    <h2>
      <button
        type="button"
        [attr.aria-expanded]="isOpen()"
        (click)="accordion.open.set(isOpen() ? null : id())"
      >
        <span class="number">{{ number() }}</span>&ngsp;
        <span class="name">{{ heading() }}</span>
        <app-icon [name]="isOpen() ? 'up' : 'down'" />
      </button>
    </h2>
    <div [hidden]="!isOpen()"><ng-content /></div>
  `,
  styleUrl: './accordion.scss',
  host: { '[id]': 'id()', '[class.open]': 'isOpen()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccordionStep {
  protected readonly accordion = inject(Accordion);

  readonly id = input.required<Step>();
  readonly heading = input.required<string>();

  protected readonly number = computed(() => STEPS.indexOf(this.id()) + 1);
  protected readonly isOpen = computed(() => this.accordion.open() === this.id());
}
