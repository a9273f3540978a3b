import { XObject } from '#client/framework/x-object.ts';

/** What the shared functions remember. Lives as long as the program, and with it what they load for themselves. */
export class ModFunction extends XObject {
  /** Scenes that the host has heard of. */
  reportCache: number[] = [];
  /** The club's data go out when the player comes back. */
  updateClubDataOnShowDirty = false;
}

export const shared = new ModFunction();
