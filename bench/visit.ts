// What a first visit transfers until the login scene stands, in kilobytes. The scene says so with the mark "login".

import path from 'node:path';
import { openBrowser } from '../e2e/browser.ts';
import { openSite } from './site.ts';

/** Without the mark, the visit ends when nothing has loaded for so long. */
const QUIET = 1500;
const LONGEST = 30_000;

const site = await openSite();
const browser = await openBrowser();
try {
  // A usual laptop: its screen wants the sharper pictures.
  const page = await browser.newPage({ viewport: { width: 1440, height: 900 }, deviceScaleFactor: 2 });
  const network = await page.context().newCDPSession(page);
  await network.send('Network.enable');
  const kinds = new Map<string, string>();
  const bytes = new Map<string, number>();
  let last = Date.now();
  network.on('Network.responseReceived', ({ requestId, response }) => {
    const { pathname } = new URL(response.url);
    kinds.set(requestId, path.extname(pathname).slice(1) || 'html');
  });
  network.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
    const kind = kinds.get(requestId) ?? 'other';
    bytes.set(kind, (bytes.get(kind) ?? 0) + encodedDataLength);
    last = Date.now();
  });
  const start = Date.now();
  await page.goto(site.url);
  const stands = () => page.evaluate(() => performance.getEntriesByName('login').length > 0);
  while (!(await stands()) && Date.now() - last < QUIET && Date.now() - start < LONGEST) await page.waitForTimeout(50);

  let sum = 0;
  for (const [kind, size] of bytes) {
    console.log(`first visit, ${kind} KB: ${(size / 1000).toFixed(0)}`);
    sum += size;
  }
  console.log(`first visit KB: ${(sum / 1000).toFixed(0)}`);
} finally {
  await browser.close();
  site.close();
}
