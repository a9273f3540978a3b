// Five players on real pages spend an evening with outages: connections drop, pages reload, laptops sleep, second tabs open,
// the server is killed. They play every card game, in a friend room and on the farm, past midnight and the end of a season.
// After each outage every page must show the server's state. SEED repeats an evening, MINUTES of game time sets its length.

import fs from 'node:fs';
import os from 'node:os';
import path from 'node:path';
import { openBrowser } from '../e2e/browser.ts';
import { Pace } from '../e2e/pace.ts';
import { openSite, type TestSite } from '../e2e/site.ts';
import { Visitor } from '../e2e/visitor.ts';
import { AccountsFile } from '../server/database.ts';
import { Guest } from '../server/guest.ts';
import { give, take } from '../server/purse.ts';
import { seeded } from '../server/random.ts';
import { tableOf } from '../server/tables/testing.ts';
import { Person, Place, type Plan } from './outages/Person.ts';

const MINUTES = Number(process.env.MINUTES ?? 10);
const SEED = Number(process.env.SEED ?? Math.floor(Math.random() * 2 ** 31));
const random = seeded(SEED);
const upTo = (most: number): number => Math.floor(random() * most);

/** Three minutes before midnight in China, and before the end of a season. */
const EVENING = Date.UTC(2026, 2, 31, 15, 57);
/** A slow machine stops after this many milliseconds. */
const MAX_REAL_MS = 150_000;
/** In seconds: one step, the time between two outages, and the time until all pages must be right again. */
const [STEP_SECONDS, CALM_SECONDS, CLEAR_SECONDS] = [0.5, 15, 12];
/** In seconds: until a second tab has loaded, and how long to watch that the two tabs don't replace each other. */
const [ARRIVAL_SECONDS, WATCH_SECONDS] = [30, 8];
const HOUR = 3_600_000;

const PROGRAMS: Readonly<Record<string, readonly Plan[]>> = {
  anna: [10, 1, 20, 40],
  ben: [30, 'stamina', 50, 70],
  cleo: ['friends'],
  dora: ['friends'],
  emil: ['farm'],
};
const HOST = 'cleo';
/** Enough for every room. */
const PURSE = { beans: 200_000, bloodCoins: 100_000, diamonds: 500 };
/** A title that is lowered at the end of the season. */
const TITLE = { level: 20, imprint: 2, best: 20 };
/** What browser and client log about a server that does not answer. */
const LOST = /net::ERR_|Failed to load resource|心跳|Failed to fetch|unsupported|请求抛出错误|登录异常|上报失败|已关闭/;

const faults = new Set<string>();
const happened = new Map<string, number>();
const folder = fs.mkdtempSync(path.join(os.tmpdir(), 'outages-'));
let file = path.join(folder, 'accounts.db');

const pace = new Pace();
pace.clock.advance(EVENING - pace.clock.now());
const openServerAt = async (port: number): Promise<TestSite> => {
  const opened = await openSite({ clock: pace.clock, random: seeded(SEED), database: new AccountsFile(file) }, port);
  pace.watch(opened.server);
  return opened;
};
let site = await openServerAt(0);
const port = Number(new URL(site.url).port);
const browser = await openBrowser();

/** One player opens the room, the other joins. */
async function joinFriends({ page, name }: Person): Promise<void> {
  const host = people.find((person) => person.name === HOST)!;
  const number = tableOf(site.server, host.player.uid)?.number;
  if (name !== HOST && number) await page.evaluate((room) => void apc.socketSend.friendEnterRoom(room), number);
  else if (name === HOST) {
    const terms = { gameType: 100, pCount: 12, multiple: 1, topMultiple: 32, recordCard: 1, shuffleCards: 1 };
    await page.evaluate((chosen) => void apc.socketSend.createFriendRoom(chosen), terms);
  }
}

