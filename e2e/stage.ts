// Runs the game for several players at a time of your choice. You control them from another shell, by sending JavaScript to
// a socket. The code can call the members of `commands`, and the answer is the value it returns.
//
//   START=2027-03-03T20:00+08:00 npm run stage
//   curl --unix-socket .cache/stage --data-binary 'await come("anna"); return tap("anna", "btn_shop")' http://stage
//
// Time stops between commands.

import fs from 'node:fs';
import { createServer } from 'node:http';
import path from 'node:path';
import { text as read } from 'node:stream/consumers';
import { inspect } from 'node:util';
import type { Node } from '#engine';
import { AccountsDatabase, AccountsFile } from '../server/database.ts';
import { type FarmOptions, settle } from '../server/farm/testing.ts';
import { award, countOf } from '../server/goods.ts';
import type { Player } from '../server/player.ts';
import { give, type Amounts } from '../server/purse.ts';
import { stack, type Stack } from '../server/tables/testing.ts';
import { openBrowser } from './browser.ts';
import { playHand } from './hand.ts';
import { Pace } from './pace.ts';
import { openSite, type TestSite } from './site.ts';
import { Visitor } from './visitor.ts';

/** SOCKET: path of the socket. DATABASE: file with existing accounts. START: initial time. */
const { SOCKET = '.cache/stage', DATABASE, START } = process.env;
const PICTURES = `${SOCKET}.pictures`;
/** Seconds per step, normally and in `leap`. */
const [STEP_SECONDS, LEAP_SECONDS] = [0.5, 60];

const pace = new Pace();
if (START) pace.clock.advance(Date.parse(START) - pace.clock.now());
const memory = new AccountsDatabase();
const openAt = async (port: number): Promise<TestSite> => {
  const opened = await openSite({ clock: pace.clock, database: DATABASE ? new AccountsFile(DATABASE) : memory }, port);
  pace.watch(opened.server);
  return opened;
};
let site = await openAt(0);
const browser = await openBrowser();
// Otherwise only the browser would exit.
process.once('SIGTERM', () => process.exit());
const visitors = new Map<string, Visitor>();
let pictures = 0;

function at(name: string): Visitor {
  const visitor = visitors.get(name);
  if (!visitor) throw new Error(`${name} is not here`);
  return visitor;
}

/** Runs in the page. Lists all visible nodes whose name or text matches, with their centre in px. */
function listNodes(pattern: string): string[] {
  const found: string[] = [];
  const window = apc.view.win_size;
  const scale = innerWidth / window.width;
  const look = (node: Node, way: string): void => {
    if (!node.active) return;
    const text = node.label?.string ?? '';
    if (new RegExp(pattern).test(`${node.name} ${text}`)) {
      const { x, y, width, height } = node.getBoundingBoxToWorld();
      const place = [(x + width / 2) * scale, (window.height - y - height / 2) * scale].map(Math.round);
      found.push(`${way}/${node.name} ${place.join(',')} ${text}`);
    }
    for (const child of node.children) look(child, `${way.split('/').slice(-2).join('/')}/${node.name}`);
  };
  look(apc.ui.stage, '');
  return found;
}

