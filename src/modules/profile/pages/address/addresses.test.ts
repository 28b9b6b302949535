/*
 * Runs the address screens against a simulated shop and checks the requests they send, the
 * messages and the lists shown. `setUp` gives the common requests a default answer, which a test
 * replaces with its own `on`. Several answers are used up in order and the last one repeats, so
 * they must follow the order in which a screen asks. An `Error` makes a request fail, whether or
 * not the shop is meant to have stored the change.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { AddressBook } from '@/modules/profile/providers/address-book';
import { openScreen, settle, setUpApp, signIn, TestApp, TestScreen } from '@/testing/app';
import { at } from '@/testing/at';
import { lateResponse } from '@/testing/shop';
import { Events } from '@/util/events';
import { AddressBookPage } from './address-book/address-book';
import { AddressBookSelectionPage } from './address-book-selection/address-book-selection';
import { AddressFinderPage } from './address-finder/address-finder';
import { EditAddressPage } from './edit-address/edit-address';

const accepted = [{ estado: 0 }];
/**
 * Listed against the order of their names, so that the finder has something to sort; the brackets
 * in one name matter for the search by pattern.
 */
const wards = [
  ['02', 'BAJO (SUR)'],
  ['01', 'AMON'],
].map(([wardCode, wardName]) => ({
  provinceCode: '01',
  cantonCode: '01',
  districtCode: '01',
  districtKey: '01.01.01',
  wardCode,
  wardName,
}));
const home = {
  directionId: 1,
  province: '01',
  canton: '01',
  district: '01',
  ward: '01',
  direction: 'Casa',
  phone: '88112233',
  default: 'S',
};
const homeRow = { id_direccion: 1, direccion: 'Casa', predeterminada: 'S' };

function setUp() {
  const app = setUpApp();
  app.shop
    .on('assets/geozone/wards.json', wards)
    .on('ConsultaDireccionEnvio', [homeRow])
    .on('ModificarDireccion', accepted);
  signIn();
  return app;
}

/** Presses the picker of a level, from the province down; its finder answers with this zone. */
async function pick(
  { navigation }: TestApp,
  screen: TestScreen<EditAddressPage>,
  level: number,
  zoneCode: string,
  zoneName = '',
) {
  // No finder opens here: the mocked modal answers at once, whichever level asks.
  navigation.openModal.mockResolvedValue({ zoneCode, zoneName });
  at(screen.element.querySelectorAll<HTMLElement>('app-picker button'), level).click();
  await settle();
}

it("sends the ward's name once before the street, and restores the old default when the save fails", async () => {
  const app = setUp();
  const { shop, dialogs } = app;
  const unmarked = { ...homeRow, predeterminada: 'N' };
  shop
    .on('AgregarDireccion', new Error('failed'), accepted)
    .on('ConsultaDireccionEnvio', [homeRow], [unmarked], [homeRow]);
  const screen = await openScreen(EditAddressPage, { addressList: [home] });
  // The ward is tried twice too early, before the province and before the canton, which gives the
  // first two messages.
  for (const level of [3, 0, 3, 1, 2, 3]) await pick(app, screen, level, '01', 'AMON');
  await screen.fill({ Dirección: 'casa azul', Teléfono: '70001111' });
  screen.field('PREDETERMINADA').click();
  await screen.press('Guardar');
  // This choice makes the screen ask for the ward's name, so the next press is refused until that
  // field is filled.
  await pick(app, screen, 3, '00', '(Otro)');
  await screen.press('Guardar');
  await screen.fill({ 'Otro barrio': 'las rosas' });
  await screen.press('Guardar');

  expect(dialogs.toasts).toEqual([
    'Por favor escoja la provincia',
    'Por favor escoja el cantón',
    'No pudimos guardar la informacion',
    'Por favor digite el barrio',
  ]);
  // The old default loses its mark before the new address is added, gets it back when that fails,
  // and loses it again in the attempt that succeeds.
  expect(shop.sent('ModificarDireccion').map((fields) => fields['predeterminada'])).toEqual(['N', 'S', 'N']);
  // The first attempt left "AMON" in front of the street; the second replaces it with "LAS ROSAS"
  // instead of adding to it.
  expect(shop.sent('AgregarDireccion')).toMatchObject([
    { barrio: '01', direccion: 'AMON CASA AZUL' },
    {
      barrio: '00',
      direccion: 'LAS ROSAS CASA AZUL',
      telefono: '7000-1111',
      predeterminada: 'S',
      pais: 'CR',
    },
  ]);
});

