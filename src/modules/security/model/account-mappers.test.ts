import { describe, expect, it } from 'vitest';
import { User } from '@/modules/session/model/user';
import {
  PassChangeMapper,
  PasswordEmailMapper,
  PersonNameMapper,
  RegistrationMapper,
  UserMapper,
  UserModifyMapper,
  ValidateAccountMapper,
} from './account-mappers';
import { AuthMapper, CloseSessionMapper } from './session-mappers';

const user: User = {
  userId: 5,
  token: 77,
  email: 'ana@correo.test',
  password: '0cc175b9c0f1b6a831c399e269772661',
  firstSurname: 'Núñez & Co',
  birthDate: 0,
  pushNotifications: 'N',
  picture: 'photo',
};

describe('the account requests', () => {
  it.each<[string, string, string]>([
    [
      'Registro',
      RegistrationMapper.convertModelToRequest(user),
      'correo=ana%40correo.test&password=0cc175b9c0f1b6a831c399e269772661&nombre=' +
        '&primerapellido=N%C3%BA%C3%B1ez%20%26%20Co&segundoapellido=&genero=&fechanac=0&telefono=' +
        '&metodoacceso=&usuario_rs=&tipoimagen=&imagen=photo&pais=&modelo=&plataforma=&moneda=&huella=' +
        '&envianotificaciones=N&uuid=&tipo_identificacion=&identificacion=&token_aid=&token_dispositivo=',
    ],
    [
      'AutenticaUsuario',
      AuthMapper.convertModelToRequest(user),
      'metodoacceso=&correo=ana%40correo.test&password=0cc175b9c0f1b6a831c399e269772661' +
        '&usuario_rs=&pais=&modelo=&plataforma=&moneda=&uuid=',
    ],
    ['ExisteCorreo', ValidateAccountMapper.convertModelToRequest(user), 'correo=ana%40correo.test'],
    [
      'CambiarPassword',
      PassChangeMapper.convertModelToRequest(user),
      'correo=ana%40correo.test&password=0cc175b9c0f1b6a831c399e269772661',
    ],
    ['EnviaCorreoRC', PasswordEmailMapper.convertModelToRequest(user), 'token=77&id_usuario=5'],
    ['ConsultaMaestra', UserMapper.convertModelToRequest(user), 'id_usuario=5&token=77'],
    [
      'ConsultaNombreXID',
      PersonNameMapper.convertModelToRequest({ ...user, identification: '101110111' }),
      'id_usuario=5&token=77&identificacion=101110111',
    ],
    ['CerrarSesion', CloseSessionMapper.convertModelToRequest(user), 'id_usuario=5&token=77'],
  ])('%s sends exactly what the shop expects', (_resource, query, expected) => expect(query).toBe(expected));

  it('save the profile without picture, password and device', () => {
    expect(JSON.stringify(UserModifyMapper.convertModelToRequest(user))).toBe(
      '{"id_usuario":5,"token":77,"correo":"ana@correo.test","nombre":null,"primerapellido":"Núñez & Co",' +
        '"segundoapellido":null,"genero":null,"fechanac":0,"telefono":null,"tipoimagen":null,"pais":null,' +
        '"huella":null,"envianotificaciones":"N","metodopago":null,"idpaypal":null,"identificacion":null,' +
        '"tipo_identificacion":null,"token_aid":null,"token_dispositivo":null,"nombre_factura":null,' +
        '"tipo_id_factura":null,"cedula_factura":null,"correo_factura":null}',
    );
    expect(UserModifyMapper.convertImageModelToRequest(user)).toEqual({
      id_usuario: 5,
      token: 77,
      imagen: 'photo',
    });
  });
});

it('reads the Apple token under the name that each reply has for it', () => {
  const row = { id_usuario: 5, token: 77, token_AID: 'from sign-in', token_aid: 'from master data' };
  expect(AuthMapper.convertResponseToModel(row)).toMatchObject({ userId: 5, appleToken: 'from sign-in' });
  const master = UserMapper.convertResponseToModel(row);
  expect(master.appleToken).toBe('from master data');
  expect(master).not.toHaveProperty('userId');
  expect(master).not.toHaveProperty('token');
});

it('gives each field its declared type, whatever has arrived', () => {
  expect(AuthMapper.convertResponseToModel({ id_usuario: '5', token: '77', estado: 0 })).toMatchObject({
    userId: 5,
    token: 77,
    status: '0',
  });
  expect(
    UserMapper.convertResponseToModel({ telefono: 88887777, identificacion: 101110111, fechanac: 'ayer' }),
  ).toMatchObject({ phone: '88887777', identification: '101110111', birthDate: null });
  const saved = UserMapper.convertResponseToModel({ envianotificaciones: true, forzar_login: false });
  expect(saved.forceLogout).toBe('N');
  expect(UserModifyMapper.convertModelToRequest(saved)['envianotificaciones']).toBe('S');
});