const arrive = (): Promise<Visitor> => Visitor.arrive(browser, site.url, pace);
const people = Object.entries(PROGRAMS).map(
  ([name, program]) => new Person(name, program, arrive, () => site.server, joinFriends, upTo),
);

function say({ name, diary }: Person, fault: string): void {
  const text = `${name} ${fault}`;
  if (faults.has(text)) return;
  faults.add(text);
  const time = new Date(pace.clock.now()).toISOString().slice(11, 19);
  console.error(`${time} ${text}\n         after: ${diary.slice(-4).join(', ')}`);
}

async function wake(person: Person): Promise<void> {
  person.sleepsUntil = 0;
  await pace.wake(person.page);
}

async function pass(seconds: number): Promise<void> {
  for (let left = seconds; left > 0; left -= STEP_SECONDS) {
    for (const person of people)
      if (person.sleepsUntil > 0 && pace.clock.now() >= person.sleepsUntil) await wake(person);
    await Promise.all(people.filter(({ sleepsUntil }) => sleepsUntil === 0).map((person) => person.live()));
    await pace.pass(STEP_SECONDS);
    for (const person of people) {
      const errors = person.visitor.errors.splice(0).filter((error) => !LOST.test(error));
      if (errors.length > 0) say(person, errors[0]!);
    }
  }
}

// The outages

const OUTAGES: Readonly<Record<string, (person: Person) => Promise<void>>> = {
  async 'a dropped connection'({ player }) {
    site.server.connectionOf(player.uid)?.close();
  },
  async 'a reload'({ visitor, name }) {
    await visitor.enter(name);
  },
  async 'a sleeping laptop'(person) {
    await pace.fallAsleep(person.page);
    person.sleepsUntil = pace.clock.now() + (5 + upTo(150)) * 1000;
  },
  async 'another tab'(person) {
    const { visitor, player } = person;
    const before = site.server.connectionOf(player.uid);
    await person.arrive();
    const present = () => site.server.connectionOf(player.uid);
    for (let waited = 0; waited < ARRIVAL_SECONDS && (!present() || present() === before); waited++) await pace.pass(1);
    const taken = present();
    // In small steps: the server answers nothing during a step, and a longer one would look like a dead connection.
    for (let waited = 0; waited < WATCH_SECONDS; waited += STEP_SECONDS) await pace.pass(STEP_SECONDS);
    if (present() !== taken) say(person, 'has two tabs that throw each other out');
    await visitor.leave();
  },
  async 'a wrong date'({ page }) {
    await page.clock.setSystemTime(pace.clock.now() + (upTo(2) ? 30 : -3) * HOUR);
  },
  async 'a gift'({ player }) {
    site.server.run(() => give(player, { beans: 1000 + upTo(1000) }));
  },
  /** In the blood game the next loss then asks the player to buy more coins. */
  async 'missing coins'({ player }) {
    site.server.run(() => take(player, { bloodCoins: Math.max(0, player.data('purse').bloodCoins - 3000) }));
  },
};

/** Kills the server without closing it. The next one only has what the file contains at this moment. */
async function killServer(): Promise<void> {
  const { server } = site;
  const owned = people.map(({ player }) => server.run(() => owns(player)));
  const kept = `${file}+`;
  for (const part of ['', '-wal']) fs.copyFileSync(file + part, kept + part);
  site.close();
  file = kept;
  await pace.pass(1 + upTo(10));
  site = await openServerAt(port);
  people.forEach((person, i) => {
    const now = JSON.stringify(site.server.run(() => owns(person.player)));
    if (now !== JSON.stringify(owned[i]))
      say(person, `had ${JSON.stringify(owned[i])}, and has ${now} after a new start`);
  });
}

const owns = (player: Person['player']) => ({ purse: { ...player.data('purse') }, title: { ...player.data('title') } });

