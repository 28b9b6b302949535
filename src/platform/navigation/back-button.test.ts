import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { settle } from '@/testing/app';
import { BackButton } from './back-button';

let button: BackButton;
const pressed = vi.fn();

const press = async () => {
  document.dispatchEvent(new Event('backbutton'));
  await settle();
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

it('reaches the topmost alone, layer by layer', async () => {
  const endScreen = button.handle(() => pressed('screen'));
  open('dialog');
  const endDialog = button.handle(() => pressed('in dialog'));
  open('question');
  expect([await press(), await press()]).toEqual([['question'], ['in dialog']]);
  endDialog();
  expect([await press(), await press()]).toEqual([['dialog'], ['screen']]);
  endScreen();
  expect(await press()).toEqual(['stack']);
});

it('is swallowed by a dialog that may not be closed', async () => {
  button.handle(() => pressed('screen'));
  open('payment', false);
  expect(await press()).toEqual([]);
});

it('is ignored until the last press has been dealt with', async () => {
  let finish!: () => void;
  button.otherwise = () => {
    pressed('stack');
    return new Promise<void>((resolve) => (finish = resolve));
  };
  expect([await press(), await press()]).toEqual([['stack'], []]);
  finish();
  await settle();
  expect(await press()).toEqual(['stack']);
});
