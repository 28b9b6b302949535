import type { Poster } from '../catalogue';
import { drawPoster } from './poster';

/** The words end before the middle, where the app puts its button. */
const still = (headline: string, icon: string, colour: string): Poster => ({
  headline,
  icons: [icon],
  colour,
  width: 480,
  height: 270,
});

const stills = [
  still('Tips', 'light-bulb', '#1f6f78'),
  still('Caja', 'package', '#6d4534'),
  still('Guía', 'rocket', '#002856'),
  still('Uso', 'magnifying-glass-tilted-left', '#6b4a9e'),
];

/** What a video shows before it plays; several videos share one. */
export const drawStill = (video: number): string => drawPoster(stills[video % stills.length] as Poster);
