import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import { FormControl, NonNullableFormBuilder, ReactiveFormsModule } from '@angular/forms';
import { expect, it } from 'vitest';
import { openScreen, settle, setUpApp } from '@/testing/app';
import { textOf } from '@/util/texts';
import { Field } from './field';
import { check, FormChecks } from './form-checks';
import { IdentificationField } from './identification-field';
import { Submit } from './submit';

@Component({
  imports: [Field, IdentificationField, ReactiveFormsModule, Submit],
  template: `
    <form [formGroup]="form" (ngSubmit)="save()">
      <app-field label="Nombre" upperCase [control]="form.controls.name" />
      <app-identification-field [type]="form.controls.type" [number]="form.controls.number" />
      <app-submit [busy]="busy()">Guardar</app-submit>
    </form>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
class Example {
  private readonly checks = new FormChecks();
  readonly form = inject(NonNullableFormBuilder).group({ name: '', type: 'F', number: '' });
  readonly busy = signal(false);
  readonly saved: object[] = [];

  save(): void {
    const { name, type, number } = this.form.controls;
    if (this.checks.pass(check.filled([name]), check.identification(type, number)))
      this.saved.push(this.form.value);
  }
}

async function open() {
  const { dialogs } = setUpApp();
  const screen = await openScreen(Example);
  const enter = async () => {
    screen.field('Nombre').dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }));
    await settle();
  };
  return { dialogs, screen, enter, page: screen.fixture.componentInstance };
}

it('tells and marks the first problem, and submits what was typed as it is shown', async () => {
  const { dialogs, screen, enter, page } = await open();
  const marks = () => ['Nombre', 'Identificación'].map((label) => screen.field(label).ariaInvalid);

  await screen.fill({ Identificación: '1234' });
  await enter();
  expect(marks()).toEqual(['true', 'false']);
  await screen.fill({ Nombre: 'josé' });
  await enter();
  expect(marks()).toEqual(['false', 'true']);
  await screen.fill({ Identificación: '123456789' });
  screen.field('Nombre').focus();
  await enter();
  // With the focus, the field would open an iPhone's keyboard again after each message.
  expect(document.activeElement).not.toBe(screen.field('Nombre'));

  expect(dialogs.toasts).toEqual([
    'Por favor ingrese los datos solicitados',
    'La Cédula de Identidad debe estar compuesta por 9 dígitos',
  ]);
  expect(page.saved).toEqual([{ name: 'JOSÉ', type: 'F', number: '1-2345-6789' }]);
});

const CNA = textOf('messages.enterValidCNA');
const CJU = textOf('messages.enterValidCJU');
const RES = textOf('messages.enterValidRES');

it.each([
  ['an identity card number with dashes is accepted', 'F', '1-2345-6789', undefined],
  ['an identity card number with eight digits is refused', 'F', '1-2345-678', CNA],
  ['an identity card number with blanks is accepted', 'F', '1 2345 6789', undefined],
  [
    'an identity card number that is too long is accepted only as it was stored',
    'F',
    '155820123456',
    undefined,
    CNA,
  ],
  ['a company number with ten digits is accepted', 'J', '3-101-123456', undefined],
  ['a company number with nine digits is refused', 'J', '3-101-12345', CJU],
  ['a residence permit number with ten digits is refused', 'R', '1234567890', RES],
  ['a residence permit number with eleven digits is accepted', 'R', '12345678901', undefined],
  [
    'a residence permit number that is too long is accepted only as it was stored',
    'R',
    '1234567890123',
    undefined,
    RES,
  ],
  ['a residence permit number with letters is refused', 'R', '12345678901AB', RES],
  ['any passport number is accepted', 'P', 'x', undefined],
  ['any number of an unknown type is accepted', 'X', 'x', undefined],
])('%s', (_, type, text, stored, entered = stored) => {
  const number = new FormControl(text, { nonNullable: true });
  const problem = () => check.identification(new FormControl(type, { nonNullable: true }), number)?.message;
  expect(problem()).toBe(stored);
  number.markAsDirty();
  expect(problem()).toBe(entered);
});

it.each([
  ['J', '3101123456', '3-101-123456'],
  ['P', 'AB12', 'AB12'],
])(
  'shows a stored number of type %s in its own mask and leaves it as stored',
  async (type, number, shown) => {
    const { screen, page } = await open();
    page.form.patchValue({ type, number });
    await settle();
    expect(screen.field('Identificación').value).toBe(shown);
    expect(page.form.value.number).toBe(number);

    await screen.fill({ 'TIPO DE ID.': 'OTROS' });
    expect(page.form.value).toMatchObject({ type: 'O', number: '' });
  },
);

it('submits nothing while its button is busy, which keeps the focus', async () => {
  const { screen, page } = await open();
  await screen.fill({ Nombre: 'josé', Identificación: '123456789' });
  const button = screen.element.querySelector<HTMLElement>('[type=submit]');
  button?.focus();
  page.busy.set(true);
  await settle();
  button?.click();
  expect([page.saved, document.activeElement]).toEqual([[], button]);

  page.busy.set(false);
  await settle();
  button?.click();
  expect(page.saved).toHaveLength(1);
});
