import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { BackButton } from './back-button';

let button: BackButton;
const pressed = vi.fn();

/** As Ionic does it: of all that want the press, the one with the highest rank gets it. */
const press = () => {
  const wanting: { priority: number; handler: () => unknown }[] = [];
  const register = (priority: number, handler: () => unknown) => wanting.push({ priority, handler });
  document.dispatchEvent(new CustomEvent('ionBackButton', { detail: { register } }));
  wanting.sort((a, b) => b.priority - a.priority)[0].handler();
  return pressed.mock.calls.splice(0).flat();
};

const open = (name: string, backdropDismiss = true) => {
  const dialog = Object.assign(document.createElement('ion-modal'), { backdropDismiss });
  dialog.dismiss = async () => {
    pressed(name);
    dialog.remove();
    return true;
  };
  document.body.append(dialog);
  return dialog;
};

beforeEach(() => {
  button = TestBed.inject(BackButton);
  button.otherwise = () => pressed('stack');
});

afterEach(() => document.querySelectorAll('ion-modal').forEach((dialog) => dialog.remove()));

it('reaches the topmost alone, layer by layer', () => {
  const endScreen = button.handle(() => pressed('screen'));
  open('dialog');
  const endDialog = button.handle(() => pressed('in dialog'));
  open('question');
  expect([press(), press()]).toEqual([['question'], ['in dialog']]);
  endDialog();
  expect([press(), press()]).toEqual([['dialog'], ['screen']]);
  endScreen();
  expect(press()).toEqual(['stack']);
});

it('is swallowed by a dialog that may not be closed', () => {
  button.handle(() => pressed('screen'));
  open('payment', false);
  expect(press()).toEqual([]);
});
