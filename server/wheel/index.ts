// The lucky wheel: a few turns a day. Each prize can be claimed a second time for a video.

import { ofToday } from '../daily/ofToday.ts';
import { award } from '../goods.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { refuse } from '../web.ts';
import { PRIZES } from './prizes.ts';

declare global {
  interface AccountSections {
    /** `won`: the prize that can still be multiplied; -1 for none. */
    wheel: { day: number; used: number; won: number };
  }
}

const TURNS = 5;
const MULTIPLE = 2;
/** What a turn costs: the first of a day is free, the others cost a video. */
const Condition = { none: 0, video: 2 } as const;

/** Kind of prize → item. */
const ITEMS: Readonly<Record<number, number>> = { 1: 50, 2: 2, 3: 51 };

const wheelOf = (player: Player): AccountSections['wheel'] => ofToday(player, 'wheel', { used: 0 });

export const turnsLeft = (player: Player): number => TURNS - wheelOf(player).used;

const pay = (player: Player, { rtp, amount }: (typeof PRIZES)[number], times = 1): void =>
  award(player, [{ id: ITEMS[rtp]!, num: amount * times }]);

function draw(random: number): number {
  let place = random * 100;
  return Math.max(
    0,
    PRIZES.findIndex(({ odds }) => (place -= odds) < 0),
  );
}

const wheel: Module = (server) => {
  server.keep('wheel', () => ({ day: 0, used: 0, won: -1 }));
  server.web.on({
    'vizLuckyTrun init'(player) {
      const free = turnsLeft(player);
      const cond = free === TURNS ? Condition.none : Condition.video;
      const reward = PRIZES.map(({ name, rtp, tid }) => ({ name, rtp, tid }));
      return { maxTimes: TURNS, free, multipleArr: { cond, multiple: MULTIPLE, multipleCond: cond }, reward };
    },
    'vizLuckyTrun draw'(player) {
      if (turnsLeft(player) <= 0) return refuse('今日抽奖次数已用完');
      const own = wheelOf(player);
      own.used++;
      own.won = draw(server.random());
      const prize = PRIZES[own.won]!;
      pay(player, prize);
      const { rtp, tid, amount: bouns } = prize;
      return { id: own.won, rtp, tid, bouns, multiple: MULTIPLE };
    },
    'vizLuckyTrun reward'(player, [, multiple]) {
      const own = wheelOf(player);
      const prize = PRIZES[own.won];
      if (!prize) return refuse('奖励已领取');
      own.won = -1;
      const times = multiple === '1' ? MULTIPLE : 1;
      if (times > 1) pay(player, prize, times - 1);
      return { reward: { bouns: prize.amount * times } };
    },
  });
};
export default wheel;
