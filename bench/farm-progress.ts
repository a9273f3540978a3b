// Simulates a farmer from an empty farm to the last level, in memory, with the requests that the buttons send. Fails if the
// farmer gets stuck. SEED repeats a run, DAYS=30 stops after a month. DATABASE names a file in which the account is saved,
// for the stage.

import { setImmediate } from 'node:timers/promises';
import { SteppedClock } from '../server/clock.ts';
import { rowsOf } from '../server/configs.ts';
import { AccountsDatabase, AccountsFile } from '../server/database.ts';
import { Deed } from '../server/farm/deeds.ts';
import { BUILDINGS, LEVELS, stepOf } from '../server/farm/tables.ts';
import { silentLog } from '../server/log.ts';
import { openServer } from '../server/open.ts';
import { seeded } from '../server/random.ts';
import { level, standing, tooDear, visitFarm } from './economy/farm.ts';
import { claimGifts } from './economy/gifts.ts';
import { playHand } from './economy/hands.ts';
import { Life } from './economy/Life.ts';

const HOUR = 3_600_000;
const DAY = 24 * HOUR;
const MOST_DAYS = Number(process.env.DAYS ?? 400);
/** Midnight in China. */
const START = Date.UTC(2026, 2, 31, 16);
/** The hours of the daily visits, and the minutes of each. */
const VISITS = [8, 13, 20];
const MINUTES = 20;
/** The most days that a main task, or the goods of an order, may take. */
const MAX_WAIT_DAYS = 21;

const errors = new Set<string>();
const log = { ...silentLog, error: (text: string, cause?: unknown) => void errors.add(`${text}: ${String(cause)}`) };
const clock = new SteppedClock(START);
const database = process.env.DATABASE ? new AccountsFile(process.env.DATABASE) : new AccountsDatabase();
const server = openServer({ clock, log, database, random: seeded(Number(process.env.SEED ?? 1)) });
const life = new Life(server, 'farmer', clock);
life.leave();

const tasks = rowsOf('cfg_task').filter(({ taskType }) => taskType === 1);
const isOfCards = (type = 0): boolean => type >= Deed.WinSkyAndFloor;
/** Buildings that can be unlocked. Ground and roads are painted instead. */
const kinds = [...BUILDINGS.values()].filter(
  ({ type, secondarySubtype }) =>
    (secondarySubtype < 0 || secondarySubtype >= 4) && (stepOf(type, 1)?.needManorLv ?? Infinity) <= LEVELS.length,
);
const missing = () => {
  const there = new Set(standing(life).map(({ id }) => id));
  return kinds.filter(({ type }) => !there.has(type)).map(({ name }) => name);
};

/** All paper money ever earned. Experience can't measure progress, as it ends with the last level. */
const earned = (): number => life.look('ledger')[Deed.Earn] ?? 0;

/** The thing that the farmer can't afford, and since when. */
let wish: { thing: string; since: number } | undefined;
let longest = { thing: '', hours: 0 };
function lookIntoPurse(): void {
  const thing = tooDear(life);
  if (thing !== wish?.thing) wish = thing ? { thing, since: clock.now() } : undefined;
  if (!wish) return;
  const hours = Math.round((clock.now() - wish.since) / HOUR);
  if (hours > longest.hours) longest = { ...wish, hours };
  if (hours > 24) errors.add(`level ${level(life)}: ${wish.thing} costs more than a farmer earns in a day`);
}

let main = -1;
let since = 0;
/** Order → the day on which it came. */
let orders = new Map<number, number>();
let day = 0;
for (; day < MOST_DAYS; day++) {
  const before = earned();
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
    lookIntoPurse();
    life.leave();
  }
  if (earned() === before) errors.add(`day ${day}: whatever he does, nothing comes of it`);
  const now = life.look('tasks').main;
  if (now !== main) {
    const next = tasks[now]?.desc ?? 'all main tasks are done';
    console.log(`day ${day}: level ${level(life)}, ${now} main tasks, next ${next}`);
    [main, since] = [now, day];
  }
  if (tasks[now] && day - since === MAX_WAIT_DAYS)
    errors.add(`${tasks[now].desc} takes more than ${MAX_WAIT_DAYS} days`);
  orders = new Map(life.look('station').orders.map(({ id }) => [id, orders.get(id) ?? day]));
  for (const [id, from] of orders)
    if (day - from === MAX_WAIT_DAYS) {
      const { needs } = life.look('station').orders.find((order) => order.id === id)!;
      errors.add(`day ${day}, level ${level(life)}: nobody can deliver ${JSON.stringify(needs)}`);
    }
  if (!tasks[now] && level(life) === LEVELS.length && missing().length === 0) break;
  await setImmediate();
}
console.log(`day ${day}: level ${level(life)}, ${life.look('tasks').main} of ${tasks.length} main tasks`);
if (longest.hours > 0) console.log(`${longest.hours} hours without the money for ${longest.thing}`);
server.close();
if (day === MOST_DAYS && !process.env.DAYS)
  errors.add(`Not reached: ${missing().join(', ') || `level ${LEVELS.length}`}`);
for (const error of errors) console.error(error);
process.exitCode = errors.size > 0 ? 1 : 0;
