// The lucky box at the table: each hand brings one, up to a daily limit. It opens for a video or a share.

import type { MessageFields } from '#protocol/messages.ts';
import { ofToday } from '../daily/ofToday.ts';
import { award } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';

declare global {
  interface AccountSections {
    /**
     * `hands`: hands that have brought a box. `offer`: the prize that the opened box shows. It survives midnight, as a video
     * may be running.
     */
    luckyBox: { day: number; left: number; hands: number; offer: Prize | null };
  }
}

/** `type`: the prize's number in this message. */
interface Prize {
  type: number;
  item: number;
  least: number;
  most: number;
}

const BOXES_PER_DAY = 5;
const NONE_NOW = 1;
const PRIZES: readonly Prize[] = [
  { type: 1, item: 50, least: 30_000, most: 200_000 },
  { type: 1, item: 50, least: 80_000, most: 300_000 },
  { type: 2, item: 51, least: 1, most: 3 },
  { type: 5, item: 52, least: 1, most: 1 },
  { type: 6, item: 53, least: 1, most: 2 },
];

const boxOf = (player: Player): AccountSections['luckyBox'] => ofToday(player, 'luckyBox', { left: BOXES_PER_DAY });

/** Boxes that can be opened now. */
function luckyBoxes(player: Player): number {
  const { left, hands } = boxOf(player);
  return Math.min(left, hands);
}

/** Boxes that the next hand will bring: one until the daily limit is reached. */
export const boxesToCome = (player: Player): number => Math.min(boxOf(player).left, 1);

export const luckyBoxInfo = (player: Player): MessageFields<'common', 'S2C_PUSH_LUCKY_BOX_DAY_COUNT'> => ({
  isShow: 1,
  count: boxOf(player).left,
});

function show(player: Player): MessageFields<'common', 'S2C_SHOW_LUCKY_REWARD'> {
  const box = boxOf(player);
  if (luckyBoxes(player) <= 0) return { code: NONE_NOW };
  box.offer ??= PRIZES[Math.floor(player.server.random() * PRIZES.length)]!;
  const { type, least, most } = box.offer;
  return { reward: [{ type, minReward: least, maxReward: most }] };
}

/** Returns the prize. The client adds it to its own count of props. */
function take(player: Player): MessageFields<'common', 'S2C_GET_LUCKY_REWARD'> {
  const box = boxOf(player);
  const { offer } = box;
  if (!offer || luckyBoxes(player) <= 0) return { code: NONE_NOW };
  const { type, item, least, most } = offer;
  const rValue = least + Math.floor(player.server.random() * (most - least + 1));
  Object.assign(box, { left: box.left - 1, hands: box.hands - 1, offer: null });
  award(player, [{ id: item, num: rValue }]);
  return { reward: [{ type, rValue }] };
}

export function openLuckyBoxes(server: GameServer): void {
  server.keep('luckyBox', () => ({ day: 0, left: BOXES_PER_DAY, hands: 1, offer: null }));
  server.happened.on('played', (player) => void (boxOf(player).hands = 1));
  server.on('common', {
    C2S_SHOW_LUCKY_REWARD: (player) => say('common', 'S2C_SHOW_LUCKY_REWARD', show(player)),
    C2S_GET_LUCKY_REWARD: (player) => say('common', 'S2C_GET_LUCKY_REWARD', take(player)),
  });
}
