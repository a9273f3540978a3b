// The end of the login, for whoever notices it. The start-up hears it, which knows everything that has to go.

import { events } from '#client/framework/event/event-hub.ts';

declare global {
  interface HubEvents {
    SESSION_ENDED: [callback?: () => void];
    /** What the web API says of a native app's login with each heartbeat. */
    SESSION_CHECKED: [status: number];
  }
}

/** Takes the game down and shows the login screen. `callback` runs before the player can log in again. */
export const endSession = (callback?: () => void): void => events.emit('SESSION_ENDED', callback);
