// Measures what a first visit downloads, in kilobytes: until the first screen, and until the lobby.

import { openBrowser } from '../e2e/browser.ts';
import { Visitor } from '../e2e/visitor.ts';
import { DEVICES, weigh } from '../e2e/weight.ts';
import { openSite } from './site.ts';

const site = await openSite();
const browser = await openBrowser();
try {
  for (const [device, options] of Object.entries(DEVICES)) {
    const visitor = new Visitor(await browser.newPage(options), site.url);
    for (const [place, bytes] of Object.entries(await weigh(visitor)))
      console.log(`first visit, ${device}, until the ${place}, KB: ${(bytes / 1000).toFixed(0)}`);
    await visitor.leave();
  }
} finally {
  await browser.close();
  site.close();
}