it('marks the first zone that is missing, until it has been chosen', async () => {
  const app = setUp();
  const screen = await openScreen(EditAddressPage);
  const marked = () => screen.texts('app-picker [aria-invalid=true] .label');
  // A district needs a province first, so this press opens no finder and marks the first gap.
  await pick(app, screen, 2, '01');
  expect(marked()).toEqual(['Provincia']);
  await pick(app, screen, 0, '01', 'SAN JOSE');
  expect(marked()).toEqual([]);
  await screen.press('Guardar');
  expect(marked()).toEqual(['Cantón']);
});

it('changes an address that the shop has added although its response was lost, and adds no second one', async () => {
  const app = setUp();
  const { shop } = app;
  // A function, so that the rows are made when the shop is asked: they repeat what was sent, now
  // with an id.
  const stored = () => shop.sent('AgregarDireccion').map((sent) => ({ ...sent, id_direccion: 7 }));
  shop.on('AgregarDireccion', new Error('lost')).on('ConsultaDireccionEnvio', new Error('offline'), stored);
  const screen = await openScreen(EditAddressPage);
  for (const level of [0, 1, 2, 3]) await pick(app, screen, level, '01', 'AMON');
  await screen.fill({ Dirección: 'casa azul', Teléfono: '70001111' });
  await screen.press('Guardar');
  // This press cannot read the list, so it cannot tell whether the address exists, and it adds
  // nothing.
  await screen.press('Guardar');
  // The stored address still has the old phone. It is found because the screen looks for what it
  // sent first, not for what the form now holds.
  await screen.fill({ Teléfono: '70002222' });
  await screen.press('Guardar');
  expect(shop.sent('AgregarDireccion')).toHaveLength(1);
  expect(shop.sent('ModificarDireccion')).toMatchObject([{ id_direccion: '7', telefono: '7000-2222' }]);
});

// In turn, the name is put in front, is left where the direction already has it, and is not added
// for ward "00". For a new ward, "Amon" is cut from "Amon casa" and leaves " casa", while "Amonita
// 3" stays whole because a letter follows the name.
it.each([
  ['01', '01', 'Casa', 'AMON Casa'],
  ['01', '01', 'Barrio Amon, casa', 'Barrio Amon, casa'],
  ['01', '01', 'Amon casa', 'Amon casa'],
  ['01', '01', 'Amon', 'Amon'],
  ['00', '00', 'Casa', 'Casa'],
  ['01', '02', 'Amon casa', 'BAJO (SUR) casa'],
  ['01', '02', 'AMON, 50 metros', 'BAJO (SUR), 50 metros'],
  ['01', '02', 'Amonita 3', 'BAJO (SUR) Amonita 3'],
  ['00', '02', 'Casa', 'BAJO (SUR) Casa'],
])(
  'sends an address of ward %s that moves to ward %s with "%s" as "%s"',
  async (ward, to, direction, direccion) => {
    const app = setUp();
    const screen = await openScreen(EditAddressPage, { selectedAddress: { ...home, ward, direction } });
    if (to !== ward) await pick(app, screen, 3, to, 'BAJO (SUR)');
    await screen.press('Guardar');
    expect(app.shop.sent('ModificarDireccion')).toMatchObject([
      { id_direccion: '1', barrio: to, direccion, telefono: '88112233' },
    ]);
  },
);

