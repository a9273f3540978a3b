// Simulates the economy for three players over three months, in memory: an occasional player, a regular one, and one who
// pays. They send the requests that the buttons send. DAYS makes it shorter, SEED repeats a run.

import { setImmediate } from 'node:timers/promises';
import { SteppedClock } from '../server/clock.ts';
import { silentLog } from '../server/log.ts';
import { openServer } from '../server/open.ts';
import { seeded } from '../server/random.ts';
import { visitFarm } from './economy/farm.ts';
import { claimGifts, useBackpack } from './economy/gifts.ts';
import { playHand, takeOffers, type Game } from './economy/hands.ts';
import { Life } from './economy/Life.ts';
import { type Diary, reportLife, reportMissing } from './economy/report.ts';
import { emptyJar, openJar, shop } from './economy/shopping.ts';

const DAYS = Number(process.env.DAYS ?? 92);
const DAY = 86_400_000;
/** Nine o'clock in China on the first day of a season. */
const START = Date.UTC(2026, 3, 1, 1);

interface Habits {
  /** Hands per day. */
  hands: number;
  /** Minutes per day on the farm. */
  farm: number;
  /** Whether the player watches videos and shares for rewards. */
  videos?: true;
  pays?: true;
  /** One game for each day of the week. */
  games: readonly Game[];
}
const HABITS: Readonly<Record<string, Habits>> = {
  casual: { hands: 4, farm: 10, games: ['classic'] },
  regular: {
    hands: 10,
    farm: 20,
    videos: true,
    games: ['classic', 'ranked', 'classic', 'skyFloorWild', 'stamina', 'wild', 'classic'],
  },
  payer: {
    hands: 20,
    farm: 30,
    videos: true,
    pays: true,
    games: ['classic', 'stamina', 'ranked', 'classic', 'bombs', 'blood', 'skyFloorWild'],
  },
};

const errors = new Set<string>();
const log = { ...silentLog, error: (text: string, cause?: unknown) => void errors.add(`${text}: ${String(cause)}`) };
const clock = new SteppedClock(START);
const server = openServer({ clock, log, random: seeded(Number(process.env.SEED ?? 1)) });

const lives = Object.entries(HABITS).map(([name, habits]) => {
  const life = new Life(server, name, clock);
  life.leave();
  const diary: Diary = { hands: new Map(), purse: [], title: [], idle: 0 };
  return { life, habits, diary };
});

function liveADay({ life, habits, diary }: (typeof lives)[number], day: number): void {
  life.enter();
  diary.purse.push(life.look('purse').beans + life.look('safeBox').beans);
  diary.title.push(life.look('title').level);
  claimGifts(life, habits.videos === true);
  if (habits.pays) shop(life, day);
  visitFarm(life, habits.farm);
  if (habits.pays) openJar(life);
  for (let hand = 0; hand < habits.hands; hand++) {
    // Rounds of the stamina challenge are played to the end, as the title doesn't change elsewhere until then.
    const game = life.look('challenge').round ? 'stamina' : habits.games[day % habits.games.length]!;
    const played = playHand(life, game) ?? playHand(life, 'classic');
    if (!played) diary.idle++;
    else {
      const { bet, result } = played;
      diary.hands.set(bet, [...(diary.hands.get(bet) ?? []), result.changeCoin]);
      if (habits.videos) takeOffers(life, result);
    }
  }
  if (habits.pays) emptyJar(life);
  claimGifts(life, habits.videos === true);
  useBackpack(life);
  for (const { item } of Object.values(life.look('effects'))) life.cards.add(item);
  life.leave();
}

for (let day = 0; day < DAYS; day++) {
  for (const one of lives) liveADay(one, day);
  clock.advance(START + (day + 1) * DAY - clock.now());
  // Lets the accounts finish their background work.
  await setImmediate();
}

for (const { life } of lives) life.enter();
for (const { life, diary } of lives) reportLife(life, diary);
reportMissing(lives.map(({ life }) => life));
for (const error of errors) console.error(error);
process.exitCode = errors.size > 0 ? 1 : 0;
