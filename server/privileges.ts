// Privileges: more storage, more income and faster work, from member cards, the farm's pass and titles.

import { quickened as shorten, type Work } from '#client/forServer/farm.ts';
import { rowsOf } from './configs.ts';
import type { Player } from './player.ts';

/** The kinds of privileges, by their numbers in the config table. */
export enum Privilege {
  Room = 1,
  Income = 2,
  Gifts = 15,
  Donations = 16,
  /** In 1/10000. */
  RoomRate = 17,
  PassPoints = 18,
  /** More beans at the sign-in, in 1/10000. */
  SignIn = 34,
}
/** Where a privilege comes from. */
export enum Granter {
  Card = 1,
  Pass = 2,
  Title = 4,
}

const ROWS = new Map(rowsOf('cfg_manorPrivilege').map((row) => [row.privilegeId, row]));
const WHOLE = 10_000;

/** The player's privileges of a kind, added up: an amount, or a rate in 1/10000. */
export function privilegeOf(player: Player, kind: Privilege | Work, granter?: Granter): number {
  const held = player.server.privileges.flatMap((granted) => granted(player));
  return held
    .map((id) => ROWS.get(id))
    .filter((row) => row?.privilegeType === Number(kind) && (granter === undefined || row.privilegeSource === granter))
    .reduce((sum, row) => sum + row!.effectValue, 0);
}

/** A duration after the player's privileges. `more`: further speed-up, in 1/10000. */
export const quickened = (player: Player, work: Work, time: number, more = 0): number =>
  shorten(time, privilegeOf(player, work) + more);

export const rateOf = (amount: number, rate: number): number => Math.floor((amount * rate) / WHOLE);
