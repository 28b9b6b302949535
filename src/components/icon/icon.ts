import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** Line drawings on a field of 24 by 24. */
const icons = {
  albums: 'M7 4.5h10M5.5 7.5h13M4 10.5h16v9H4z',
  apps: 'M4 4h6v6H4zM14 4h6v6h-6zM4 14h6v6H4zM14 14h6v6h-6z',
  back: 'M20 12H4.5M11 5l-7 7 7 7',
  bell: 'M4.5 17h15l-1.5-2.5V10a6 6 0 0 0-12 0v4.5zM10 20a2.3 2.3 0 0 0 4 0',
  bookmark: 'M6.5 4h11v16.5L12 16.5l-5.5 4z',
  card: 'M3 6h18v12H3zM3 10h18M6.5 14.5h4',
  box: 'M5 11v9h14v-9zM5 11L2.5 7l7-1.5L12 11l2.5-5.5 7 1.5L19 11M10 14.5h4',
  cart: 'M2.5 4H5l2.4 11.3h10.7L20.5 7.5H5.8M9 18.4a1.2 1.2 0 1 0 0 2.4a1.2 1.2 0 1 0 0-2.4M16.5 18.4a1.2 1.2 0 1 0 0 2.4a1.2 1.2 0 1 0 0-2.4',
  cash: 'M2.5 6.5h19v11h-19zM14.5 12a2.5 2.5 0 1 1-5 0a2.5 2.5 0 1 1 5 0M6 12v.1M18 12v.1',
  categories: 'M4 4.5h16v6.5H4zM4 13h16v6.5H4zM10.5 7.8h3M10.5 16.3h3',
  check: 'M5 12.5l4.5 4.5L19 7.5',
  'check-circle': 'M20.5 12a8.5 8.5 0 1 1-17 0a8.5 8.5 0 1 1 17 0M8.3 12.3l2.6 2.6 4.8-5.4',
  close: 'M6 6l12 12M18 6L6 18',
  copy: 'M9 9h11v11H9zM5.5 15H4V4h11v1.5',
  down: 'M6 9.5l6 6 6-6',
  edit: 'M4 20l1-4.5L16.5 4 20 7.5 8.5 19zM14 6.5l3.5 3.5',
  eye: 'M2.5 12S6 5.5 12 5.5S21.5 12 21.5 12S18 18.5 12 18.5S2.5 12 2.5 12zM15 12a3 3 0 1 1-6 0a3 3 0 1 1 6 0',
  'eye-off':
    'M2.5 12S6 5.5 12 5.5S21.5 12 21.5 12S18 18.5 12 18.5S2.5 12 2.5 12zM15 12a3 3 0 1 1-6 0a3 3 0 1 1 6 0M4.5 4l15 16',
  filter: 'M4 7h16M7 12h10M10 17h4',
  forward: 'M9.5 6l6 6-6 6',
  heart: 'M12 20.2C8.4 17.4 3.6 14 3.6 9.4A4.4 4.4 0 0 1 12 7.2a4.4 4.4 0 0 1 8.4 2.2c0 4.6-4.8 8-8.4 10.8z',
  home: 'M3.5 11.5L12 4l8.5 7.5M6 9.5V20h12V9.5M10 20v-5.5h4V20',
  interests:
    'M3 5.5h13M3 10.5h6M3 15.5h5M16 20.5c-2.5-1.9-5.2-4-5.2-7a2.8 2.8 0 0 1 5.2-1.4a2.8 2.8 0 0 1 5.2 1.4c0 3-2.7 5.1-5.2 7z',
  list: 'M9 6.5h11M9 12h11M9 17.5h11M4.5 6.5v.1M4.5 12v.1M4.5 17.5v.1',
  lock: 'M5.5 10.5h13V20h-13zM8.5 10.5V7.5a3.5 3.5 0 0 1 7 0v3M12 14.5v2',
  mail: 'M3.5 6h17v12.5h-17zM4 6.5l8 6.5 8-6.5',
  menu: 'M4 7h16M4 12h16M4 17h16',
  minus: 'M5 12h14',
  plus: 'M12 5v14M5 12h14',
  search: 'M17 10.5a6.5 6.5 0 1 1-13 0a6.5 6.5 0 1 1 13 0M15.3 15.3l5.2 5.2',
  send: 'M4 4.5L21 12L4 19.5L6.5 12zM6.5 12H13',
  share:
    'M8.6 10.7l6.8-3.6M8.6 13.3l6.8 3.6M6.2 9.3a2.7 2.7 0 1 0 0 5.4a2.7 2.7 0 1 0 0-5.4M17.8 3.2a2.7 2.7 0 1 0 0 5.4a2.7 2.7 0 1 0 0-5.4M17.8 15.4a2.7 2.7 0 1 0 0 5.4a2.7 2.7 0 1 0 0-5.4',
  smile: 'M20.5 12a8.5 8.5 0 1 1-17 0a8.5 8.5 0 1 1 17 0M8.5 14a4 4 0 0 0 7 0M9.2 9.5v.5M14.8 9.5v.5',
  star: 'M12 3.5l2.6 5.3 5.9.9-4.2 4.1 1 5.8L12 16.9l-5.3 2.7 1-5.8-4.2-4.1 5.9-.9z',
  sync: 'M19.7 11A7.8 7.8 0 0 0 5.6 7.6M4.3 13a7.8 7.8 0 0 0 14.1 3.4M5.3 3.5v4.3h4.3M18.7 20.5v-4.3h-4.3',
  tag: 'M4 4.5h7.6l8.4 8.4-7.1 7.1L4 11.6zM8.2 8.6v.1',
  trash: 'M4.5 7h15M9.5 7V4.5h5V7M6.5 7l.9 13h9.2l.9-13M10.2 10.5v6M13.8 10.5v6',
  up: 'M6 14.5l6-6 6 6',
  wifi: 'M2.5 9.2a14 14 0 0 1 19 0M5.7 12.6a9.4 9.4 0 0 1 12.6 0M8.9 16a4.7 4.7 0 0 1 6.2 0M12 19.2v.1',
  warning: 'M12 4l9 16H3zM12 10v4.5M12 17.2v.1',
} as const;

export type IconName = keyof typeof icons;

@Component({
  selector: 'app-icon',
  template: '<svg viewBox="0 0 24 24" aria-hidden="true"><path [attr.d]="drawing()" /></svg>',
  styleUrl: './icon.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Icon {
  readonly name = input.required<IconName>();
  protected readonly drawing = computed(() => icons[this.name()]);
}
