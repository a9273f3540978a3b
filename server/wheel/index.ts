// The lucky wheel: some turns a day, and each prize once more for a video.
import { dayOf } from '../clock.ts';
import { award } from '../goods.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { refuse } from '../web.ts';
import { PRIZES } from './prizes.ts';

declare global {
  interface AccountSections {
    /** `won`: the prize that waits to be taken, -1 none. */
    wheel: { day: number; used: number; won: number };
  }
}

const TURNS = 5;
const MULTIPLE = 2;
/** How a turn is earned: the first of a day by nothing, the others by a video. */
const Condition = { none: 0, video: 2 } as const;

/** By the kinds of the prizes. */
const ITEMS: Readonly<Record<number, number>> = { 1: 50, 2: 2, 3: 51 };

function wheelOf(player: Player): AccountSections['wheel'] {
  const wheel = player.data('wheel');
  const day = dayOf(player.server.clock.now());
  return wheel.day === day ? wheel : Object.assign(wheel, { day, used: 0 });
}

export const turnsLeft = (player: Player): number => TURNS - wheelOf(player).used;

/** Hands out what was won; the answer is the amount, 0 when nothing waits. */
function take(player: Player, times: number): number {
  const wheel = wheelOf(player);
  const prize = PRIZES[wheel.won];
  wheel.won = -1;
  if (!prize) return 0;
  award(player, [{ id: ITEMS[prize.rtp]!, num: prize.amount * times }]);
  return prize.amount * times;
}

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
      // Who left before taking the last prize gets it all the same.
      take(player, 1);
      const own = wheelOf(player);
      own.used++;
      own.won = draw(server.random());
      const { rtp, tid, amount: bouns } = PRIZES[own.won]!;
      return { id: own.won, rtp, tid, bouns, multiple: MULTIPLE };
    },
    'vizLuckyTrun reward'(player, [, multiple]) {
      const bouns = take(player, multiple === '1' ? MULTIPLE : 1);
      return bouns > 0 ? { reward: { bouns } } : refuse('奖励已领取');
    },
  });
};
export default wheel;
