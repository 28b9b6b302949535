export { default } from '../vitest-base.config.mjs';