// Each mark is an id with its flag. If the old default's "N" is lost, the new default is still
// saved and the "N" is sent again; a message appears when that second try is lost too.
it.each([
  ['no request', [accepted], ['1 N', '2 S'], []],
  ['one request', [new Error('lost'), accepted], ['1 N', '2 S', '1 N'], []],
  [
    'every other request',
    [new Error('lost'), accepted, new Error('lost')],
    ['1 N', '2 S', '1 N'],
    ['No pudimos guardar la informacion'],
  ],
])('leaves one default, or says so, when %s is lost', async (_, answers, marks, toasts) => {
  const { shop, dialogs } = setUp();
  // The default address was changed on the web site after the previous screen had loaded the list.
  shop
    .on('ConsultaDireccionEnvio', [{ ...homeRow, direccion: 'Casa nueva' }])
    .on('ModificarDireccion', ...answers);
  const screen = await openScreen(EditAddressPage, {
    addressList: [home],
    selectedAddress: { ...home, directionId: 2 },
  });
  await screen.press('Guardar');
  const sent = shop.sent('ModificarDireccion');
  expect(sent.map((fields) => `${fields['id_direccion']} ${fields['predeterminada']}`)).toEqual(marks);
  // Taking the mark off sends the address's text along, so it must be the shop's present one; the
  // list passed in still says "Casa".
  expect(sent[0]).toMatchObject({ direccion: 'Casa nueva' });
  expect(dialogs.toasts).toEqual(toasts);
});

it('leaves the mark with a new default that the shop has stored although its response was lost', async () => {
  const { shop } = setUp();
  const stored = [
    { ...homeRow, predeterminada: 'N' },
    { ...homeRow, id_direccion: 2 },
  ];
  shop
    .on('ConsultaDireccionEnvio', [homeRow], stored)
    .on('ModificarDireccion', accepted, new Error('lost'), accepted);
  const screen = await openScreen(EditAddressPage, { selectedAddress: { ...home, directionId: 2 } });
  await screen.press('Guardar');
  // A third request would give the mark back to the old address, and there would be two defaults.
  expect(shop.sent('ModificarDireccion')).toHaveLength(2);
});

it("unmarks the old default address although the shop's first response lists no addresses", async () => {
  const { shop } = setUp();
  // The empty first answer is not relied on: the shop is asked again, and that answer names the
  // address to unmark.
  shop.on('ConsultaDireccionEnvio', [], [{ id_direccion: 1, predeterminada: 'S' }]);
  const screen = await openScreen(EditAddressPage, { selectedAddress: { ...home, directionId: 2 } });
  await screen.press('Guardar');
  const marks = shop.sent('ModificarDireccion').map((sent) => [sent['id_direccion'], sent['predeterminada']]);
  expect(marks).toEqual([
    ['1', 'N'],
    ['2', 'S'],
  ]);
});

it('shows what was changed on the web site while the app was away', async () => {
  const { shop } = setUp();
  const screen = await openScreen(AddressBookPage);
  await expect.poll(async () => (await settle(), screen.texts('app-address'))).toEqual(['Casa']);
  shop.on('ConsultaDireccionEnvio', [{ ...homeRow, direccion: 'Casa nueva' }]);
  TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, 60_001);
  await expect.poll(async () => (await settle(), screen.texts('app-address'))).toEqual(['Casa nueva']);
});

it('keeps the choice of an address whose text was changed on the web site while the app was away', async () => {
  const { shop } = setUp();
  const chosen = vi.fn();
  const screen = await openScreen(AddressBookSelectionPage, { chosen });
  await expect.poll(async () => (await settle(), screen.texts('app-address'))).toEqual(['Casa']);
  screen.element.querySelector<HTMLElement>('app-entry-choice button')?.click();
  shop.on('ConsultaDireccionEnvio', [{ ...homeRow, direccion: 'Casa nueva' }]);
  TestBed.inject(Events).publish(AppConfig.event.APP_PLATFORM_RESUME, 60_001);
  await expect.poll(async () => (await settle(), screen.texts('app-address'))).toEqual(['Casa nueva']);
  await screen.press('Aceptar');
  // The choice is kept by id and taken from the new list, so the caller gets the new text, not the
  // object that was tapped.
  expect(chosen).toHaveBeenCalledWith(expect.objectContaining({ directionId: 1, direction: 'Casa nueva' }));
});

