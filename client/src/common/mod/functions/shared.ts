import { XObject } from '#client/framework/x-object.ts';

/** State of the shared functions, and the retainer for what they load. Never destroyed. */
export class ModFunction extends XObject {
  /** Scenes already reported to the host. */
  reportCache: number[] = [];
  /** Whether to send the club data when the player returns to the game. */
  updateClubDataOnShowDirty = false;
}

export const shared = new ModFunction();