const commands = {
  pace,
  server: () => site.server,
  lines: () => site.lines,
  at,
  player(name: string): Player {
    const [uid] = site.server.accounts.find('profile', 'account', `developer ${name}`);
    if (!uid) throw new Error(`${name} has no account`);
    return site.server.player(uid);
  },
  give: (name: string, money: Amounts) => site.server.run(() => give(commands.player(name), money)),
  /** Gives a player goods for the bag or the warehouse. Returns the new amount. */
  goods: (name: string, id: number, num = 0): number =>
    site.server.run(() => {
      const player = commands.player(name);
      if (num > 0) award(player, [{ id, num }]);
      return countOf(player, id);
    }),
  /**
   * Gives a new player a farm with its first fields: `farm("anna", { exp: 5000, bag: { 10000: 50 } })`. The lobby has no
   * button for the farm until the first task is done; use `ev("anna", "void apc.moduleDispatcher.toManor()")`.
   */
  async farm(name: string, options?: FarmOptions): Promise<string> {
    site.server.run(() => settle(commands.player(name), options));
    return commands.reload(name);
  },
  /** Sets the cards of the next hand, in the order of the seats. */
  deal: (pattern: number, cards: Stack) => stack(site.server, pattern, cards),
  now: () => new Date(pace.clock.now() + 8 * 3_600_000).toISOString().slice(0, 19),

  /** Opens the lobby for a player in a window of this size. `anna@tablet` is a second device of `anna`. */
  async come(name: string, width = 1067, height = 600, way = ''): Promise<string> {
    const page = await browser.newPage({ viewport: { width, height }, hasTouch: true });
    page.setDefaultTimeout(0);
    await pace.hold(page, true);
    const visitor = new Visitor(page, site.url + way, pace);
    visitors.set(name, visitor);
    await visitor.enter(name.split('@')[0]);
    await visitor.reachLobby();
    await visitor.pass(2);
    return commands.shot(name);
  },
  async leave(name: string): Promise<void> {
    await at(name).leave();
    visitors.delete(name);
  },
  async reload(name: string): Promise<string> {
    await at(name).enter();
    await commands.pass(4);
    return commands.shot(name);
  },
  /** Taps nodes one after another, by name or text. Closes pop-ups in the way. */
  async tap(name: string, ...steps: string[]): Promise<string> {
    for (const step of steps) {
      await at(name).tap(step);
      await commands.pass(1);
    }
    return commands.shot(name);
  },
  /** In px. */
  async touch(name: string, x: number, y: number, times = 1): Promise<string> {
    for (let i = 0; i < times; i++) {
      // Two taps can't come within one frame.
      if (i > 0) await pace.pass(0.1);
      await at(name).page.touchscreen.tap(x, y);
    }
    await commands.pass(1);
    return commands.shot(name);
  },
  async drag(name: string, from: [number, number], to: [number, number], steps = 8): Promise<string> {
    const { mouse } = at(name).page;
    await mouse.move(...from);
    await mouse.down();
    for (let i = 1; i <= steps; i++) {
      await mouse.move(from[0] + ((to[0] - from[0]) * i) / steps, from[1] + ((to[1] - from[1]) * i) / steps);
      await pace.pass(0.05);
    }
    await mouse.up();
    await commands.pass(1);
    return commands.shot(name);
  },
  async type(name: string, text: string): Promise<void> {
    await at(name).page.keyboard.type(text);
  },
  /** Plays a hand to its end for each of these players, as the game suggests. */
  hand: (...names: string[]) => Promise.all(names.map((name) => playHand(at(name)))),
  texts: (name: string) => at(name).texts(),
  nodes: (name: string, pattern = '.') => at(name).page.evaluate(listNodes, pattern),
  ev: (name: string, code: string) => at(name).page.evaluate(code),
  /** Takes a screenshot of what the player sees. */
  async shot(name: string): Promise<string> {
    const { page } = at(name);
    fs.mkdirSync(PICTURES, { recursive: true });
    await page.evaluate(() => {
      globalThis.isDrawn = true;
      dispatchEvent(new globalThis.Event('resize'));
    });
    await pace.pass(0.2);
    const file = path.join(PICTURES, `${String(++pictures).padStart(3, '0')}-${name}.png`);
    await page.screenshot({ path: file });
    await page.evaluate(() => void (globalThis.isDrawn = false));
    return path.resolve(file);
  },
  async pass(seconds: number): Promise<void> {
    for (let left = seconds; left > 0; left -= STEP_SECONDS) await pace.pass(Math.min(left, STEP_SECONDS));
  },
  /** Lets hours pass, also for the pages. */
  async leap(hours: number): Promise<string> {
    for (let left = hours * 3600; left > 0; left -= LEAP_SECONDS) await pace.pass(Math.min(left, LEAP_SECONDS));
    return commands.now();
  },
  async sleep(name: string): Promise<void> {
    await pace.fallAsleep(at(name).page);
  },
  async wake(name: string): Promise<string> {
    await pace.wake(at(name).page);
    await commands.pass(3);
    return commands.shot(name);
  },
  cut: (name: string) => site.server.connectionOf(commands.player(name).uid)?.close(),
  /** Stops the server and restarts it after this many seconds. */
  async restart(seconds = 3): Promise<void> {
    const port = Number(new URL(site.url).port);
    site.close();
    await commands.pass(seconds);
    site = await openAt(port);
  },
  /** Errors of all pages since the last call. */
  errs: () =>
    [...visitors].flatMap(([name, { errors }]) => errors.splice(0).map((error) => `${name}: ${error.slice(0, 600)}`)),
};

const names = Object.keys(commands);
const run = async (code: string): Promise<unknown> =>
  (Object.getPrototypeOf(run) as { constructor: FunctionConstructor }).constructor(
    ...names,
    code,
  )(...Object.values(commands));

fs.mkdirSync(path.dirname(SOCKET), { recursive: true });
fs.rmSync(SOCKET, { force: true });
createServer(async (request, response) => {
  try {
    const answer = await run(await read(request));
    response.end(typeof answer === 'string' ? answer : inspect(answer, { depth: 6, maxArrayLength: 400 }));
  } catch (error) {
    response.end(error instanceof Error ? error.message : String(error));
  }
}).listen(SOCKET, () => console.log(`ready: ${SOCKET}`));
