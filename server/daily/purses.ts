// Three money bags: copper opens every hour, silver after five copper bags, gold after five silver ones.

import type { MessageFields } from '#protocol/messages.ts';
import { isOver } from '../clock.ts';
import { award } from '../goods.ts';
import { BEANS } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { draw } from './draw.ts';
import { VIDEO_SECONDS } from './ofToday.ts';
import { COPPER_BEANS, COPPER_WAIT_SECONDS, PURSES, STEPS, VIDEO_WINDOW_SECONDS } from './purseTable.ts';

type Purse = 1 | 2 | 3;

declare global {
  interface AccountSections {
    /**
     * `opened`: when copper was opened last. `steps`: towards silver and gold. `videos`: until when each can be opened again
     * for a video. All times are in seconds.
     */
    purses: { opened: number; steps: Record<2 | 3, number>; videos: Record<Purse, number> };
  }
}

type Bag = NonNullable<MessageFields<'common', 'S2C_DAILY_GIFT'>['bagInfoList']>[number];

const COPPER = 1;
const isPurse = (type: number): type is Purse => type === 1 || type === 2 || type === 3;
const secondsAt = (player: Player): number => Math.floor(player.server.clock.now() / 1000);

function isReady(player: Player, type: Purse): boolean {
  const { opened, steps } = player.data('purses');
  return type === COPPER ? isOver(player.server.clock, (opened + COPPER_WAIT_SECONDS) * 1000) : steps[type] >= STEPS;
}

function describe(player: Player, type: Purse): Bag {
  const { opened, steps, videos } = player.data('purses');
  const state = { type, state: isReady(player, type) ? 1 : 0, videoTime: videos[type] };
  if (type === COPPER) return { ...state, startTime: opened, endTime: opened + COPPER_WAIT_SECONDS };
  const { beans, odds } = PURSES[type];
  const lotteryList = odds.map(([multiplier, rate]) => ({ multiplier, rate }));
  return { ...state, count: Math.min(STEPS, steps[type]), total: STEPS, base: beans, lotteryList };
}

/**
 * Opens the bag that is ready or, for a video, the one that was just opened. The request does not say which, so the video's
 * comes first: it expires soon, while the ready one waits.
 */
function take(player: Player, type: Purse): boolean {
  const record = player.data('purses');
  const now = secondsAt(player);
  if (isReady(player, type) && record.videos[type] <= now) {
    if (type === COPPER) record.opened = now;
    else record.steps[type] -= STEPS;
    record.videos[type] = now + VIDEO_WINDOW_SECONDS;
  } else if (record.videos[type] + VIDEO_SECONDS > now) record.videos[type] = 0;
  else return false;
  if (type !== 3) {
    const next = type === COPPER ? 2 : 3;
    record.steps[next]++;
  }
  return true;
}

function open(player: Player, type: Purse): MessageFields<'common', 'S2C_DAILY_GIFT_OPEN'> {
  const { beans, draws, odds } = type === COPPER ? { beans: COPPER_BEANS, draws: 0, odds: [] } : PURSES[type];
  const choices = odds.map(([multiplier, rate]) => ({ multiplier, rate }));
  const bagLotteryList = Array.from({ length: draws }, () => draw(choices, player.server.random));
  const coin = bagLotteryList.reduce((sum, { multiplier }) => sum * multiplier, beans);
  award(player, [{ id: BEANS, num: coin }]);
  return { errCode: 0, type, coin, bagLotteryList };
}

export const purses: Module = (server) => {
  server.keep('purses', () => ({ opened: 0, steps: { 2: 0, 3: 0 }, videos: { 1: 0, 2: 0, 3: 0 } }));

  server.on('common', {
    C2S_DAILY_GIFT: (player) =>
      say('common', 'S2C_DAILY_GIFT', { bagInfoList: ([1, 2, 3] as const).map((type) => describe(player, type)) }),

    C2S_DAILY_GIFT_OPEN(player, { type }) {
      const isOpened = isPurse(type) && take(player, type);
      return say('common', 'S2C_DAILY_GIFT_OPEN', isOpened ? open(player, type) : { errCode: 1, type });
    },
  });
};
