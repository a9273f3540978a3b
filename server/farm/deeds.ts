// What players do that tasks count. Whoever sees a deed tells it here; who counts listens.

import type { Player } from '../player.ts';

/** As the tables of tasks number them. From 1000 on they happen outside of the farm. */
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
    /** `thing`: the building, the crop or the product, where the deed has one. */
    deed: { deed: Deed; thing: number; count: number };
  }
}

export const done = (player: Player, deed: Deed, thing = 0, count = 1): void =>
  player.server.happened.tell('deed', player, { deed, thing, count });

/** Something is gone or back: whoever goes by what stands looks again. */
export const rearranged = (player: Player, building: number): void => done(player, Deed.Build, building, 0);
