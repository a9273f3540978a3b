// Free props for the card table: each kind once a day, for a share.

import { award } from '../goods.ts';
import { COUNTER, SUPER_DOUBLE } from '../items.ts';
import type { Module } from '../server.ts';
import { refuse } from '../web.ts';
import { ofToday } from './ofToday.ts';

declare global {
  interface AccountSections {
    /** The gifts taken today. */
    shareGifts: { day: number; taken: number[] };
  }
}

/** Gift number in the call → a card counter or a super double. */
const GIFTS = { 1: { item: COUNTER, tid: 1, num: 5 }, 2: { item: SUPER_DOUBLE, tid: 6, num: 2 } } as const;
const PROP = 3;

export const shareGifts: Module = (server) => {
  server.keep('shareGifts', () => ({ day: 0, taken: [] }));

  server.web.on({
    'share shareInit'(player) {
      const { taken } = ofToday(player, 'shareGifts', { taken: [] });
      const stateOf = (key: 1 | 2) => ({
        type: PROP,
        limit: 1,
        status: taken.includes(key) ? (1 as const) : (0 as const),
        reward: [{ rtp: PROP, tid: GIFTS[key].tid, num: GIFTS[key].num }],
      });
      return { 1: stateOf(1), 2: stateOf(2) };
    },
    'share shareReward'(player, [text]) {
      const key = Number(text);
      if (key !== 1 && key !== 2) return refuse('奖励不存在');
      const { taken } = ofToday(player, 'shareGifts', { taken: [] });
      if (taken.includes(key)) return refuse('今天已经领取过了');
      taken.push(key);
      const { item, num } = GIFTS[key];
      award(player, [{ id: item, num }]);
      return [{ num }];
    },
  });
};
