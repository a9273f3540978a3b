// Two evenings of one player: cards, shop, bag, rankings and farm. Prints what is visible on a phone four times slower than
// this machine: single long frames, and what the player did then. Only the processor's own time counts, so other load on the
// machine doesn't matter. HANDS sets the number of hands.

import path from 'node:path';
import { openBrowser } from '../e2e/browser.ts';
import { openSite } from '../e2e/site.ts';
import { Visitor } from '../e2e/visitor.ts';
import { seeded } from '../server/random.ts';
import { makeFarmer, OPENS, spendEvening } from './spendEvening.ts';
import { type Event, Trace } from './trace.ts';

const CPU_SLOWDOWN = 4;
/**
 * Memory for new objects as on a phone with 4 GB; with more, the browser would collect garbage rarely and in one long frame.
 * No memory is returned to the system between taps, as getting it back takes much longer in a virtual machine than on a
 * phone.
 */
const PHONE = '--js-flags=--max-semi-space-size=8 --no-memory-reducer';
/** Tasks that take at least this many milliseconds on a slow phone are printed. */
const LONG_TASK_MS = 50;

/** The page's own mark for the moment when the last loading bar has gone. */
const ARRIVED = 'arrived';

const site = await openSite({ random: seeded(1) });
const browser = await openBrowser(PHONE);
const device = await browser.newContext({ viewport: { width: 640, height: 360 }, hasTouch: true });

// In a page of its own, as a browser's memory grows with each page that it has shown.
await makeFarmer(new Visitor(await device.newPage(), site.url), site.server);
const visitor = new Visitor(await device.newPage(), site.url);
const { page } = visitor;

/** Names the next step of the evening, taps, and waits. */
async function does(step: string, ...taps: string[]): Promise<void> {
  await page.evaluate((name) => console.timeStamp(name), step);
  for (const tap of taps) await visitor.tap(tap);
  await page.waitForTimeout(1500);
}

/** The cause of a long task: the innermost event that takes at least half of the time of the one around it. */
function causeOf(task: Event, inside: readonly Event[]): string {
  const later = inside.filter((one) => one.ts >= task.ts && one.ts < task.ts + task.dur! && one !== task);
  const largest = later.reduce<Event | null>((most, one) => (one.took > (most?.took ?? 0) ? one : most), null);
  if (largest && largest.took > task.took / 2) return causeOf(largest, later);
  const { functionName = '', url = '' } = task.args.data ?? {};
  return [task.name, functionName, path.basename(url)].filter(Boolean).join(' ');
}

function report(events: readonly Event[]): void {
  const steps = events.filter(({ name }) => name === 'TimeStamp').sort((a, b) => a.ts - b.ts);
  const [{ pid, tid } = { pid: 0, tid: 0 }] = steps;
  const arrived = events.find((event) => event.pid === pid && event.name === ARRIVED)?.ts ?? Infinity;
  const own = events.filter((event) => event.pid === pid && event.tid === tid && event.dur);
  let slowest = { ms: 0, step: '' };
  for (const task of own) {
    if (task.name !== 'RunTask') continue;
    const arriving = task.ts < arrived ? 'waits for the loading bar' : 'sees the lobby come in';
    const step = steps.findLast((one) => one.ts <= task.ts)?.args.data?.message ?? arriving;
    const ms = task.took / 1000;
    if (step.startsWith(OPENS) && ms > slowest.ms) slowest = { ms, step };
    if (ms < LONG_TASK_MS) continue;
    console.log(`evening, long frame while one ${step}, ms: ${ms.toFixed(0)} (${causeOf(task, own)})`);
  }
  console.log(`evening, longest frame of a dialog that one ${slowest.step}, ms: ${slowest.ms.toFixed(0)}`);
}

try {
  const trace = await Trace.begin(browser);
  // The browser slows the page down itself, so that work which the game splits by time is split as on a phone.
  await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN });
  await visitor.enter();
  await visitor.reachLobby();
  await does('stands in the lobby');
  for (let evening = 1; evening <= 2; evening++) await spendEvening(visitor, does);
  report(await trace.end());
} finally {
  for (const error of visitor.errors) console.error(error);
  await browser.close();
  site.close();
}
