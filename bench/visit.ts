// What a first visit transfers, in kilobytes: until the first screen stands, and until the lobby does.

import { openBrowser } from '../e2e/browser.ts';
import { Visitor } from '../e2e/visitor.ts';
import { openSite } from './site.ts';

/** A usual laptop wants the sharper pictures; a cheap phone has enough of the others. */
const DEVICES = {
  laptop: { viewport: { width: 1440, height: 900 }, deviceScaleFactor: 2, hasTouch: true },
  'cheap phone': { viewport: { width: 800, height: 360 }, deviceScaleFactor: 2, hasTouch: true },
};
const MARKS = { 'first screen': 'stage', lobby: 'arrived' };

const site = await openSite();
const browser = await openBrowser();
try {
  for (const [device, options] of Object.entries(DEVICES)) {
    const visitor = new Visitor(await browser.newPage(options), site.url);
    await visitor.page.addInitScript(() => performance.setResourceTimingBufferSize(10_000));
    await visitor.enter();
    await visitor.reachLobby();
    await visitor.page.waitForFunction(() => performance.getEntriesByName('arrived').length > 0);
    const sums = await visitor.page.evaluate((marks) => {
      const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
      const until = (mark: string): number => performance.getEntriesByName(mark)[0]!.startTime;
      const sum = (end: number): number =>
        files.reduce((all, file) => all + (file.responseEnd <= end ? file.transferSize : 0), 0);
      return marks.map((mark) => sum(until(mark)));
    }, Object.values(MARKS));
    for (const [index, place] of Object.keys(MARKS).entries())
      console.log(`first visit, ${device}, until the ${place}, KB: ${(sums[index]! / 1000).toFixed(0)}`);
    await visitor.leave();
  }
} finally {
  await browser.close();
  site.close();
}
