// Functions shared by many screens, collected as `apc.modFun` for hosts. Inside the client, import them from their own
// files.

import { forceUpdateMoney, forceUpdateMoneyByType } from '#client/core/data/purse.ts';
import { apc } from '#client/framework/apc.ts';
import * as clicks from '#client/framework/audio/clicks.ts';
import type * as login from '../../boot/backToLogin.ts';
import * as amounts from './functions/amounts.ts';
import * as flowers from './functions/flowers.ts';
import * as leaving from './functions/leaving.ts';
import * as loading from './functions/loading.ts';
import * as reports from './functions/reports.ts';
import * as rewards from './functions/rewards.ts';
import * as rooms from './functions/rooms.ts';
import * as screens from './functions/screens.ts';
import { type ModFunction, shared } from './functions/shared.ts';

declare global {
  interface ApcMembers {
    modFun: SharedFunctions;
  }
}

const money = { forceUpdateMoney, forceUpdateMoneyByType };

type SharedFunctions = ModFunction &
  typeof money &
  typeof amounts &
  typeof clicks &
  typeof flowers &
  typeof leaving &
  typeof loading &
  typeof login &
  typeof reports &
  typeof rewards &
  typeof rooms &
  typeof screens;

const all = [money, amounts, clicks, flowers, leaving, loading, reports, rewards, rooms, screens];
apc.defineVar('modFun', Object.assign(shared, ...all) as SharedFunctions);
