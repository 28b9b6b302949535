import { expect, it } from 'vitest';
import { openScreen, setUpApp } from '@/testing/app';
import { InformationPage } from './information';

it.each([
  ['Garantía', ['Garantía']],
  ['', []],
])('shows the markup without styles or anything that runs, under the title "%s"', async (title, bars) => {
  setUpApp();
  const information = '<p style="color: red" onclick="steal()">Uno<br>Dos</p><script>steal()</script>';
  const screen = await openScreen(InformationPage, { information, title });
  expect(screen.element.querySelector('app-shop-html')?.innerHTML).toBe('<p>Uno<br>Dos</p>');
  expect(screen.texts('.title-bar')).toEqual(bars);
});
