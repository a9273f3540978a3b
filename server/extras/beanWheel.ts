// The bean wheel multiplies the beans of a win: once a day for a video, otherwise for diamonds.

import type { MessageFields } from '#protocol/messages.ts';
import { ofToday } from '../daily/ofToday.ts';
import { award, spend } from '../goods.ts';
import { BEANS, DIAMONDS } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';

declare global {
  interface AccountSections {
    /** `won`: beans of the last win that can still be multiplied. */
    beanWheel: { day: number; videos: number; won: number };
  }
}

const VIDEOS_PER_DAY = 1;
/**
 * Beans of the win per diamond of the price. Anti-cheat: if the wheel were cheaper than the shop, two accounts could make a
 * profit by winning from each other. For smaller wins a diamond would buy more in the shop, so they can only use the video.
 */
const BEANS_PER_DIAMOND = 400_000;
/** Larger wins can't be multiplied. */
const LARGEST_WIN = 100_000_000;
const LEAST_WIN = 1000;
enum Refusal {
  Failed = 1,
  NoneLeft,
  Poor,
}

/** `base`: percent of the win that the player gets on top. */
const SECTORS = [
  { id: 1, base: 10, rate: 20 },
  { id: 2, base: 50, rate: 14 },
  { id: 3, base: 20, rate: 20 },
  { id: 4, base: 100, rate: 6 },
  { id: 5, base: 15, rate: 18 },
  { id: 6, base: 75, rate: 8 },
  { id: 7, base: 30, rate: 12 },
  { id: 8, base: 200, rate: 2 },
];

const wheelOf = (player: Player): AccountSections['beanWheel'] =>
  ofToday(player, 'beanWheel', { videos: VIDEOS_PER_DAY });

const priceFor = (player: Player): number => Math.max(1, Math.ceil(wheelOf(player).won / BEANS_PER_DIAMOND));

export function offersWheel(player: Player): boolean {
  const { won, videos } = wheelOf(player);
  return won >= BEANS_PER_DIAMOND || (won > 0 && videos > 0);
}

function pick(player: Player): (typeof SECTORS)[number] {
  let at = player.server.random() * SECTORS.reduce((sum, { rate }) => sum + rate, 0);
  return SECTORS.find(({ rate }) => (at -= rate) < 0) ?? SECTORS[0]!;
}

function turn(player: Player, isVideo: boolean): MessageFields<'common', 'S2C_DO_WIN_LOTTERY'> {
  const wheel = wheelOf(player);
  if (wheel.won === 0) return { errCode: Refusal.Failed };
  if (isVideo ? wheel.videos === 0 : wheel.won < BEANS_PER_DIAMOND) return { errCode: Refusal.NoneLeft };
  if (isVideo) wheel.videos--;
  else if (!spend(player, [{ id: DIAMONDS, num: priceFor(player) }])) return { errCode: Refusal.Poor };
  const sector = pick(player);
  const lotteryCoin = Math.max(1, Math.round((wheel.won * sector.base) / 100));
  wheel.won = 0;
  award(player, [{ id: BEANS, num: lotteryCoin }]);
  return { itemLotteryList: [sector], lotteryCoin };
}

export function openBeanWheel(server: GameServer): void {
  server.keep('beanWheel', () => ({ day: 0, videos: VIDEOS_PER_DAY, won: 0 }));
  server.happened.on('played', (player, { wins, change }) => {
    wheelOf(player).won = wins && change >= LEAST_WIN && change < LARGEST_WIN ? change : 0;
  });
  server.on('common', {
    C2S_WIN_LOTTERY_INFO: (player) =>
      say('common', 'S2C_WIN_LOTTERY_INFO', {
        videoCnt: wheelOf(player).videos,
        costDiamond: priceFor(player),
        itemLotteryList: SECTORS,
      }),
    C2S_DO_WIN_LOTTERY: (player, { type }) => say('common', 'S2C_DO_WIN_LOTTERY', turn(player, type === 1)),
  });
}
