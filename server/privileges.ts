// What member cards, the farm's pass and its titles bring on top: more room, more income, quicker work.

import { quickened as shorten, type Work } from '#client/forServer/farm.ts';
import { rowsOf } from './configs.ts';
import type { Player } from './player.ts';

/** As the table of privileges numbers their kinds. */
export enum Privilege {
  Room = 1,
  Income = 2,
  Gifts = 15,
  Donations = 16,
  /** In ten thousandths. */
  RoomRate = 17,
  PassPoints = 18,
  /** More beans at the sign-in, in ten thousandths. */
  SignIn = 34,
}
/** Who grants them. */
export enum Granter {
  Card = 1,
  Pass = 2,
  Title = 4,
}

const ROWS = new Map(rowsOf('cfg_manorPrivilege').map((row) => [row.privilegeId, row]));
const WHOLE = 10_000;

/** All that the player has of a kind now, added up: a number, or a rate in ten thousandths. */
export function privilegeOf(player: Player, kind: Privilege | Work, granter?: Granter): number {
  const held = player.server.privileges.flatMap((granted) => granted(player));
  return held
    .map((id) => ROWS.get(id))
    .filter((row) => row?.privilegeType === Number(kind) && (granter === undefined || row.privilegeSource === granter))
    .reduce((sum, row) => sum + row!.effectValue, 0);
}

/** A time as it is with the player's privileges. `more`: what else changes it, in ten thousandths. */
export const quickened = (player: Player, work: Work, time: number, more = 0): number =>
  shorten(time, privilegeOf(player, work) + more);

export const rateOf = (amount: number, rate: number): number => Math.floor((amount * rate) / WHOLE);
