// The rules, texts and steps that many screens share, as `apc.modFun`.
import { apc } from '#client/framework/apc.ts';
import { XObject } from '#client/framework/x-object.ts';
import * as amounts from './functions/amounts.ts';
import * as flowers from './functions/flowers.ts';
import * as leaving from './functions/leaving.ts';
import * as loading from './functions/loading.ts';
import * as reports from './functions/reports.ts';
import * as rewards from './functions/rewards.ts';
import * as rooms from './functions/rooms.ts';
import * as screens from './functions/screens.ts';

declare global {
  interface ApcMembers {
    modFun: SharedFunctions;
  }
}

type SharedFunctions = ModFunction &
  typeof amounts &
  typeof flowers &
  typeof leaving &
  typeof loading &
  typeof reports &
  typeof rewards &
  typeof rooms &
  typeof screens;

/** Lives as long as the program, and with it what its functions load for themselves. */
export class ModFunction extends XObject {
  private static instance: SharedFunctions | null = null;
  static getINSTANCE(): SharedFunctions {
    const shared = [amounts, flowers, leaving, loading, reports, rewards, rooms, screens];
    return (this.instance ??= Object.assign(new ModFunction(), ...shared) as SharedFunctions);
  }

  /** Scenes that the host has heard of. */
  reportCache: number[] = [];
  /** The club's data go out when the player comes back. */
  updateClubDataOnShowDirty = false;
}

export default ModFunction.getINSTANCE();

export const modFun = ModFunction.getINSTANCE();

apc.defineVar('modFun', modFun);
