// Draws the card table at any moment of a hand to a PNG file, without login and lobby:
//   npm run table -- turn.png --game 10 --seed 6 --until 'S2C_CARDS_OUT*6' --after 1 --tap btn_prompt,btn_out
// `game`: game type of the room. 60 to 65 are the stamina challenge.
// `seed`: the same seed deals the same hand.
// `until`: event at which the picture is taken, here the sixth S2C_CARDS_OUT. Until then, the player is played like a bot.
// `after`: seconds to wait after the event.
// `pick`, `tap`: afterwards select these cards (by code), and tap these nodes (by name) one after another.
// `round`: state of the stamina challenge, as JSON of `Round` in server/tables/challenge.ts.
// `cards`: the cards to deal, as JSON of `Stack` in server/tables/testing.ts:
//   {"hands":[[...]],"bottom":[...],"wild":[9,5],"first":0}
// To take several pictures, give each its event, delay and the nodes to tap afterwards:
//   play.png=S2C_CARDS_OUT*3+0.5 end.png=S2C_END_GAME+5@btn_next deal.png=S2C_START_GAME+1.2

import { setTimeout } from 'node:timers/promises';
import { parseArgs } from 'node:util';
import { patternOf } from '#protocol/cards.ts';
import type { Link } from '#protocol/link.ts';
import { openModule } from '../e2e/modules.ts';
import { SteppedClock } from '../server/clock.ts';
import { consoleLog, silentLog } from '../server/log.ts';
import { openServer } from '../server/open.ts';
import { give } from '../server/purse.ts';
import { seeded } from '../server/random.ts';
import { findChallenge, findRoom, moneyOf } from '../server/rooms.ts';
import { settingsOf } from '../server/settings.ts';
import { adviceFor, stack, type Stack } from '../server/tables/testing.ts';
import type { Heard, Said, TablePage } from './table-page.ts';

const { values, positionals } = parseArgs({
  args: process.argv.slice(2),
  allowPositionals: true,
  options: {
    game: { type: 'string', default: '10' },
    seed: { type: 'string', default: '1' },
    cards: { type: 'string', default: '' },
    until: { type: 'string', default: 'S2C_FIRST_OUTCARDS' },
    after: { type: 'string', default: '1' },
    round: { type: 'string', default: '{}' },
    pick: { type: 'string', default: '' },
    tap: { type: 'string', default: '' },
    size: { type: 'string', default: '1334x750' },
    ratio: { type: 'string', default: '1' },
  },
});
if (positionals.length === 0) throw new Error('Name the PNG file');
const [width, height] = values.size.split('x').map(Number);
const gameType = Number(values.game);
const CHALLENGE = 50;
const STEP_SECONDS = 0.1;
/** New characters are drawn over several frames, so draw this many seconds before the screenshot. */
const DRAWN_SECONDS = 1;
/** Maximum number of steps in a hand. */
const MAX_STEPS = 5000;

const clock = new SteppedClock();
const log = { ...silentLog, error: consoleLog.error };
const server = openServer({ clock, log, random: seeded(Number(values.seed)) });
const window = { width: width!, height: height!, pixelRatio: Number(values.ratio) };
const { page, errors, close } = await openModule('tools/table-page.ts', window);

await page.route('**/settings.json', (route) =>
  route.fulfill({ body: settingsOf('generated/public')(new URL(page.url()).host) }),
);

let heard: Heard = { frames: [], answers: [] };
const link: Link = {
  send: (frame) => void heard.frames.push(Array.from(frame as Uint8Array)),
  close() {},
  onOpen: null,
  onMessage: null,
  onClose: null,
};

/** Calls a method of the page's table. */
const call = <T>(name: keyof TablePage, ...words: unknown[]): Promise<T> =>
  page.evaluate(
    ([method, given]) => {
      const { table } = globalThis as unknown as { table: Record<string, (...words: unknown[]) => T> };
      return table[method]!(...given);
    },
    [name, words] as const,
  );

/** Calls a method without waiting for it. If another error has closed the page, only that one is reported. */
const begin = (...[name, ...words]: Parameters<typeof call>): void =>
  void call(name, ...words).catch((error: unknown) => {
    if (!page.isClosed()) throw error;
  });

/** Lets time pass for client and server, and passes on their messages. */
async function pass(seconds: number, isDrawn = false): Promise<Said> {
  const given = heard;
  heard = { frames: [], answers: [] };
  clock.advance(seconds * 1000);
  const said = await call<Said>('step', seconds, given, isDrawn);
  for (const frame of said.frames) link.onMessage?.(new Uint8Array(frame));
  for (const [id, address, body] of said.calls) {
    const { pathname, search, host } = new URL(address);
    heard.answers.push([id, server.web.answer({ url: pathname + search, body, host })!]);
  }
  return said;
}

async function sitDown(): Promise<number> {
  server.connect(link);
  begin('enter');
  while (!(await call<number | null>('uid')) || !server.accounts.uids.length) await pass(STEP_SECONDS);
  const uid = await call<number>('uid');
  const room = findRoom(gameType) ?? findChallenge(gameType - CHALLENGE)!;
  server.run(() => {
    const player = server.player(uid);
    give(player, { [moneyOf(room)]: room.min * 3 });
    const round = { hearts: 3, losses: 0, score: 0, revives: 0, ...(JSON.parse(values.round) as object) };
    if (room.isChallenge) player.data('challenge').round = round;
  });
  if (values.cards) stack(server, patternOf(room.gameType), JSON.parse(values.cards) as Stack);
  await pass(1);
  begin('sitDown', gameType);
  return uid;
}

async function playUntil(uid: number, event: string, times: number): Promise<void> {
  for (let seen = 0, tries = 0; seen < times; tries++) {
    if (tries > MAX_STEPS) throw new Error(`no ${event}`);
    const { told } = await pass(STEP_SECONDS);
    seen += told.filter((one) => one === event).length;
    const advice = seen < times && adviceFor(server, uid);
    if (advice) await call('act', advice);
  }
}

async function tap(name: string): Promise<void> {
  const point = await call<{ x: number; y: number } | null>('find', name);
  if (!point) throw new Error(`"${name}" is not shown`);
  await page.mouse.click(point.x, point.y);
  await look(0.5);
}

async function look(seconds: number): Promise<void> {
  for (let left = seconds; left > STEP_SECONDS / 2; left -= STEP_SECONDS)
    await pass(STEP_SECONDS, left < DRAWN_SECONDS);
}

try {
  for (let tries = 0; (await page.title()) !== 'ready'; tries++) {
    if (tries > 300) throw new Error('the table does not open');
    await setTimeout(100);
  }
  const uid = await sitDown();
  for (const picture of positionals) {
    const [file, moment = `${values.until}+${values.after}`] = picture.split('=');
    const [, event, times = '1', after = '1', next = ''] = /^(\w+)(?:\*(\d+))?(?:\+([\d.]+))?(?:@([\w,]+))?$/.exec(
      moment,
    )!;
    await playUntil(uid, event!, Number(times));
    await look(Number(after));
    if (values.pick) {
      await call('pick', values.pick.split(',').map(Number));
      await look(0.5);
    }
    for (const name of values.tap.split(',').filter(Boolean)) await tap(name);
    await page.screenshot({ path: file!, timeout: 180_000 });
    for (const name of next.split(',').filter(Boolean)) await tap(name);
  }
} finally {
  for (const error of errors) console.error(error);
  await close();
}
