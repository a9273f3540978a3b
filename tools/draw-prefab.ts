// Draws a prefab, or a whole page, into a PNG:
//   npm run draw -- common/overlay/toast toast.png --data '{"text":"你好"}' --size 1624x750 --ratio 2 --after 1
//   npm run draw -- http://localhost:8080/ login.png --size 1334x1000 --after 3
// `data` names nodes: text for their label, or fields of the node. `after` is in seconds. Dialogs open in a lobby.

import { parseArgs } from 'node:util';
import type { Page } from 'playwright-core';
import { build } from 'vite';
import { openBrowser } from '../e2e/browser.ts';
import { openModule } from '../e2e/modules.ts';
import { openSite } from '../e2e/site.ts';
import { Visitor } from '../e2e/visitor.ts';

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

/** A screen needs its player: it opens in the lobby of a server of its own. */
async function drawScreen(prefab: string): Promise<void> {
  // The tests have built the game already.
  if (!process.env.VITEST) await build({ logLevel: 'error' });
  const site = await openSite();
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: window, deviceScaleFactor: window.pixelRatio, hasTouch: true });
  const visitor = new Visitor(page, site.url);
  await visitor.enter('豆豆');
  await visitor.reachLobby();
  const [bundle, ...names] = prefab.split('/');
  await page.evaluate(
    async ([route, data]) => {
      // What the lobby shows by itself would cover it.
      apc.ui.closeAllDialog();
      const screen = await apc.ui.waitsOpen(route as never);
      for (const [name, text] of Object.entries(data)) {
        const label = screen?.node.find(name)?.label;
        if (label) label.string = String(text);
      }
    },
    [{ bundle, path: `/${names.join('/')}` }, JSON.parse(values.data) as Record<string, unknown>] as const,
  );
  await page.waitForTimeout(Number(values.after) * 1000);
  await save(page);
  for (const error of visitor.errors) console.error(error);
  await browser.close();
  site.close();
}

async function drawPrefab(prefab: string): Promise<void> {
  const search = `?${new URLSearchParams({ prefab, data: values.data, after: values.after }).toString()}`;
  const { page, errors, close } = await openModule('tools/prefab-page.ts', { ...window, search });
  try {
    await page.waitForFunction("document.title !== ''", undefined, { timeout: 120_000 });
    const title = await page.title();
    if (title === 'screen') return await drawScreen(prefab);
    if (title === 'ready') await save(page);
    else process.exitCode = 1;
    for (const error of title === 'ready' ? errors : [title]) console.error(error);
  } finally {
    await close();
  }
}

const save = (page: Page): Promise<Buffer> => page.screenshot({ path: file, timeout: 180_000 });

await (/^https?:/.test(what) ? drawPage(what) : drawPrefab(what));
