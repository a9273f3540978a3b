// Two packs that get better on each of three days in a row. From then on the third one is offered again.

import { dayOf } from '../clock.ts';
import { award, type Good } from '../goods.ts';
import { bonusOf, Perk, withBonus } from '../noble/index.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { refuse } from '../web.ts';

declare global {
  interface AccountSections {
    /** For each pack: the last day it was bought, and the number of days in a row. */
    dailyOffer: { packs: { day: number; row: number }[] };
  }
}

interface Pack {
  /** Yuan. */
  price: number;
  origin: number;
  days: { discount: number; beans: number; extra: Good }[];
}

const PACKS: readonly Pack[] = [
  {
    price: 6,
    origin: 12,
    days: [
      { discount: 5, beans: 12_000_000, extra: { id: 51, num: 5 } },
      { discount: 4, beans: 15_000_000, extra: { id: 53, num: 5 } },
      { discount: 3, beans: 20_000_000, extra: { id: 52, num: 5 } },
    ],
  },
  {
    price: 12,
    origin: 30,
    days: [
      { discount: 4, beans: 30_000_000, extra: { id: 51, num: 10 } },
      { discount: 3, beans: 40_000_000, extra: { id: 53, num: 10 } },
      { discount: 2, beans: 60_000_000, extra: { id: 52, num: 10 } },
    ],
  },
];
const FIRST_SALE = 4010;
const BEANS = 1;
const PROP = 3;
/** Item → its number in this call. */
const KINDS: Readonly<Record<number, number>> = { 51: 1, 53: 5, 52: 6 };

enum Day {
  Done,
  Now,
  Locked,
}

const saleOf = (pack: number, day: number): number => FIRST_SALE + pack * 10 + day;

const dayNow = (player: Player): number => dayOf(player.server.clock.now());

/** A day without a purchase starts the row over. */
function rowOf(player: Player, pack: number, today = dayNow(player)): { row: number; isBoughtToday: boolean } {
  const { day, row } = player.data('dailyOffer').packs[pack]!;
  if (day >= today) return { row, isBoughtToday: true };
  const last = PACKS[pack]!.days.length - 1;
  return { row: day === today - 1 ? Math.min(row, last) : 0, isBoughtToday: false };
}

function stateOf(player: Player, pack: number, day: number, today?: number): Day {
  const { row, isBoughtToday } = rowOf(player, pack, today);
  if (day < row) return Day.Done;
  return day === row && !isBoughtToday ? Day.Now : Day.Locked;
}

export const dailyOffer: Module = (server) => {
  server.keep('dailyOffer', () => ({ packs: PACKS.map(() => ({ day: 0, row: 0 })) }));

  PACKS.forEach(({ price, days }, pack) =>
    days.forEach(({ beans, extra }, day) =>
      server.catalogue.add(saleOf(pack, day), {
        name: `每日特惠第${day + 1}天礼包`,
        price,
        refusal: (player, today) =>
          stateOf(player, pack, day, today) === Day.Now ? undefined : refuse('今天不能购买这个礼包'),
        deliver(player, today = dayNow(player)) {
          const { row } = rowOf(player, pack, today);
          player.data('dailyOffer').packs[pack] = { day: today, row: row + 1 };
          award(player, [{ id: BEANS, num: withBonus(player, Perk.dailyOffer, beans) }, extra]);
        },
      }),
    ),
  );

  server.web.on({
    'preference dayInit': (player) => ({
      add: bonusOf(player, Perk.dailyOffer),
      data: PACKS.map(({ price, origin, days }, pack) => ({
        price,
        origin,
        isbuy: rowOf(player, pack).isBoughtToday ? 1 : 0,
        list: days.map(({ discount, beans, extra }, day) => ({
          id: saleOf(pack, day),
          price,
          applecfg: '',
          discount,
          status: stateOf(player, pack, day),
          reward: [
            { rtp: BEANS, num: beans },
            { rtp: PROP, tid: KINDS[extra.id]!, num: extra.num },
          ],
        })),
      })),
    }),
  });
};
