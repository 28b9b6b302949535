import { describe, expect, it } from 'vitest';
import { clean } from './clean';

describe('clean', () => {
  it('leaves out every secret of a record, at any depth', () => {
    const order = {
      orderId: 7,
      token: 'gateway-1',
      session: 'gateway-2',
      card: {
        cardId: 3,
        cardNumber: '4111111111111111',
        tempCardNumber: '4111 1111 1111 1111',
        cardNumberMask: 'XXXX-XXXX-XXXX-1111',
        ccvCode: '123',
        expirationDate: { month: 12, year: 2030 },
        expirationMonth: '12',
        expirationYear: '2030',
        cardToken: 'saved',
        ed: 'blob',
      },
      credix: { cardNum: '4111111111111111', expDate: '12-2030', cvv: '123' },
      pack: [{ ld: 'ab', lk: 'cd', cardData: 'blob', card: 'blob' }],
      query: {
        codigocvv: '123',
        numerotarjeta: '1111',
        tokenTarjeta: 't',
        usuario_rs: 'r',
        codCanje: 'c',
        id_usuario: 5,
      },
      integration: { username: 'u', usr_contrasena: 'p', secretid: 's', access_token: 'a' },
      headers: { 'liszt-token': 'l', Authorization: 'Bearer abc.def' },
    };

    expect(clean(order)).toEqual({
      orderId: 7,
      card: { cardId: 3, cardNumberMask: 'XXXX-XXXX-XXXX-1111' },
      credix: {},
      pack: [{}],
      query: { id_usuario: 5 },
      integration: {},
      headers: { Authorization: 'Bearer ***' },
    });
  });

  it.each([
    [
      "Http failure response for https://shop.test/API/Auth?nombre=D'Angelo&token=5: 500 Error",
      'Http failure response for https://shop.test/API/Auth: 500 Error',
    ],
    ['AutenticaUsuario?correo=a%40b.c&password=0123abcd failed', 'AutenticaUsuario failed'],
    ['https://shop.test/health?now', 'https://shop.test/health'],
    ['{"token":5,"orden":7}', '{"orden":7}'],
    [
      String.raw`BODY: "[{\"token\":\"abc\",\"orden\":7}]"`,
      String.raw`BODY: "[{\"token\":***,\"orden\":7}]"`,
    ],
    ['sent cardNumber: 4111 1111 1111 1111, order 7', 'sent cardNumber: ***, order 7'],
    [String.raw`Bad request {"card":"eyJjYXJkIjp7ImN+\/A=="}`, 'Bad request {"card":"***"}'],
    ['[{"id_pregunta":1,"respuesta":"Canela"', '[{"id_pregunta":1,"respuesta":***'],
    ["codCanje = '4F 0A' AND monto = 5", 'codCanje = *** AND monto = 5'],
    ['id_usuario=5&token=77&articulo=A1', 'id_usuario=5&token=***&articulo=A1'],
    [
      'CHECKOUT gpTokenPaymentV2 : {"transactionId":"T1"}',
      'CHECKOUT gpTokenPaymentV2 : {"transactionId":"T1"}',
    ],
    [`Unexpected token ']', ..."en":900123},]" is not valid JSON`, "Unexpected token ']', no valid JSON"],
    ['¿Seguro? total = 5', '¿Seguro? total = 5'],
    ['La tarjeta 4417650000051111 no existe', 'La tarjeta *** no existe'],
    ['Card 4111-1111-1111-1111 12/30 refused', 'Card ***-***-***-*** 12/30 refused'],
    ['Orden 812 378282246310005 1228', 'Orden 812 *** 1228'],
    ['{"detalle":"4111111111111111 no existe","pan":4111111111111111}', '{"detalle":"*** no existe"}'],
    // These pass a card number's check, but are a time and an amount.
    [
      '{"fecha":1790000000005,"monto":4.111111111111111}',
      '{"fecha":1790000000005,"monto":4.111111111111111}',
    ],
    ['a las 1790000000005, 4.4111111111111111', 'a las 1790000000005, 4.4111111111111111'],
    ['XXXX-XXXX-XXXX-1111, orden 4111111111111112', 'XXXX-XXXX-XXXX-1111, orden 4111111111111112'],
  ])('cleans the text %s', (text, cleaned) => {
    expect(clean(text)).toBe(cleaned);
  });

  it('leaves nothing secret of a response that was cut, wherever that was', () => {
    const response = JSON.stringify({
      orden: 7,
      token: 's3cret',
      card: { expirationDate: { month: 's3cret', year: 's3cret' }, cardToken: 's3cret "s3cret" s3cret' },
      jwt: ['s3cret', 's3cret'],
    });
    for (const text of [response, JSON.stringify(response)])
      for (let end = 1; end <= text.length; end++) expect(clean(text.slice(0, end))).not.toContain('s3');
    expect(clean(response.slice(0, -1))).toContain('"orden":7');
  });

  it('keeps what an error says, and gives nothing for what cannot be written', () => {
    expect(clean(new Error('no answer from https://shop.test/API?token=5'))).toEqual({
      name: 'Error',
      message: 'no answer from https://shop.test/API',
    });

    const circle: Record<string, unknown> = {};
    circle['self'] = circle;
    expect(clean(circle)).toBeUndefined();
  });
});
