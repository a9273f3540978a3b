// The box for every tenth hand.

import type { MessageFields } from '#protocol/messages.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { dayOf } from '../clock.ts';
import { award, type Good } from '../goods.ts';
import { BEANS, COUNTER, LOOK, SUPER_DOUBLE } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';

declare global {
  interface AccountSections {
    /** Hands that have brought no box yet, and the boxes opened on that day. */
    playGift: { hands: number; day?: number; opened?: number };
  }
}

const HANDS = 10;
const NOT_YET = 1;
/** The box holds a look at the next hand's bottom cards. */
const NEXT_LOOK = 1;

/** Of a surprise box. */
const FRAGMENTS: Good = { id: 74, num: 2 };
/**
 * So many boxes a day hold any of these, further ones a look alone: three accounts of one owner play a hand in five
 * seconds, and would live on it.
 */
const FULL_BOXES = 20;
/** Each box holds one of these; the last one is a look for the next hand. */
const BOXES: readonly (readonly Good[])[] = [
  [{ id: BEANS, num: 80_000 }, FRAGMENTS],
  [{ id: BEANS, num: 150_000 }, FRAGMENTS],
  [{ id: BEANS, num: 50_000 }, { id: COUNTER, num: 2 }, FRAGMENTS],
  [{ id: BEANS, num: 50_000 }, { id: SUPER_DOUBLE, num: 1 }, FRAGMENTS],
  [{ id: LOOK, num: 1 }],
];

/** 0: a box waits. */
export const handsToBox = (player: Player): number => Math.max(0, HANDS - player.data('playGift').hands);

function open(player: Player): MessageFields<'common', 'S2C_EXTRA_ADD_REWARD'> {
  if (handsToBox(player) > 0) return { errCode: NOT_YET, totalCount: HANDS };
  const own = player.data('playGift');
  const day = dayOf(player.server.clock.now());
  const opened = own.day === day ? (own.opened ?? 0) : 0;
  Object.assign(own, { hands: own.hands - HANDS, day, opened: opened + 1 });
  const box = opened < FULL_BOXES ? Math.floor(player.server.random() * BOXES.length) : BOXES.length - 1;
  const goods = BOXES[box]!;
  award(player, goods);
  return {
    // The next result offers the next box, also when that waits already.
    totalCount: Math.max(1, handsToBox(player)),
    unReward: box === BOXES.length - 1 ? NEXT_LOOK : 0,
    rewards: goods.map(({ id, num }) => ({ id, type: GoodKind.Item, cnt: num })),
  };
}

export function openPlayGifts(server: GameServer): void {
  server.keep('playGift', () => ({ hands: 0 }));
  server.happened.on('played', (player) => {
    player.data('playGift').hands++;
  });
  server.on('common', { C2S_EXTRA_ADD_REWARD: (player) => say('common', 'S2C_EXTRA_ADD_REWARD', open(player)) });
}
