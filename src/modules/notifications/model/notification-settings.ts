import { credentials, SessionModel } from '@/modules/session/model/session-model';
import { StringUtils } from '@/util/string-utils';
import { asId, Field, mapper, readNumber, ReplyTable } from '@/util/wire';

/** A kind of notice that the customer can switch off. */
export interface NotificationType {
  typeId: number | null;
  description: string | null;
}

export interface NotificationSettings {
  /** These four are the shop's own; they go back as they came. */
  notificacionespn: string | null;
  notificacionespd: string | null;
  notificacionespp: string | null;
  notificacionespyp: string | null;
  /** Which types are on: "1$S,2$N,". */
  configuration: string | null;
}

export const NotificationTypeMapper = mapper<SessionModel, NotificationType>(credentials, {
  typeId: asId('id_tiponotificacion'),
  description: 'descripcion',
});

/**
 * Reads a setting that the shop may send as true or false. An ordinary text field would turn it into null, and saving
 * the settings would lose it.
 */
const asSent = (name: string): Field<string> => ({
  name,
  read: (value) => StringUtils.toText(value) || null,
});

const fields: ReplyTable<NotificationSettings> = {
  notificacionespn: asSent('notificacionespn'),
  notificacionespd: asSent('notificacionespd'),
  notificacionespp: asSent('notificacionespp'),
  notificacionespyp: asSent('notificacionespyp'),
  configuration: 'configuracion',
};

export const NotificationSettingsMapper = mapper<SessionModel & NotificationSettings, NotificationSettings>(
  { ...credentials, ...fields },
  fields,
);

/** Whatever the settings text does not switch on is off. */
export function isSwitchedOn(configuration: string | null, { typeId }: NotificationType): boolean {
  return (configuration ?? '')
    .split(',')
    .map((entry) => entry.split('$'))
    .some((parts) => parts.length === 2 && readNumber(parts[0]) === typeId && parts[1] === 'S');
}

export function configurationOf(types: readonly (NotificationType & { checked: boolean })[]): string {
  return types.map(({ typeId, checked }) => `${typeId}$${checked ? 'S' : 'N'},`).join('');
}
