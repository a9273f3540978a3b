// Installs the push handlers. Those of the card table are in `client/room/main/parse`.

import { apc } from '#client/framework/apc.ts';
import './pushes/accountPushes.ts';
import { listen } from './pushes/handlers.ts';
import './pushes/pursePushes.ts';

declare global {
  interface ApcMembers {
    socketR: typeof socketR;
  }
}

export const socketR = {
  /** Call once, after all script bundles have loaded. The handlers stay installed. */
  createPcc: listen,
};

apc.defineVar('socketR', socketR);
