import { booleanAttribute, ChangeDetectionStrategy, Component, input, output, signal } from '@angular/core';
import { Heard } from '@/components/heard/heard';
import { Icon } from '@/components/icon/icon';
import { Unavailable } from '@/components/unavailable/unavailable';
import { mayBuy } from '@/util/purchase-limit';

/** Minus, the quantity, plus. The screen keeps the quantity; the control asks for another one. */
@Component({
  selector: 'app-quantity',
  imports: [Heard, Icon, Unavailable],
  templateUrl: './quantity.html',
  styleUrl: './quantity.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Quantity {
  /** 0 stands for a field without a valid number. */
  readonly value = input.required<number>();
  /** What one customer may buy; below 0 or null any number. */
  readonly limit = input<number | null>(null);
  /** From this quantity on, the plus button is disabled. */
  readonly most = input(Infinity);
  readonly editable = input(false, { transform: booleanAttribute });

  readonly changed = output<number>();
  /** More was asked for than one customer may buy. */
  readonly refused = output();

  /** The number last typed into the field; undefined after a tap on plus or minus. */
  protected readonly typed = signal<number | undefined>(undefined);

  protected step(next: number): void {
    if (next > this.value() && !mayBuy(next, this.limit())) {
      this.refused.emit();
      return;
    }
    this.typed.set(undefined);
    this.changed.emit(next);
  }

  /** What is typed stays, beyond the limit too. */
  protected type(field: HTMLInputElement): void {
    field.value = field.value.replace(/\D/g, '');
    const typed = Number(field.value);
    this.typed.set(typed);
    this.changed.emit(typed);
    if (typed && !mayBuy(typed, this.limit())) this.refused.emit();
  }
}
