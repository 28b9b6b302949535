/** The local shop's. A build for the real one takes `settings.real.ts` in place of this file: see `angular.json`. */
export { settings } from './settings.local';
