// From the tap on the login to a lobby that takes taps, and on to all its parts in place, which takes them 0.3 s to slide in.

import { openBrowser } from '../e2e/browser.ts';
import { Visitor } from '../e2e/visitor.ts';
import { openSite } from './site.ts';

const site = await openSite();
const browser = await openBrowser();
try {
  // One browser with its caches.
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
