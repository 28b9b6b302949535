import { createHash } from 'node:crypto';

const PROFILE = [
  'correo',
  'nombre',
  'primerapellido',
  'segundoapellido',
  'genero',
  'fechanac',
  'telefono',
  'metodoacceso',
  'usuario_rs',
  'tipoimagen',
  'imagen',
  'pais',
  'moneda',
  'huella',
  'envianotificaciones',
  'metodopago',
  'idpaypal',
  'forzar_login',
  'identificacion',
  'tipo_identificacion',
  'token_aid',
  'token_dispositivo',
  'nombre_factura',
  'cedula_factura',
  'tipo_id_factura',
  'correo_factura',
] as const;

/** A customer's master data, under their wire names. */
export type Profile = Record<(typeof PROFILE)[number], string | number | null>;

export interface Account {
  id: number;
  /** The MD5 digest that the app sends; the shop never sees a password. */
  digest: string;
  /** The tokens of its open sessions. */
  sessions: Set<number>;
  /** Lets someone who knows only the e-mail ask for a new password, and nothing else. */
  recoveryToken: number;
  /** The security question with its answer, under their wire names. */
  questions: { id_pregunta: number; respuesta: string }[];
  profile: Profile;
  addresses: Address[];
  cards: Card[];
  /** Codes of the preferred categories. */
  interests: Set<string>;
  wishLists: WishList[];
  /** Codes of the products seen and of those put aside for later, the latest first. */
  viewed: string[];
  saved: string[];
  /** Texts searched for, the latest first. */
  terms: string[];
  /** Ids of the notices and offers that have been read. */
  read: Set<number>;
  /** Which kinds of notices they want, once they have chosen: "1$S,2$N,". */
  noticeSettings?: string;
  /** The id of the delivery option that they last chose. */
  usualDelivery?: number;
  /** Gets the checkout on one screen, and not step by step. */
  fastCheckout?: boolean;
}

/** Both under their wire names, as the app sends and reads them. */
export interface Address {
  id_direccion: number;
  pais: string;
  provincia: string;
  canton: string;
  distrito: string;
  barrio: string;
  direccion: string;
  codigopostal: string;
  telefono: string;
  predeterminada: string;
}

export interface Card {
  id_tarjeta: number;
  numerotarjeta: string;
  fechaexpira: string;
  nombretarjeta: string;
  codigocvv: string;
  emisortarjeta: string;
  tarjetapredeterminada: string;
  tokentarjeta: string;
}

export interface WishList {
  /** A text, of which only the shop knows the form. */
  id: string;
  name: string;
  description: string;
  /** Codes. */
  products: string[];
}

/** A new account with whatever of its master data is known; the rest has the shop's defaults. */
export function newAccount(id: number, digest: string, known: Partial<Record<string, unknown>>): Account {
  const defaults: Partial<Profile> = {
    genero: 'O',
    tipoimagen: 'base64',
    pais: 'CR',
    moneda: 'CRC',
    huella: 'N',
    envianotificaciones: 'N',
    forzar_login: 'N',
    tipo_identificacion: 'F',
  };
  const profile = Object.fromEntries(
    PROFILE.map((field) => [field, known[field] || (defaults[field] ?? null)]),
  ) as Profile;
  return {
    id,
    digest,
    sessions: new Set(),
    recoveryToken: 900_000_000 + id,
    questions: [],
    profile,
    addresses: [],
    cards: [],
    interests: new Set(),
    wishLists: [],
    viewed: [],
    saved: [],
    terms: [],
    read: new Set(),
  };
}

const md5 = (password: string): string => createHash('md5').update(password).digest('hex');

