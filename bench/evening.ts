// Two evenings of one player: cards, shop, bag, ranks and farm. Prints what the eye notices on a phone that is four times
// slower than this machine: single long frames, and what the player did then. Times are the processor's own, so that other
// work on the machine doesn't count. HANDS changes the hands of an evening.

import path from 'node:path';
import { openBrowser } from '../e2e/browser.ts';
import { openSite } from '../e2e/site.ts';
import { Visitor } from '../e2e/visitor.ts';
import { seeded } from '../server/random.ts';
import { makeFarmer, OPENS, spendEvening } from './spendEvening.ts';
import { type Event, Trace } from './trace.ts';

const SLOWER = 4;
/**
 * Room for new objects as on a phone with 4 GB. A machine with more gives more, and takes it back in one long frame. No memory
 * goes back to the system while the player thinks: a virtual machine takes many times as long for each page as a phone.
 */
const PHONE = '--js-flags=--max-semi-space-size=8 --no-memory-reducer';
/** Milliseconds of a slow phone that are worth a line. */
const LONG = 50;

/** What the page marks by itself: from here on no loading bar tells the player to wait. */
const ARRIVED = 'arrived';

const site = await openSite({ random: seeded(1) });
const browser = await openBrowser(PHONE);
const device = await browser.newContext({ viewport: { width: 640, height: 360 }, hasTouch: true });

// In a page of its own, since a browser's memory grows with each page that it has shown.
await makeFarmer(new Visitor(await device.newPage(), site.url), site.server);
const visitor = new Visitor(await device.newPage(), site.url);
const { page } = visitor;

/** What comes now is noted under this name. */
async function does(step: string, ...taps: string[]): Promise<void> {
  await page.evaluate((name) => console.timeStamp(name), step);
  for (const tap of taps) await visitor.tap(tap);
  await page.waitForTimeout(1500);
}

/** What took most of this time: the innermost event that fills half of the one around it. */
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
    if (ms < LONG) continue;
    console.log(`evening, long frame while one ${step}, ms: ${ms.toFixed(0)} (${causeOf(task, own)})`);
  }
  console.log(`evening, longest frame of a dialog that one ${slowest.step}, ms: ${slowest.ms.toFixed(0)}`);
}

try {
  const trace = await Trace.begin(browser);
  // The browser itself slows the page down. What the game does in small pieces stays small then, as on a phone.
  await (await page.context().newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: SLOWER });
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
