// The box for every tenth hand.

import type { MessageFields } from '../../client/protocol/messages.ts';
import { GoodKind } from '../../client/protocol/numbers.ts';
import { award, type Good } from '../goods.ts';
import { BEANS, COUNTER, LOOK, SUPER_DOUBLE } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';

declare global {
  interface AccountSections {
    /** Hands since the last box. */
    playGift: { hands: number };
  }
}

const HANDS = 10;
const NOT_YET = 1;
/** The box holds a look at the next hand's bottom cards. */
const NEXT_LOOK = 1;

/** Of a surprise box. */
const FRAGMENTS: Good = { id: 74, num: 2 };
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
  player.data('playGift').hands = 0;
  const box = Math.floor(player.server.random() * BOXES.length);
  const goods = BOXES[box]!;
  award(player, goods);
  return {
    totalCount: HANDS,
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