/** One customer with a past, one without, and one who came through a social network and has no password. */
export function seedAccounts(): Account[] {
  const customer = newAccount(1001, md5('Cliente1'), {
    correo: 'cliente@quobi.test',
    nombre: 'Mariana',
    primerapellido: 'Solís',
    segundoapellido: 'Quirós',
    genero: 'F',
    fechanac: Date.UTC(1991, 3, 17),
    telefono: '88112233',
    metodoacceso: 'email',
    identificacion: '112340567',
    nombre_factura: 'Mariana Solís Quirós',
    cedula_factura: '112340567',
    tipo_id_factura: 'F',
    correo_factura: 'cliente@quobi.test',
  });
  customer.questions = [{ id_pregunta: 1, respuesta: 'Canela' }];
  customer.addresses = [
    {
      id_direccion: 501,
      pais: 'CR',
      provincia: '01',
      canton: '01',
      distrito: '01',
      barrio: '01',
      direccion: 'Aranjuez, 200 metros norte del parque, casa verde con portón blanco',
      codigopostal: '10101',
      telefono: '88112233',
      predeterminada: 'S',
    },
    {
      id_direccion: 502,
      pais: 'CR',
      provincia: '04',
      canton: '01',
      distrito: '01',
      barrio: '01',
      direccion: 'Oficina, edificio de ladrillo frente a la farmacia, segundo piso',
      codigopostal: '40101',
      telefono: '22334455',
      predeterminada: 'N',
    },
  ];
  const entry = { numerotarjeta: '0000', fechaexpira: '00-0000', codigocvv: '000' };
  customer.cards = [
    {
      id_tarjeta: 601,
      numerotarjeta: '1111',
      fechaexpira: '08-2031',
      nombretarjeta: 'MARIANA SOLIS Q',
      codigocvv: '',
      emisortarjeta: 'Visa',
      tarjetapredeterminada: 'S',
      tokentarjeta: 'tok-601',
    },
    {
      id_tarjeta: 602,
      numerotarjeta: '4444',
      fechaexpira: '11-29',
      nombretarjeta: 'MARIANA SOLIS Q',
      codigocvv: '',
      emisortarjeta: 'Mastercard',
      tarjetapredeterminada: 'N',
      tokentarjeta: 'tok-602',
    },
    {
      ...entry,
      id_tarjeta: 603,
      nombretarjeta: 'Efectivo',
      emisortarjeta: 'cash',
      tarjetapredeterminada: 'N',
      tokentarjeta: '',
    },
  ];
  customer.interests = new Set(['10', '13', '20']);
  customer.wishLists = [
    {
      id: 'L701',
      name: 'Para la casa nueva',
      description: 'Lo que falta',
      products: ['1100001', '1200001', '1200020', '1100040', '1200005', '0100035'],
    },
    { id: 'L702', name: 'Cumpleaños de Mateo', description: '', products: ['2100001', '2100025'] },
  ];
  customer.saved = ['1200005', '2200003'];
  customer.terms = ['café', 'audífonos', 'regalo para mamá'];
  customer.viewed = ['0100001', '1300010', '1700005', '1400012', '2200030', '1100040'];

  const newcomer = newAccount(1002, md5('Nueva123'), {
    correo: 'nueva@quobi.test',
    nombre: 'Daniel',
    primerapellido: 'Mora',
    metodoacceso: 'email',
  });
  const social = newAccount(1003, '', {
    correo: 'social@quobi.test',
    nombre: 'Sofía',
    primerapellido: 'Brenes',
    metodoacceso: 'google',
  });
  const hurried = newAccount(1010, md5('Rapida12'), {
    correo: 'rapida@quobi.test',
    nombre: 'Valeria',
    primerapellido: 'Campos',
    segundoapellido: 'Rojas',
    telefono: '87654321',
    metodoacceso: 'email',
    identificacion: '207650432',
  });
  hurried.fastCheckout = true;
  hurried.questions = [{ id_pregunta: 1, respuesta: 'Canela' }];
  hurried.addresses = customer.addresses.map((address) => ({
    ...address,
    id_direccion: address.id_direccion + 10,
  }));
  hurried.cards = customer.cards.map((card) => ({
    ...card,
    id_tarjeta: card.id_tarjeta + 10,
    nombretarjeta: card.tokentarjeta ? 'VALERIA CAMPOS R' : card.nombretarjeta,
  }));
  return [customer, newcomer, hurried, social];
}
