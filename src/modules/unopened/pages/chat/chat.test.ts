/*
 * Follows one visit to the chat: a sample message appears with its age, a reply to this customer
 * is added, and a message to somebody else is not. A second visit then starts from the sample
 * again. The faked clock drives the delayed steps.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { AppConfig } from '@/config/config';
import { AGENT, ChatService, newMessage } from '@/modules/unopened/providers/chat-service';
import { openScreen, settle, setUpApp, signIn } from '@/testing/app';
import { Events } from '@/util/events';
import { Chat } from './chat';

afterEach(() => vi.useRealTimers());

it("shows the agent's replies to this customer, until the screen is left", async () => {
  vi.useFakeTimers();
  const { shop } = setUpApp();
  const chat = TestBed.inject(ChatService);
  // Three hours are 3 × 3,600,000 ms. The age is cut to whole hours, so a few moments more do not
  // change the text.
  const sample = { ...newMessage(chat.getUserInfo(), AGENT, 'Hola'), time: Date.now() - 3 * 3_600_000 };
  shop.on('assets/chat/mock/msg-list.json', { array: [sample] });
  signIn({ name: 'Ana' });
  const screen = await openScreen(Chat);
  // Takes the call that the screen makes 400 ms after a change of the list.
  Object.assign(screen.element.querySelector('ion-content') ?? {}, { scrollToBottom: vi.fn() });
  expect(screen.texts('small')).toEqual(['Ana\u00a0hace 3 horas']);

  const toOther = newMessage(AGENT, { ...AGENT, id: '7' }, 'Ajeno');
  TestBed.inject(Events).publish(AppConfig.event.CHAT_RECEIVED, { message: toOther, time: 0 });
  void chat.sendMsg({ ...sample, message: '<i>Eco</i>' });
  await vi.advanceTimersByTimeAsync(2800);
  await settle();
  expect(screen.texts('.response p')).toEqual(['<i>Eco</i>']);

  // On entering again the loaded samples replace the whole list, so the echo is gone.
  await screen.leave();
  await screen.enter();
  expect(screen.texts('article p')).toEqual(['Hola']);
});
