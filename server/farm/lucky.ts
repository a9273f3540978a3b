// The lucky house: a wheel of twelve prizes, each of which can be won once. New prizes come after two hours, when all are
// won, or earlier for a video or gold bars.

import basics from '#assets/gameJson-assets/configs/cfg_luckyHouseBasic.json' with { type: 'json' };
import prizes from '#assets/gameJson-assets/configs/cfg_luckyHousePrize.json' with { type: 'json' };
import { BuildingID } from '#client/forServer/tables.ts';
import { isOver, MINUTE_MS, seconds, timeIn } from '../clock.ts';
import { ofToday } from '../daily/ofToday.ts';
import { award, hasRoom, onWire, spend } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { levelOf } from './experience.ts';
import { isBuilt } from './land.ts';
import { goodsIn, openedAt, priceOfTime, STORED } from './tables.ts';

declare global {
  interface AccountSections {
    /** `pool`, `won`: numbers of prizes. `end`: in milliseconds. */
    lucky: { pool: number[]; won: number[]; end: number; videos: number; day: number };
  }
}

type Prize = (typeof prizes)[0];

const PRIZES = new Map(prizes.map((prize) => [prize.prizeId, prize]));
const [{ cost, refreshCD }] = basics as [(typeof basics)[0]];
const PLACES = 12;
const POOL_MS = refreshCD * MINUTE_MS;
const VIDEOS_A_DAY = 3;
/** The first visit gives enough for three draws. */
const WELCOME = cost.map(([id = 0, count = 0]) => ({ id, num: 3 * count }));
/** Lower item numbers are currencies and cards, which every farm can use. */
const FARM_GOODS = 11_000;

/** A random prize by weight. */
function pick(player: Player, list: readonly Prize[]): Prize {
  let place = player.server.random() * list.reduce((sum, { weight }) => sum + weight, 0);
  return list.find(({ weight }) => (place -= weight) < 0) ?? list.at(-1)!;
}

/** Draws a new set of prizes without duplicates. */
function newPool(player: Player): number[] {
  const isOpen = openedAt(levelOf(player));
  let left = prizes.filter(({ groupId }) => groupId < FARM_GOODS || isOpen(groupId));
  const pool: number[] = [];
  while (pool.length < PLACES && left.length > 0) {
    const { prizeId, groupId } = pick(player, left);
    pool.push(prizeId);
    left = left.filter((prize) => prize.groupId !== groupId);
  }
  return pool;
}

function renew(player: Player): void {
  Object.assign(player.data('lucky'), { pool: newPool(player), won: [], end: timeIn(player.server.clock, POOL_MS) });
}

const onWheel = (numbers: readonly number[]) =>
  numbers.map((index) => ({ index, reward: onWire(goodsIn(PRIZES.get(index)?.prize ?? [])) }));

function state(player: Player) {
  const { pool, end, videos } = ofToday(player, 'lucky', { videos: 0 });
  return { refreshCountdown: seconds(end), prizePool: onWheel(pool), freeInfo: [videos, VIDEOS_A_DAY] };
}

/** The room that the prize takes in the warehouse. */
const sizeOf = ({ prize }: Prize): number =>
  goodsIn(prize).reduce((sum, { id, num }) => sum + (STORED.has(id) ? num : 0), 0);

/**
 * Draws from the prizes that the client shows, even if their time is over. Error codes: 1 clover short, 2 warehouse full, 3
 * invalid count.
 */
function draw(player: Player, count: number): number | number[] {
  const { pool, won } = player.data('lucky');
  let left = pool.filter((number) => !won.includes(number)).flatMap((number) => PRIZES.get(number) ?? []);
  if (!isBuilt(player, BuildingID.LuckyHouse) || !Number.isInteger(count) || count < 1 || count > left.length) return 3;
  // There must be room for the largest possible prizes. Otherwise a full warehouse would only allow prizes that take no
  // room.
  const largest = left.toSorted((a, b) => sizeOf(b) - sizeOf(a)).slice(0, count);
  if (!hasRoom(player, goodsIn(largest.flatMap(({ prize }) => prize)))) return 2;
  const drawn = Array.from({ length: count }, () => {
    const prize = pick(player, left);
    left = left.filter((other) => other !== prize);
    return prize;
  });
  const goods = goodsIn(drawn.flatMap(({ prize }) => prize));
  if (!spend(player, goodsIn(cost.map(([id = 0, price = 0]) => [id, price * count])))) return 1;
  award(player, goods);
  done(player, Deed.Lucky, 0, count);
  const numbers = drawn.map(({ prizeId }) => prizeId);
  won.push(...numbers);
  return numbers;
}

/** Error codes: 1 no video left, 2 gold bars short. */
function renewEarly(player: Player, byVideo: boolean): number {
  const own = ofToday(player, 'lucky', { videos: 0 });
  if (byVideo) {
    if (own.videos >= VIDEOS_A_DAY) return 1;
    own.videos++;
  } else if (!spend(player, priceOfTime(own.end - timeIn(player.server.clock)))) return 2;
  renew(player);
  return 0;
}

export const lucky: Module = (server) => {
  server.keep('lucky', () => ({ pool: [], won: [], end: 0, videos: 0, day: 0 }));

  server.on('manage_activity_cmd', {
    C2S_LUCKY_TURNTABLE(player) {
      const { pool, won, end } = player.data('lucky');
      if (end === 0) award(player, WELCOME);
      if (isOver(server.clock, end) || won.length === pool.length) renew(player);
      const value = onWire(goodsIn(cost));
      return say('manage_activity_cmd', 'S2C_LUCKY_TURNTABLE', {
        ...state(player),
        value,
        rewardOobtained: player.data('lucky').won,
      });
    },
    C2S_OPEN_LUCKY_TURNTABLE(player, { openCnt }) {
      const drawn = draw(player, openCnt);
      return say(
        'manage_activity_cmd',
        'S2C_OPEN_LUCKY_TURNTABLE',
        typeof drawn === 'number' ? { errCode: drawn } : { openReward: onWheel(drawn) },
      );
    },
    C2S_REFRESH_PRIZE_POOL(player, { free }) {
      const errCode = renewEarly(player, free);
      return say('manage_activity_cmd', 'S2C_REFRESH_PRIZE_POOL', { errCode, result: state(player) });
    },
  });
};
