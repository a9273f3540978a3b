// The play gift: a box for every tenth hand.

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
    /** `hands`: hands since the last box. `opened`: boxes opened on `day`. */
    playGift: { hands: number; day?: number; opened?: number };
  }
}

const HANDS_PER_BOX = 10;
const NOT_YET = 1;
/** The box shows the bottom cards of the next hand. */
const NEXT_LOOK = 1;

/** Fragments of a surprise box. */
const FRAGMENTS: Good = { id: 74, num: 2 };
/**
 * Anti-cheat: boxes per day with a random prize; later ones only show the next hand's bottom cards. Otherwise a player with
 * three accounts could farm them with hands of five seconds.
 */
const FULL_BOXES_PER_DAY = 20;
/** The prizes, of which a box holds one. The last one shows the bottom cards of the next hand. */
const BOXES: readonly (readonly Good[])[] = [
  [{ id: BEANS, num: 80_000 }, FRAGMENTS],
  [{ id: BEANS, num: 150_000 }, FRAGMENTS],
  [{ id: BEANS, num: 50_000 }, { id: COUNTER, num: 2 }, FRAGMENTS],
  [{ id: BEANS, num: 50_000 }, { id: SUPER_DOUBLE, num: 1 }, FRAGMENTS],
  [{ id: LOOK, num: 1 }],
];

/** 0 if a box can be opened. */
export const handsToBox = (player: Player): number => Math.max(0, HANDS_PER_BOX - player.data('playGift').hands);

function open(player: Player): MessageFields<'common', 'S2C_EXTRA_ADD_REWARD'> {
  if (handsToBox(player) > 0) return { errCode: NOT_YET, totalCount: HANDS_PER_BOX };
  const own = player.data('playGift');
  const day = dayOf(player.server.clock.now());
  const opened = own.day === day ? (own.opened ?? 0) : 0;
  Object.assign(own, { hands: own.hands - HANDS_PER_BOX, day, opened: opened + 1 });
  const box = opened < FULL_BOXES_PER_DAY ? Math.floor(player.server.random() * BOXES.length) : BOXES.length - 1;
  const goods = BOXES[box]!;
  award(player, goods);
  return {
    // The result screen announces the next box even while one is waiting.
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
