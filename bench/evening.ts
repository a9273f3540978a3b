// Two evenings of one player: cards, shop, bag, ranks and farm. Prints what the eye notices on a phone that is four times
// slower than this machine: single long frames, what the player did then, and whether the second evening needs more memory.
// Times are the processor's own, so that other work on the machine doesn't count. HANDS changes the hands of an evening.

import path from 'node:path';
import { openBrowser } from '../e2e/browser.ts';
import { playHand } from '../e2e/hand.ts';
import { openSite } from '../e2e/site.ts';
import { Visitor } from '../e2e/visitor.ts';
import { addFields } from '../server/farm/testing.ts';
import { seeded } from '../server/random.ts';

const SLOWER = 4;
/** Room for new objects as on a phone with 4 GB. A machine with more gives more, and takes it back in one long frame. */
const PHONE = '--js-flags=--max-semi-space-size=8';
/** Milliseconds of a slow phone that are worth a line. */
const LONG = 50;
const HANDS = Number(process.env.HANDS ?? 3);

/** Nobody minds what the browser does then. */
const REST = 'rests';
const OPENS = 'opens ';

/** What the browser did, with microseconds of its own clock and of the processor. */
interface Event {
  name: string;
  ts: number;
  dur?: number;
  tdur?: number;
  /** What of this time was the processor's own. Its clock sometimes counts more than has passed. */
  took: number;
  pid: number;
  tid: number;
  args: { data?: { message?: string; functionName?: string; url?: string } };
}

const site = await openSite({ random: seeded(1) });
const browser = await openBrowser(PHONE);
const device = await browser.newContext({ viewport: { width: 640, height: 360 }, hasTouch: true });

/** Makes the account, and leaves it with a farm. */
async function visitBefore(): Promise<void> {
  const visitor = new Visitor(await device.newPage(), site.url);
  await visitor.enter('otto');
  await visitor.reachLobby();
  const player = site.server.playersOnline.at(-1)!;
  site.server.run(() => {
    player.data('tasks').main = 40;
    addFields(player);
  });
  await visitor.leave();
}

// In a page of its own, since a browser's memory grows with each page that it has shown.
await visitBefore();
const visitor = new Visitor(await device.newPage(), site.url);
const { page } = visitor;
const devtools = await page.context().newCDPSession(page);
const tracing = await browser.newBrowserCDPSession();
const events: Event[] = [];
tracing.on('Tracing.dataCollected', ({ value }) => {
  for (const event of value as unknown as Event[]) {
    event.took = Math.min(event.dur ?? 0, event.tdur ?? 0);
    events.push(event);
  }
});

/** What comes now is noted under this name. */
async function does(step: string, ...taps: string[]): Promise<void> {
  await page.evaluate((name) => console.timeStamp(name), step);
  for (const tap of taps) await visitor.tap(tap);
  await page.waitForTimeout(1500);
}

/** What a player opens in the lobby, and how he leaves it. */
const SCREENS = { btn_shop: 'btn_quit', btn_bag: 'btn_close', btn_task: 'btn_close', 排行榜: 'btn_quit' };

async function playCards(): Promise<void> {
  if (HANDS === 0) return;
  await does('sits down', '快速开始');
  for (let hand = 1; hand <= HANDS; hand++) {
    await does('plays');
    await playHand(visitor);
    await does('looks at the result');
    if (hand < HANDS) await does('plays on', 'btn_next');
  }
  await does('leaves the table', 'btn_quitRoom');
  await visitor.reachLobby();
}

/** Over the meadow: a finger that rests on a building would lift it. */
async function pan(): Promise<void> {
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', x?: number): Promise<unknown> =>
    devtools.send('Input.dispatchTouchEvent', { type, touchPoints: x === undefined ? [] : [{ x, y: 60 }] });
  await touch('touchStart', 320);
  for (let x = 300; x > 100; x -= 20) await touch('touchMove', x);
  await touch('touchEnd');
}

async function tendFarm(): Promise<void> {
  await does('goes to the farm', 'btn_manor');
  await page.waitForFunction(() => apc.game.SCENE === 7);
  await visitor.find('btn_build');
  await does('pans the farm');
  for (let i = 0; i < 3; i++) await pan();
  await does(`${OPENS}the warehouse`, 'btn_wareHouse');
  await does('closes the warehouse', 'btn_close');
  await does('looks what to build', 'btn_build');
  await does('returns from the farm');
  await page.evaluate(() => apc.manor!.exit());
  await visitor.reachLobby();
  await does('stands in the lobby');
}

