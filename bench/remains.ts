// Measures a page's memory before and after each of three evenings. The browser normally keeps adding optimised copies of
// code that runs often; here it makes none, so that only the page's own memory counts.

import { openBrowser } from '../e2e/browser.ts';
import { Pace } from '../e2e/pace.ts';
import { openSite } from '../e2e/site.ts';
import { Visitor } from '../e2e/visitor.ts';
import { seeded } from '../server/random.ts';
import { makeFarmer, spendEvening } from './spendEvening.ts';

const pace = new Pace();
/** Each evening deals the same cards. */
let random = seeded(1);
const site = await openSite({ clock: pace.clock, random: () => random() });
pace.watch(site.server);
const browser = await openBrowser('--js-flags=--no-opt --no-maglev --no-sparkplug --no-lazy-feedback-allocation');
const device = await browser.newContext({ viewport: { width: 640, height: 360 }, hasTouch: true });

async function open(): Promise<Visitor> {
  const page = await device.newPage();
  page.setDefaultTimeout(0);
  await pace.hold(page);
  return new Visitor(page, site.url, pace);
}

try {
  await makeFarmer(await open(), site.server);
  const visitor = await open();
  const devtools = await visitor.page.context().newCDPSession(visitor.page);
  await visitor.enter();
  await visitor.reachLobby();
  const measure = async (when: string): Promise<void> => {
    // Logged objects would stay in memory for the developer tools.
    await devtools.send('Runtime.discardConsoleEntries');
    await devtools.send('HeapProfiler.collectGarbage');
    const { usedSize } = await devtools.send('Runtime.getHeapUsage');
    console.log(`evening, memory ${when}, MB: ${(usedSize / 1_000_000).toFixed(2)}`);
  };
  await visitor.pass(5);
  await measure('before the first one');
  for (const evening of ['first', 'second', 'third']) {
    random = seeded(1);
    await spendEvening(visitor, async (_, ...taps) => {
      for (const tap of taps) await visitor.tap(tap);
      await visitor.pass(5); // the farm's clouds take this long
    });
    await measure(`after the ${evening} one`);
  }
  for (const error of visitor.errors) console.error(error);
} finally {
  await browser.close();
  site.close();
}