async function strike(): Promise<void> {
  if (upTo(6) === 0) {
    for (const { diary } of people) diary.push('the server was killed');
    happened.set('a killed server', (happened.get('a killed server') ?? 0) + 1);
    return killServer();
  }
  const awake = people.filter(({ sleepsUntil }) => sleepsUntil === 0);
  const person = awake[upTo(awake.length)];
  if (!person) return;
  const names = Object.keys(OUTAGES);
  const outage = names[upTo(names.length)]!;
  person.diary.push(outage);
  happened.set(outage, (happened.get(outage) ?? 0) + 1);
  await OUTAGES[outage]!(person);
}

// What everybody sees

const differ = (what: string, seen: unknown, known: unknown): string | null => {
  const [sees, has] = [seen, known].map((one) => JSON.stringify(one));
  return sees === has ? null : `sees the ${what} ${sees} and has ${has}`;
};

async function compare(person: Person): Promise<string | null> {
  if (person.sleepsUntil > 0) return null;
  const { server } = site;
  const { uid } = person.player;
  const seen = await person.look();
  if (!server.connectionOf(uid)) return 'is not connected';
  const { purse, title } = server.run(() => owns(person.player));
  const own =
    differ('money', seen.money, [purse.beans, purse.diamonds, purse.bloodCoins]) ??
    differ('title', seen.title, [title.level, title.imprint]);
  const table = tableOf(server, uid);
  if (own || table?.state.phase !== 'hand') return own;
  if (seen.scene !== Place.room) return `is in scene ${seen.scene} while a hand runs`;
  const { stage, hands } = table.hand!.state;
  const seat = table.seatOf(uid);
  const counts = hands.map((_, i) => hands[(seat + i) % hands.length]!.length);
  if (stage !== 'play') return null;
  return (
    differ(
      'cards',
      seen.hand,
      [...hands[seat]!].sort((a, b) => b - a),
    ) ?? differ('counts', seen.counts, counts)
  );
}

/** Only lasting differences are faults, as a message may be on its way. */
async function compareAll(): Promise<void> {
  const before = await Promise.all(people.map(compare));
  if (!before.some(Boolean)) return;
  await pass(CLEAR_SECONDS);
  const after = await Promise.all(people.map(compare));
  after.forEach((fault, i) => {
    if (fault && before[i]) say(people[i]!, fault);
  });
}

try {
  for (const person of people) {
    new Guest(site.server, person.name).leave();
    site.server.run(() => {
      give(person.player, PURSE);
      Object.assign(person.player.data('title'), TITLE);
    });
    await person.arrive();
  }
  const end = EVENING + MINUTES * 60_000;
  while (pace.clock.now() < end && performance.now() < MAX_REAL_MS) {
    await pass(CALM_SECONDS);
    await compareAll();
    await strike();
  }
  for (const person of people) person.isCurious = false;
  await pass(120);
  const hands = people.map((person) => person.hands);
  await pass(150);
  await compareAll();
  for (const { visitor } of people) await visitor.photograph('end');
  people.forEach((person, i) => {
    if (person.hands === hands[i] && person.name !== 'emil') say(person, 'plays no more');
  });
} finally {
  await browser.close();
  site.close();
  fs.rmSync(folder, { recursive: true });
}
const outages = [...happened].map(([outage, times]) => `${times} x ${outage}`).join(', ');
console.log(`outages ${SEED}: ${((pace.clock.now() - EVENING) / 60_000).toFixed(0)} minutes with ${outages}`);
const taken = new Map<string, number>();
for (const entry of people.flatMap(({ diary }) => diary))
  if (/^(taps|wants)/.test(entry)) taken.set(entry, (taken.get(entry) ?? 0) + 1);
console.log(`meanwhile: ${[...taken].map(([entry, times]) => `${entry} x ${times}`).join(', ')}`);
console.log(`${people.map(({ name, hands }) => `${name} ${hands}`).join(', ')} hands; ${faults.size} faults`);
process.exitCode = faults.size > 0 ? 1 : 0;
