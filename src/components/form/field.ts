import {
  afterRenderEffect,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  input,
  numberAttribute,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { MaskitoOptions, MaskitoPlugin, maskitoTransform } from '@maskito/core';
import { Icon } from '@/components/icon/icon';
import { restoreFocus } from '@/platform/navigation/screen-focus';
import { phoneMask } from '@/util/phone-number';
import { controlState } from './control-state';

/** Lets the browser edit the text. Maskito would split an emoji that is erased, or that makes the text too long. */
const editedByBrowser: MaskitoPlugin = (element) => {
  // Labels every edit except undo and redo as composed text, which Maskito leaves to the browser.
  const keepFromMask = (event: InputEvent) => {
    if (!event.inputType.startsWith('history'))
      Object.defineProperty(event, 'inputType', { value: 'insertCompositionText' });
  };
  element.addEventListener('beforeinput', keepFromMask);
  return () => element.removeEventListener('beforeinput', keepFromMask);
};

export const upperCase: MaskitoOptions = {
  mask: /^[\s\S]*$/,
  plugins: [editedByBrowser],
  postprocessors: [({ value, selection }) => ({ value: value.toLocaleUpperCase(), selection })],
};

/**
 * Removed from e-mail addresses: the space that a phone's keyboard adds after completing an address, the invisible
 * characters of a copied address, and the half that Maskito leaves of an erased emoji.
 */
const BLANKS = /[\s\p{Cf}\p{Cs}]/gu;
const withoutBlanks: MaskitoOptions = {
  mask: /^[\s\S]*$/,
  preprocessors: [({ elementState, data }) => ({ elementState, data: data.replace(BLANKS, '') })],
  postprocessors: [({ value, selection }) => ({ value: value.replace(BLANKS, ''), selection })],
};

interface Kind {
  keyboard: string;
  /** The first letter becomes a capital. */
  capital?: boolean;
  /**
   * The keyboard corrects what is typed, as it does in a field of several lines. On Android, an `autocomplete` of "off"
   * would ask it not to.
   */
  corrected?: boolean;
  autocomplete?: string;
  mask?: MaskitoOptions;
}

const kinds = {
  text: { keyboard: 'text', capital: true },
  prose: { keyboard: 'text', capital: true, corrected: true, autocomplete: 'on' },
  answer: { keyboard: 'text' },
  email: { keyboard: 'email', autocomplete: 'email', mask: withoutBlanks },
  password: { keyboard: 'text' },
  phone: { keyboard: 'tel', autocomplete: 'tel-national', mask: phoneMask },
  digits: { keyboard: 'numeric', mask: { mask: /^\d*$/ } },
} satisfies Record<string, Kind>;

let count = 0;

/**
 * A text field with a floating label and a clear button. Enter submits its form.
 *
 * ```html
 * <form class="form" [formGroup]="form" (ngSubmit)="save()">
 *   <app-field label="Nombre" [control]="form.controls.name" maxlength="50" upperCase autocomplete="given-name" />
 *   <app-field label="Teléfono" kind="phone" [control]="form.controls.phone" />
 *   <app-field label="Contraseña" kind="password" reveal autocomplete="new-password" [control]="…" />
 *   <app-field label="Dirección" rows="3" [control]="form.controls.direction" />
 *   <app-submit [busy]="presses.isBusy()">Guardar</app-submit>
 * </form>
 * ```
 *
 * What is typed reaches the control as it is shown, with the dashes of its mask. A value that was set by code
 * is shown masked but stays as it is until the customer edits it. A further `icon-button` may stand between
 * the tags. `FormChecks` validates.
 *
 * The keyboard corrects only prose and what has several lines, so never a person's name or a secret answer.
 */
@Component({
  selector: 'app-field',
  imports: [Icon, MaskitoDirective, ReactiveFormsModule],
  templateUrl: './field.html',
  styleUrl: './field.scss',
  // The placeholder belongs to the inner field alone.
  host: { '[attr.placeholder]': 'null' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Field {
  readonly control = input.required<FormControl<string>>();
  readonly label = input.required<string>();
  /** Chooses the keyboard, and the usual `autocomplete` and mask. */
  readonly kind = input<keyof typeof kinds>('text');
  readonly mask = input<MaskitoOptions>();
  readonly autocomplete = input<string>();
  readonly maxlength = input(undefined, { transform: numberAttribute });
  /** Makes it a field of several lines, in which Enter starts a new line. */
  readonly rows = input(undefined, { transform: numberAttribute });
  readonly placeholder = input<string>();
  readonly hint = input<string>();
  /** Stands in the place of the hint, and outlines the field in red. */
  readonly error = input<string>();
  readonly upperCase = input(false, { transform: booleanAttribute });
  /** Only shows the text so: the value keeps its capitals. */
  readonly lowerCase = input(false, { transform: booleanAttribute });
  readonly readonly = input(false, { transform: booleanAttribute });
  /** Gives a password the button that shows it. */
  readonly reveal = input(false, { transform: booleanAttribute });
  /** False for a field whose Enter does something else: listen to `entered`. */
  readonly submits = input(true);

  readonly focused = output();
  readonly blurred = output();
  readonly entered = output();

  private readonly element = viewChild.required<ElementRef<HTMLInputElement | HTMLTextAreaElement>>('entry');

  protected readonly id = `field-${count++}`;
  protected readonly state = controlState(this.control);
  protected readonly isRevealed = signal(false);
  protected readonly isInvalid = computed(() => !!(this.error() || this.state().invalid));
  protected readonly note = computed(() => this.error() || this.hint());
  protected readonly usual = computed<Kind>(() => kinds[this.kind()]);

  protected readonly maskOptions = computed<MaskitoOptions | null>(
    () => this.mask() ?? this.usual().mask ?? (this.upperCase() ? upperCase : null),
  );

  constructor() {
    // A value that arrived together with another mask was still formatted by the former one.
    afterRenderEffect(() => {
      const options = this.maskOptions();
      const { value } = untracked(this.control);
      untracked(this.element).nativeElement.value = options ? maskitoTransform(value, options) : value;
    });
  }

  focus(): void {
    this.element().nativeElement.focus();
  }

  protected clear(): void {
    this.control().markAsDirty();
    this.control().setValue('');
    this.focus();
  }

  /** Whoever looks into another app meanwhile has not left the field. */
  protected leave(): void {
    if (document.activeElement !== this.element().nativeElement) this.blurred.emit();
  }

  /** A browser submits by itself only where the form holds a submit button, and many have theirs in the header. */
  protected enter(event: Event): void {
    event.preventDefault();
    this.entered.emit();
    if (!this.submits()) return;
    const field = this.element().nativeElement;
    // Closes the keyboard. If the field kept the focus, an iPhone would open the keyboard again after each message.
    field.blur();
    // Focuses the element around the field, so that a screen reader does not start again at the top of the page.
    restoreFocus();
    field.form?.requestSubmit();
  }
}
