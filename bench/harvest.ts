// A farmer who begins with nothing and goes on until the last building stands: in memory and in minutes, he sends what the
// buttons send. SEED repeats the run with other luck.

import { setImmediate } from 'node:timers/promises';
import { SteppedClock } from '../server/clock.ts';
import { Deed } from '../server/farm/deeds.ts';
import { openServer } from '../server/open.ts';
import { seeded } from '../server/random.ts';
import { rowsOf } from '../server/tables.ts';
import { level, standing, visitFarm } from './quarter/farm.ts';
import { claimGifts } from './quarter/gifts.ts';
import { playHand } from './quarter/hands.ts';
import { Life } from './quarter/Life.ts';

const DAY = 86_400_000;
const HOUR = DAY / 24;
const MOST_DAYS = Number(process.env.DAYS ?? 1000);
/** Midnight in China. */
const START = Date.UTC(2026, 2, 31, 16);
/** Hours at which he comes, for so many minutes. */
const VISITS = [8, 13, 20];
const MINUTES = 20;

const errors = new Set<string>();
const log = { info() {}, error: (text: string, cause?: unknown) => void errors.add(`${text}: ${String(cause)}`) };
const clock = new SteppedClock(START);
const server = openServer({ clock, log, random: seeded(Number(process.env.SEED ?? 1)) });
const life = new Life(server, 'farmer', clock);
life.leave();

const tasks = rowsOf('cfg_task').filter(({ taskType }) => taskType === 1);
const isOfCards = (type = 0): boolean => type >= Deed.WinSkyAndFloor;
let main = 0;
let since = 0;
const t0 = performance.now();

for (let day = 0; day < MOST_DAYS; day++) {
  const before = life.server.run(() => life.player.data('farm').exp);
  for (const [i, hour] of VISITS.entries()) {
    clock.advance(Math.max(0, START + day * DAY + hour * HOUR - clock.now()));
    life.enter();
    if (i === 0) claimGifts(life, false);
    for (let hands = 0; hands < 20 && isOfCards(tasks[life.look('tasks').main]?.targetType); hands++) {
      if (!playHand(life, 'classic')) break;
      visitFarm(life, 0);
    }
    const next = VISITS[i + 1] ?? VISITS[0]! + 24;
    visitFarm(life, MINUTES, (next - hour) * 60 - MINUTES);
    life.leave();
  }
  const now = life.look('tasks').main;
  if (now !== main || day % 30 === 0) {
    const exp = life.server.run(() => life.player.data('farm').exp);
    console.log(
      day,
      'level',
      level(life),
      'main',
      now,
      tasks[now]?.desc,
      'exp/day',
      exp - before,
      'money',
      life.look('bag')[10_000],
      'beans',
      life.look('purse').beans,
      'fields',
      standing(life).filter(({ id }) => id === 10_003).length,
      'orders',
      life.look('station').delivered,
      'plots',
      life.look('land').plots.length,
      'waited',
      day - since,
      Math.round((performance.now() - t0) / 1000) + 's',
    );
    main = now;
    since = day;
  }
  await setImmediate();
}
for (const error of errors) console.error(error);
