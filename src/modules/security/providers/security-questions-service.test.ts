import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { expect, it } from 'vitest';
import { setUpApp, signIn } from '@/testing/app';
import { SecurityQuestionsService } from './security-questions-service';

it.each([
  [[{ id_pregunta: '2', respuesta: 7 }, { id_pregunta: 3 }], { questionId: 2, answer: '7' }],
  [[{ id_pregunta: '', respuesta: '' }], null],
  [null, null],
])("reads %j as the customer's question", async (rows, question) => {
  const { shop } = setUpApp();
  signIn();
  shop.on('TraePreguntasSeguridadUsuario', rows);
  expect(await firstValueFrom(TestBed.inject(SecurityQuestionsService).getUserQuestion())).toEqual(question);
  expect(shop.requests[0]?.fields).toEqual({ id_usuario: '5', token: '77', id_pregunta: '', respuesta: '' });
});

it.each([[null], [[]], [{ estado: 0 }]])('takes %j as a change that was not made', async (reply) => {
  setUpApp().shop.on('AgregarPregSeguridad', reply);
  const adding = TestBed.inject(SecurityQuestionsService).addUserSecurityQuestion({
    questionId: 1,
    answer: 'a',
  });
  await expect(adding).rejects.toThrow();
});
