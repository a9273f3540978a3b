// Deeds: what players do that tasks, achievements and statistics count. `done` reports one, and modules listen to the `deed`
// event.

import type { Player } from '../player.ts';

/** Numbers as in the task tables. Deeds from 1000 on happen outside the farm. */
export enum Deed {
  Build = 1,
  People = 2,
  Plant = 3,
  Feed = 6,
  Produce = 7,
  LoginDays = 8,
  Order = 9,
  Level = 10,
  Login = 11,
  Decorate = 12,
  Land = 13,
  Market = 14,
  Friend = 15,
  Gift = 17,
  Earn = 19,
  Harvest = 21,
  Extend = 22,
  Donate = 23,
  Title = 24,
  Lucky = 25,
  Enter = 26,
  Income = 27,
  Recharge = 28,
  Spend = 29,
  Visit = 30,
  Make = 31,
  WinSkyAndFloor = 1000,
  WinClassic = 1002,
  Win = 1004,
  Play = 1010,
  Spring = 1015,
  CardTitle = 1016,
  GameClub = 10004,
  GameClubLike = 10005,
}

declare module '../happenings.ts' {
  interface Happenings {
    /** `thing`: the building, crop or product, if there is one. */
    deed: { deed: Deed; thing: number; count: number };
  }
}

/** The building, crop or product that a task asks for; undefined if any counts. */
export const thingOf = ({ conditionVals }: { conditionVals: readonly unknown[] }): number | undefined =>
  (conditionVals as readonly number[])[0];

export const done = (player: Player, deed: Deed, thing = 0, count = 1): void =>
  player.server.happened.tell('deed', player, { deed, thing, count });

/** Tells listeners that count existing buildings to look again, after one was stored or taken back. */
export const rearranged = (player: Player, building: number): void => done(player, Deed.Build, building, 0);