it('takes a removed address off the screen and the stored list when the list cannot be read again', async () => {
  const { shop, dialogs } = setUp();
  const rows = [
    { id_direccion: 1, direccion: 'Casa' },
    { id_direccion: 2, direccion: 'Oficina' },
  ];
  // The first reading fails to bring up the retry, the second fills the list, and later ones fail,
  // so what remains must come from the list already read.
  shop
    .on('ConsultaDireccionEnvio', new Error('failed'), rows, new Error('failed'))
    .on('EliminarDireccion', accepted);
  const screen = await openScreen(AddressBookPage);
  await expect.poll(async () => (await settle(), screen.texts('app-list-state'))).toHaveLength(1);
  await screen.press('Presiona para reintentar.');
  const other = screen.element.querySelectorAll('app-saved-entry')[1];
  dialogs.willPress('Aceptar');
  await screen.press('Eliminar');
  await expect.poll(async () => (await settle(), screen.texts('app-address'))).toEqual(['Oficina']);
  // If the element of the removed address were reused for the next one, the focus would stay on its "Eliminar".
  expect(screen.element.querySelector('app-saved-entry')).toBe(other);
  // The shop would still fail here, so this list comes from memory.
  expect(await firstValueFrom(TestBed.inject(AddressBook).list())).toMatchObject([{ directionId: 2 }]);
});

it('shows no old list, and offers a retry, when an address was added and the list cannot be read again', async () => {
  const { shop } = setUp();
  const rows = [{ id_direccion: 1, direccion: 'Casa' }];
  const late = lateResponse();
  // In order: the first visit, the reading after the save, the second visit and the retry.
  shop
    .on('ConsultaDireccionEnvio', rows, new Error('failed'), late.response, [
      ...rows,
      { id_direccion: 2, direccion: 'Oficina' },
    ])
    .on('AgregarDireccion', accepted);
  const screen = await openScreen(AddressBookPage);
  await expect.poll(async () => (await settle(), screen.texts('app-address'))).toEqual(['Casa']);
  await screen.leave();
  await TestBed.inject(AddressBook).save({ direction: 'Oficina' });
  await screen.enter();
  // The second visit's answer is still held back. The old list must not show, as it lacks the
  // added address.
  expect(screen.texts('app-address')).toEqual([]);
  late.give(new Error('failed'));
  await settle();
  await screen.press('Presiona para reintentar.');
  expect(screen.texts('app-address')).toEqual(['Casa', 'Oficina']);
});

it('does not call the list empty when it can no longer be read', async () => {
  const { shop } = setUp();
  shop.on('ConsultaDireccionEnvio', []);
  const screen = await openScreen(AddressBookPage);
  await expect.poll(async () => (await settle(), screen.texts('app-none-yet'))).toHaveLength(1);
  await screen.leave();
  shop.on('ConsultaDireccionEnvio', new Error('failed'), [homeRow]);
  await screen.enter();
  expect(screen.texts('app-none-yet')).toEqual([]);
  await screen.press('Presiona para reintentar.');
  expect(screen.texts('app-address')).toEqual(['Casa']);
});

// A blank counts as no search, so "(Otro)" is offered; the search "o" leaves it out. "^a" works as
// a pattern, while "(" is no valid one and is sought as text.
it.each([
  [' ', ['AMON', 'BAJO (SUR)', '(Otro)']],
  ['o', ['AMON', 'BAJO (SUR)']],
  ['^a', ['AMON']],
  ['(', ['BAJO (SUR)']],
  ['AMÓN', ['AMON']],
  ['amón ', ['AMON']],
])('finds for "%s" the wards %o', async (search, found) => {
  setUp();
  const screen = await openScreen(AddressFinderPage, {
    geoZoneType: 'ward',
    provinceFilterCode: '01',
    cantonFilterCode: '01',
    districtFilterCode: '01',
  });
  const entry = screen.element.querySelector('input') as HTMLInputElement;
  entry.value = search;
  // Setting `value` from a script fires no event, so the screen would not notice the text.
  entry.dispatchEvent(new Event('input'));
  await settle();
  expect(screen.texts('.list-row')).toEqual(found);
});
