// The beans that a farm produces over time.

import { cardsOf } from '../calls/membership.ts';
import { MINUTE_MS, seconds } from '../clock.ts';
import { rowsOf } from '../configs.ts';
import { ofToday } from '../daily/ofToday.ts';
import { award, onWire, spend } from '../goods.ts';
import { BEANS, GOLD_BARS } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { Granter, Privilege, privilegeOf, rateOf } from '../privileges.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { levelOf } from './experience.ts';
import { LEVELS } from './tables.ts';

declare global {
  interface AccountSections {
    /**
     * `since`: last collection in milliseconds, 0 for never. `used`: speed-ups on `day`. `grown`: the amount up to the time
     * `counted`, in beans × ms per minute. After `counted` it grows by `rate` per minute, and by `cardRate` until `cardEnd`.
     */
    income: {
      since: number;
      used: number;
      day: number;
      grown: number;
      counted: number;
      rate: number;
      cardRate: number;
      cardEnd: number;
    };
  }
}

const HOUR_SECONDS = 3600;
/** Sources of the bonuses, by their numbers in messages. */
const CARD = 3;
const SOURCES = [
  [CARD, Granter.Card],
  [4, Granter.Pass],
  [5, Granter.Title],
] as const;
const SPEED_UP = 2;
const RED_POINT = 1;
/**
 * The price of a speed-up: the first of a day is free, further ones cost `base` up to number `flat`. Each of the next
 * `rising` costs `base` more than the one before.
 */
const PRICE = { base: 5, flat: 2, rising: 5 } as const;

const STANDINGS = rowsOf('cfg_manor_addtion');
/** The bonus for the title (kind 1) or rank (kind 2) in the card game, in 1/10000. */
const standingBonus = (kind: number, rank: number): number =>
  STANDINGS.findLast((row) => row.additionType === kind && row.typeParameter <= rank)?.additionRatio ?? 0;

function incomeOf(player: Player): AccountSections['income'] {
  const income = ofToday(player, 'income', { used: 0 });
  if (income.since === 0) income.since = player.server.clock.now();
  return income;
}

/** The beans per minute now, and their sources. */
function ratesOf(player: Player) {
  const { minprofit: base = 0, upTime = 1 } = LEVELS[levelOf(player) - 1] ?? {};
  const standing = [player.data('title').level, player.data('career').grade];
  const bonuses = [
    ...standing.map((rank, i) => ({ aType: i + 1, chackeVal: rank, addVal: rateOf(base, standingBonus(i + 1, rank)) })),
    ...SOURCES.map(([aType, granter]) => ({
      aType,
      chackeVal: 0,
      addVal: rateOf(base, privilegeOf(player, Privilege.Income, granter)),
    })),
  ];
  const perMinute = base + bonuses.reduce((sum, { addVal }) => sum + addVal, 0);
  return { full: upTime * HOUR_SECONDS, base, bonuses, perMinute };
}

/** Adds what has grown since the last count, at the rates of that time: a new card or title must not count for the past. */
function waiting(player: Player) {
  const own = incomeOf(player);
  const rates = ratesOf(player);
  const { full, bonuses, perMinute } = rates;
  const cardRate = bonuses.find(({ aType }) => aType === CARD)!.addVal;
  const cardEnd = Math.max(0, ...cardsOf(player).map(({ end }) => end));
  const next = { rate: perMinute - cardRate, cardRate, cardEnd };
  if (own.counted < own.since) Object.assign(own, next, { counted: own.since });
  const end = Math.min(player.server.clock.now(), own.since + full * 1000);
  const grown = (rate: number, until: number): number => rate * Math.max(0, until - own.counted);
  own.grown += grown(own.rate, end) + grown(own.cardRate, Math.min(end, own.cardEnd));
  Object.assign(own, next, { counted: Math.max(own.counted, end) });
  const run = Math.max(0, seconds(end - own.since));
  return { ...rates, run, beans: Math.floor(own.grown / MINUTE_MS), speedUp: (full / 60) * perMinute };
}

/** The first speed-up of a day is free. */
function priceOf(used: number, count: number): number {
  let price = 0;
  for (let n = used + 1; n <= used + count; n++)
    if (n > 1) price += PRICE.base * (1 + Math.min(PRICE.rising, Math.max(0, n - PRICE.flat)));
  return price;
}

const MAX_SPEED_UPS = 100;

export const income: Module = (server) => {
  server.keep('income', () => ({
    since: 0,
    used: 0,
    day: 0,
    grown: 0,
    counted: 0,
    rate: 0,
    cardRate: 0,
    cardEnd: 0,
  }));
  const count = (player: Player): void => {
    if (player.data('income').since > 0) waiting(player);
  };
  server.happened.on('paid', count);
  server.onEnter(count);

  /** Players who have opened the income screen get an update every minute until the income is full. */
  const growing = new Map<number, () => void>();
  const stop = ({ uid }: Player): void => {
    growing.get(uid)?.();
    growing.delete(uid);
  };
  const grow = (player: Player): void => {
    stop(player);
    const tell = (): void => {
      const { run, full, perMinute, beans } = waiting(player);
      player.push('manage_hall_cmd', 'S2C_PUSH_MANOR_HARVEST', { addVal: perMinute, sumVal: beans });
      if (run < full) grow(player);
      else player.push('manage_hall_cmd', 'S2C_REDDOT_INFO', { tipsIds: [RED_POINT] });
    };
    growing.set(player.uid, server.after(MINUTE_MS, tell));
  };
  server.onLeave(stop);
  server.redPoints.set(RED_POINT, (player) => {
    if (player.data('farm').name === '') return false;
    const { run, full } = waiting(player);
    return run === full;
  });

  server.on('manage_hall_cmd', {
    C2S_MANOR_HARVEST_INFO(player) {
      grow(player);
      const { run, full, base, bonuses, beans } = waiting(player);
      const { used } = incomeOf(player);
      return say('manage_hall_cmd', 'S2C_MANOR_HARVEST_INFO', {
        timeInfo: [run, full],
        newVal: beans,
        baseBeanVal: base,
        additionInfo: bonuses,
        firstFree: used === 0 ? 1 : 0,
        baseTime: full,
        baseItem: onWire([{ id: GOLD_BARS, num: PRICE.base }]),
        accelerateInfo: [used, PRICE.flat, PRICE.rising, 100],
      });
    },

    C2S_GET_MANOR_HARVEST(player, { getType, accelerateTimes }) {
      const count = getType === SPEED_UP ? accelerateTimes : 0;
      const { beans, speedUp } = waiting(player);
      const own = incomeOf(player);
      const reward = [{ id: BEANS, num: beans + count * speedUp }];
      const isSensible = count >= (getType === SPEED_UP ? 1 : 0) && count <= MAX_SPEED_UPS && reward[0]!.num > 0;
      if (!isSensible || !spend(player, [{ id: GOLD_BARS, num: priceOf(own.used, count) }]))
        return say('manage_hall_cmd', 'S2C_GET_MANOR_HARVEST', { errCode: isSensible ? 2 : 1 });
      Object.assign(own, { since: server.clock.now(), grown: 0 });
      own.used += count;
      award(player, reward);
      done(player, Deed.Income);
      grow(player);
      return say('manage_hall_cmd', 'S2C_GET_MANOR_HARVEST', { reward: onWire(reward) });
    },
  });
};
