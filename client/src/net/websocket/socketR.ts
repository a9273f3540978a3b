// The game server's pushes reach the program here: each one changes the models and is then told on the event hub.
import { apc } from '#client/framework/apc.ts';
import { accountPushes } from './pushes/accountPushes.ts';
import { register } from './pushes/handlers.ts';
import { handPushes } from './pushes/handPushes.ts';
import { pursePushes } from './pushes/pursePushes.ts';
import { tablePushes } from './pushes/tablePushes.ts';

declare global {
  interface ApcMembers {
    socketR: typeof socketR;
  }
}

export const socketR = {
  /** Once, when all script bundles are there. The handlers stay for the rest of the run. */
  createPcc(): void {
    for (const handlers of [tablePushes, handPushes, pursePushes, accountPushes]) register(handlers);
  },
};

apc.defineVar('socketR', socketR);