async function spendEvening(): Promise<void> {
  await playCards();
  for (const [open, close] of Object.entries(SCREENS)) {
    await does(OPENS + open, open);
    await does(`closes ${open}`, close);
  }
  await tendFarm();
}

const MB = 1_000_000;

/** What the browser has compiled so far. It goes on compiling what is used often, evening after evening. */
async function compiledCode(): Promise<number> {
  const chunks: string[] = [];
  const take = ({ chunk }: { chunk: string }): void => void chunks.push(chunk);
  devtools.on('HeapProfiler.addHeapSnapshotChunk', take);
  await devtools.send('HeapProfiler.takeHeapSnapshot', {});
  devtools.off('HeapProfiler.addHeapSnapshotChunk', take);
  const { snapshot, nodes } = JSON.parse(chunks.join('')) as {
    snapshot: { meta: { node_fields: string[]; node_types: [string[]] } };
    nodes: number[];
  };
  const { node_fields: fields, node_types: types } = snapshot.meta;
  const [type, size, code] = [fields.indexOf('type'), fields.indexOf('self_size'), types[0].indexOf('code')];
  let sum = 0;
  for (let i = 0; i < nodes.length; i += fields.length) if (nodes[i + type] === code) sum += nodes[i + size]!;
  return sum;
}

async function tellMemory(evening: string): Promise<void> {
  await does(REST);
  await devtools.send('HeapProfiler.collectGarbage');
  const { usedSize } = await devtools.send('Runtime.getHeapUsage');
  console.log(`evening, memory after the ${evening} one, MB: ${(usedSize / MB).toFixed(1)}`);
  const own = usedSize - (await compiledCode());
  console.log(`evening, of this without compiled code, MB: ${(own / MB).toFixed(1)}`);
}

/** What took most of this time: the innermost event that fills half of the one around it. */
function causeOf(task: Event, inside: readonly Event[]): string {
  const later = inside.filter((one) => one.ts >= task.ts && one.ts < task.ts + task.dur! && one !== task);
  const largest = later.reduce<Event | null>((most, one) => (one.took > (most?.took ?? 0) ? one : most), null);
  if (largest && largest.took > task.took / 2) return causeOf(largest, later);
  const { functionName = '', url = '' } = task.args.data ?? {};
  return [task.name, functionName, path.basename(url)].filter(Boolean).join(' ');
}

function report(): void {
  const steps = events.filter(({ name }) => name === 'TimeStamp').sort((a, b) => a.ts - b.ts);
  const [{ pid, tid } = { pid: 0, tid: 0 }] = steps;
  const own = events.filter((event) => event.pid === pid && event.tid === tid && event.dur);
  let slowest = { ms: 0, step: '' };
  for (const task of own) {
    if (task.name !== 'RunTask') continue;
    const step = steps.findLast((one) => one.ts <= task.ts)?.args.data?.message ?? 'arrives';
    const ms = (task.took / 1000) * SLOWER;
    if (step.startsWith(OPENS) && ms > slowest.ms) slowest = { ms, step };
    if (ms < LONG || step === REST) continue;
    console.log(`evening, long frame while one ${step}, ms: ${ms.toFixed(0)} (${causeOf(task, own)})`);
  }
  console.log(`evening, longest frame of a dialog that one ${slowest.step}, ms: ${slowest.ms.toFixed(0)}`);
}

try {
  const includedCategories = ['devtools.timeline', 'disabled-by-default-devtools.timeline'];
  await tracing.send('Tracing.start', {
    transferMode: 'ReportEvents',
    traceConfig: { includedCategories, recordMode: 'recordAsMuchAsPossible' },
  });
  await visitor.enter();
  await visitor.reachLobby();
  await does('stands in the lobby');
  for (const evening of ['first', 'second']) {
    await spendEvening();
    await tellMemory(evening);
  }
  const ended = new Promise<void>((done) => void tracing.once('Tracing.tracingComplete', () => done()));
  await tracing.send('Tracing.end');
  await ended;
  report();
} finally {
  for (const error of visitor.errors) console.error(error);
  await browser.close();
  site.close();
}
