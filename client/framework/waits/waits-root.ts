import { Waits } from './waits.ts';

declare global {
  /** For the browser console. */
  var waits: Waits;
}

export const waits = new Waits();
globalThis.waits = waits;
