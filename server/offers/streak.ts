// The lucky streak: a draw, or ten at once, for diamonds, from prizes with known odds.

import { GoodKind } from '#protocol/numbers.ts';
import { ofToday } from '../daily/ofToday.ts';
import { award, spend } from '../goods.ts';
import { hasHero, PACKS } from '../heroes.ts';
import { DIAMONDS } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';

declare global {
  interface AccountSections {
    streak: { day: number; draws: number };
  }
}

const PRICE: Readonly<Record<number, number>> = { 1: 20, 10: 180 };
const DRAWS_A_DAY = 100;
const enum Refused {
  Poor = 1,
  NoSuchDraw,
  NoneLeft,
}

/** In the order of the board. The weights are in percent. */
const POOL = [
  { id: 50, cnt: 100_000, weight: 24 },
  { id: 51, cnt: 2, weight: 20 },
  { id: 50, cnt: 1_000_000, weight: 10 },
  { id: 52, cnt: 2, weight: 10 },
  { id: 5, cnt: 10, weight: 10 },
  { id: 400500, cnt: 1, weight: 1 },
  { id: 50, cnt: 3_000_000, weight: 7 },
  { id: 104, cnt: 1, weight: 6 },
  { id: 400400, cnt: 1, weight: 2 },
  { id: 400200, cnt: 1, weight: 4 },
  { id: 50, cnt: 10_000_000, weight: 3 },
  { id: 5, cnt: 100, weight: 1.5 },
  { id: 400300, cnt: 1, weight: 1 },
  { id: 50, cnt: 100_000_000, weight: 0.5 },
].map((prize, index) => ({ pIndex: index + 1, type: GoodKind.Item, days: 0, ...prize }));

function pick(chance: number): (typeof POOL)[number] {
  let left = chance * 100;
  return POOL.find(({ weight }) => (left -= weight) < 0) ?? POOL[0]!;
}

/** A pack of expressions is permanent. If it is drawn again, the price of the draw is refunded. */
const AGAIN = { id: DIAMONDS, cnt: PRICE[1]! };

function drawFor(player: Player, count: number): (typeof POOL)[number][] {
  const owned = new Set(PACKS.filter((pack) => hasHero(player, pack)));
  return Array.from({ length: count }, () => {
    const prize = pick(player.server.random());
    if (owned.has(prize.id)) return { ...prize, ...AGAIN };
    if (PACKS.includes(prize.id)) owned.add(prize.id);
    return prize;
  });
}

export function streak(server: GameServer): void {
  server.keep('streak', () => ({ day: 0, draws: 0 }));
  server.on('dayActivity', {
    C2S_HYLL_ACTIVITY_INFO: () =>
      say('dayActivity', 'S2C_HYLL_ACTIVITY_INFO', { pirce: [PRICE[1]!, PRICE[10]!], rewadPool: POOL }),
    C2S_HYLL_OPEN_REWARD(player, { cnt }) {
      const own = ofToday(player, 'streak', { draws: 0 });
      const price = PRICE[cnt];
      const refuse = (errCode: Refused) => say('dayActivity', 'S2C_HYLL_OPEN_REWARD', { errCode });
      if (price === undefined) return refuse(Refused.NoSuchDraw);
      if (own.draws + cnt > DRAWS_A_DAY) return refuse(Refused.NoneLeft);
      if (!spend(player, [{ id: DIAMONDS, num: price }])) return refuse(Refused.Poor);
      own.draws += cnt;
      const won = drawFor(player, cnt);
      award(
        player,
        won.map(({ id, cnt: num }) => ({ id, num })),
      );
      const list = won.map(({ pIndex, id, type, cnt: count }) => ({ pIndex, rewards: [{ id, type, cnt: count }] }));
      return say('dayActivity', 'S2C_HYLL_OPEN_REWARD', { list });
    },
  });
}
