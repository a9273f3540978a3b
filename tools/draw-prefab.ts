// Draws a prefab, or a whole page, into a PNG:
//   npm run draw -- common/overlay/toast toast.png --data '{"text":"你好"}' --size 1624x750 --ratio 2 --after 1
//   npm run draw -- http://localhost:8080/ login.png --size 1334x1000 --after 3
// `data` names nodes: text for their label, or fields of the node. `after` is in seconds.

import { parseArgs } from 'node:util';
import type { Page } from 'playwright-core';
import { openBrowser } from '../e2e/browser.ts';
import { openModule } from '../e2e/modules.ts';

const { values, positionals } = parseArgs({
  args: process.argv.slice(2),
  allowPositionals: true,
  options: {
    size: { type: 'string', default: '1334x750' },
    ratio: { type: 'string', default: '1' },
    data: { type: 'string', default: '{}' },
    after: { type: 'string', default: '0.5' },
  },
});
const [what, file] = positionals;
if (!what || !file) throw new Error('Name what to draw and the PNG file');
const [width, height] = values.size.split('x').map(Number);
const window = { width: width!, height: height!, pixelRatio: Number(values.ratio) };

async function drawPage(address: string): Promise<void> {
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: window, deviceScaleFactor: window.pixelRatio });
  page.on('pageerror', (error) => console.error(String(error)));
  await page.goto(address);
  await page.waitForTimeout(Number(values.after) * 1000);
  await save(page);
  await browser.close();
}

async function drawPrefab(prefab: string): Promise<void> {
  const search = `?${new URLSearchParams({ prefab, data: values.data, after: values.after }).toString()}`;
  const { page, errors, close } = await openModule('tools/prefab-page.ts', { ...window, search });
  try {
    await page.waitForFunction("document.title === 'ready'", undefined, { timeout: 30_000 });
    await save(page);
  } finally {
    for (const error of errors) console.error(error);
    await close();
  }
}

const save = (page: Page): Promise<Buffer> => page.screenshot({ path: file });

await (/^https?:/.test(what) ? drawPage(what) : drawPrefab(what));
