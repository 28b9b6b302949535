import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { FormControl } from '@angular/forms';
import { identificationTypes } from '@/util/identification';
import { identificationMask } from '@/util/masks';
import { controlState } from './control-state';
import { Field } from './field';
import { Select } from './select';

/**
 * The type of an identification and its number, with the type's mask and hint. Choosing a type empties the
 * number; a type that the app does not know shows no number. `check.identification` validates the pair.
 *
 * ```html
 * <app-identification-field [type]="form.controls.identificationType" [number]="form.controls.identification" />
 * ```
 *
 * An `icon-button` between the tags stands at the end of the number.
 */
@Component({
  selector: 'app-identification-field',
  imports: [Field, Select],
  template: `
    <app-select [label]="typeLabel()" [control]="type()" [options]="options()" (chosen)="choose($event)" />
    @if (rules(); as rules) {
      <app-field
        maxlength="20"
        upperCase
        [label]="label()"
        [control]="number()"
        [kind]="rules.mask ? 'digits' : 'text'"
        [mask]="mask()"
        [hint]="rules.hint"
        [submits]="submits()"
        (blurred)="blurred.emit()"
        (entered)="entered.emit()"
      >
        <ng-content />
      </app-field>
    }
  `,
  styles: ':host { display: grid; gap: var(--space-m); }',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class IdentificationField {
  readonly type = input.required<FormControl<string>>();
  readonly number = input.required<FormControl<string>>();
  readonly typeLabel = input('TIPO DE ID.');
  readonly label = input('Identificación');
  /** For a form that offers fewer types, or has other masks or hints for their numbers. */
  readonly types = input(identificationTypes);
  /** False where Enter in the number does something else: listen to `entered`. */
  readonly submits = input(true);

  readonly typeChosen = output<string>();
  readonly blurred = output();
  readonly entered = output();

  private readonly typeState = controlState(this.type);

  protected readonly rules = computed(() => this.types().find(({ code }) => code === this.typeState().value));
  protected readonly mask = computed(() => {
    const mask = this.rules()?.mask;
    return mask ? identificationMask(mask) : undefined;
  });
  protected readonly options = computed(() =>
    this.types().map(({ code, label }) => ({ value: code, label })),
  );

  protected choose(type: string): void {
    this.number().setValue('');
    this.typeChosen.emit(type);
  }
}
