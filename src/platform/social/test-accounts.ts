/** The accounts of social sign-in in a browser. The shop knows the first. */
export const testAccounts = [
  { id: '1001', givenName: 'Mariana', familyName: 'Solís', email: 'cliente@quobi.test' },
  { id: '1002', givenName: 'Luis Diego', familyName: 'Mora', email: 'Luis.Mora@correo.test' },
  { id: '1003', givenName: 'Valeria', familyName: 'Quesada', email: 'valeria.quesada@correo.test' },
];
