/*
 * Answers a web page that plays a product's video as a loop of drawn scenes, with no video file:
 * the scenes lie on top of each other and CSS animations show them in turn. `videoOf` finds the
 * scenes for the `v` of the address, and `playerPage` turns their number into the timing.
 */
import { escapeText } from '../pictures/svg';
import { videoOf } from '../pictures/video';
import { Page, type Resources, Refusal, get } from '../resource';

const SECONDS_PER_SCENE = 3;

/** Stands in for the public site that plays the products' videos. */
export const videos: Resources = {
  '/content/videos/watch': get(['v'], ({ query }) => {
    const video = videoOf(query.v);
    if (!video) throw new Refusal(404, `there is no video "${query.v}"`);
    // A `Page` goes out as it is, with its own type, where other answers are turned into JSON.
    return new Page('text/html', playerPage(video));
  }),
};

function playerPage({ product, title, scenes }: NonNullable<ReturnType<typeof videoOf>>): string {
  // The length of one round, shared by the scenes and the progress bar so that they stay in step:
  // 4 scenes take 12 seconds.
  const length = scenes.length * SECONDS_PER_SCENE;
  // Each scene starts its own round 3 seconds after the one before it: 0, 3, 6 and 9 seconds for 4
  // scenes.
  const frames = scenes.map(
    (scene, index) => `<div style="animation-delay: ${index * SECONDS_PER_SCENE}s">${scene}</div>`,
  );
  // With 4 scenes, a scene is opaque from 3% to 25% of the round and gone at 28%. As the next one
  // starts at 25%, one fades out while the other fades in.
  return `<!doctype html>
<html lang="es">
  <head>
    <meta charset="utf-8">
    <meta name="viewport" content="width=device-width">
    <link rel="icon" href="/assets/images/general/favicon.png">
    <title>${title}</title>
    <style>
      body { display: grid; align-content: center; min-height: 100vh; margin: 0; background: #0b0f14 }
      main { width: min(100%, 960px); margin: auto; font: 16px/1.4 system-ui, sans-serif; color: #fff }
      figure { position: relative; aspect-ratio: 16/9; margin: 0; overflow: hidden }
      figure div { position: absolute; inset: 0; opacity: 0; animation: scene ${length}s infinite }
      figure svg { width: 100%; height: 100% }
      svg > g { animation: float 1.5s ease-in-out infinite alternate }
      figure::after { position: absolute; bottom: 0; left: 0; height: 4px; background: #ed2f51; content: '' }
      figure::after { animation: progress ${length}s linear infinite }
      h1, p { margin: 16px 16px 0 }
      h1 { font-size: 20px }
      p { color: #b4bfca }
      @keyframes scene { 3%, ${100 / scenes.length}% { opacity: 1 } ${100 / scenes.length + 3}% { opacity: 0 } }
      @keyframes float { to { translate: 0 -10px } }
      @keyframes progress { from { width: 0 } to { width: 100% } }
    </style>
  </head>
  <body>
    <main>
      <figure>${frames.join('')}</figure>
      <h1>${title}</h1>
      <p>${escapeText(product.name)}</p>
    </main>
  </body>
</html>`;
}
