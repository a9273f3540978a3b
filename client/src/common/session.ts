// Ends the session from anywhere in the code. `boot/backToLogin.ts` listens to these events and returns to the login screen.

import { events } from '#client/framework/event/event-hub.ts';

declare global {
  interface HubEvents {
    SESSION_ENDED: [callback?: () => void];
    /** Result of the web API's heartbeat in a native app. */
    SESSION_CHECKED: [status: number];
  }
}

/** Leaves the game and shows the login screen. `callback` runs before the player can log in again. */
export const endSession = (callback?: () => void): void => events.emit('SESSION_ENDED', callback);
