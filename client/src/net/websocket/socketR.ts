// The game server's pushes reach the program here. Those of a table go to `client/room/main/parse`.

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
  /** Once, when all script bundles are there. The handlers stay for the rest of the run. */
  createPcc: listen,
};

apc.defineVar('socketR', socketR);
