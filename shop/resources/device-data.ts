import { Page, type Resources, get } from '../resource';

/** The card gateway's library, which fingerprints the paying device: here it only makes up an id. */
const COLLECTOR = `
window.deviceDataCollector = {
  async init() {
    let callbacks = {};
    return {
      setupCallback: (given) => { callbacks = given; },
      collectData() {
        const sessionId = crypto.getRandomValues(new Uint32Array(4)).reduce((id, part) => id + part.toString(16).padStart(8, '0'), '');
        callbacks['collect-begin']?.({ sessionId });
        setTimeout(() => callbacks['collect-end']?.({ sessionId }), 300);
      },
    };
  },
};
`;

export const deviceData: Resources = {
  '/gateway/device-data.js': get([], () => new Page('text/javascript', COLLECTOR)),
};
