import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { SessionService } from '@/modules/session/providers/session-service';
import { Clipboard } from '@/platform/clipboard';
import { ErrorLog } from '@/platform/errors/error-log';
import { openScreen, setUpApp, signIn } from '@/testing/app';
import { LogPage } from './log';

it("shows and copies plain lines, but not an earlier customer's, which stay stored", async () => {
  const copy = vi.fn(async () => true);
  const { dialogs } = setUpApp({ provide: Clipboard, useValue: { copy } });
  const log = TestBed.inject(ErrorLog);
  signIn();
  await log.append('earlier');
  await TestBed.inject(SessionService).reset();
  await Promise.all([log.append('a<br>b'), log.append('c')]);

  const screen = await openScreen(LogPage);
  expect(screen.texts('ion-content p')).toEqual(['a<br>b', 'c']);
  await screen.press('Copiar');
  expect(copy).toHaveBeenCalledWith(' a<br>b \n\n c \n\n');
  expect(dialogs.toasts).toEqual(['Datos copiados']);
  expect(await log.read()).toHaveLength(3);
});
