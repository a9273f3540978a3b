// Measures the time from the login to a lobby that reacts to taps, and until all its parts have slid into place, which takes
// them 0.3 s.

import { openBrowser } from '../e2e/browser.ts';
import { Visitor } from '../e2e/visitor.ts';
import { openSite } from './site.ts';

const site = await openSite();
const browser = await openBrowser();
try {
  // One browser, so that its caches are kept.
  const device = await browser.newContext({ viewport: { width: 534, height: 300 }, hasTouch: true });
  for (const visit of ['first', 'second']) {
    const visitor = new Visitor(await device.newPage(), site.url);
    await visitor.enter();
    await visitor.page.waitForFunction("performance.getEntriesByName('lobby').length > 0", undefined, {
      timeout: 60_000,
    });
    const [entered, ready, shown] = await visitor.page.evaluate(() =>
      ['entered', 'ready', 'lobby'].map((name) => performance.getEntriesByName(name)[0]!.startTime),
    );
    console.log(`${visit} visit, login tapped to lobby that takes taps, ms: ${(ready! - entered!).toFixed(0)}`);
    console.log(`${visit} visit, login tapped to lobby shown, ms: ${(shown! - entered!).toFixed(0)}`);
    await visitor.leave();
  }
} finally {
  await browser.close();
  site.close();
}
