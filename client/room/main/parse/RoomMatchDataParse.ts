// Handles pushes about tables: entering and leaving, results, reconnects, friend rooms and the blood game.

import { apc } from '#client/framework/apc.ts';
import * as blood from './blood.ts';
import * as ending from './ending.ts';
import * as entering from './entering.ts';
import * as friendRoom from './friendRoom.ts';
import * as recovery from './recovery.ts';

declare global {
  interface ApcMembers {
    RoomMatchDataParse: typeof RoomMatchDataParse;
  }
}

export const RoomMatchDataParse = { ...entering, ...ending, ...recovery, ...friendRoom, ...blood };

apc.defineVar('RoomMatchDataParse', RoomMatchDataParse);
