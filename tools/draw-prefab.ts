// Draws a prefab or a web page to a PNG file:
//   npm run draw -- common/overlay/toast toast.png --data '{"text":"你好"}' --size 1624x750 --ratio 2 --after 1
//   npm run draw -- http://localhost:8080/ login.png --size 1334x1000 --after 3
// `data` sets the text of a label, or fields of a node, by node name. `after` is the delay in seconds. Dialogs open in a
// lobby. This is faster while `npm run dev` is running.

import fs from 'node:fs';
import { parseArgs } from 'node:util';
import type { Page } from 'playwright-core';
import { build } from 'vite';
import { openBrowser } from '../e2e/browser.ts';
import { openModule } from '../e2e/modules.ts';
import { openSite, type TestSite } from '../e2e/site.ts';
import { Visitor } from '../e2e/visitor.ts';
import { DEV_ADDRESS } from './local-server.ts';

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

/** URL of `npm run dev` if it is running in this folder. */
async function developmentPage(): Promise<string | null> {
  const url = fs.existsSync(DEV_ADDRESS) ? fs.readFileSync(DEV_ADDRESS, 'utf8') : '';
  const isThere = url !== '' && (await fetch(url).catch(() => null))?.ok;
  return isThere ? url : null;
}

/** Starts a separate server with the current build. */
async function openBuilt(): Promise<TestSite> {
  // In tests, the game is already built.
  if (!process.env.VITEST) await build({ logLevel: 'error' });
  return openSite();
}

/** Draws a screen, which needs a player and therefore opens in a lobby. Returns false if the prefab isn't a screen. */
async function drawScreen(prefab: string, running: string | null): Promise<boolean> {
  const site = running ? null : await openBuilt();
  const browser = await openBrowser();
  const page = await browser.newPage({ viewport: window, deviceScaleFactor: window.pixelRatio, hasTouch: true });
  const visitor = new Visitor(page, running ?? site!.url);
  await visitor.enter('豆豆');
  await visitor.reachLobby();
  await visitor.waitForFonts();
  const [bundle, ...names] = prefab.split('/');
  const isScreen = await page.evaluate(
    async ([route, data]) => {
      // Close the pop-ups of the lobby, which would cover the screen.
      apc.ui.closeAllDialog();
      const screen = await apc.ui.waitsOpen(route as never);
      for (const [name, text] of Object.entries(data)) {
        const label = screen?.node.find(name)?.label;
        if (label) label.string = String(text);
      }
      return screen !== null;
    },
    [{ bundle, path: `/${names.join('/')}` }, JSON.parse(values.data) as Record<string, unknown>] as const,
  );
  await page.waitForTimeout(Number(values.after) * 1000);
  if (isScreen) await save(page);
  for (const error of visitor.errors) console.error(error);
  await browser.close();
  site?.close();
  return isScreen;
}

async function drawPrefab(prefab: string): Promise<void> {
  const running = await developmentPage();
  const mayBeScreen = fs.readFileSync(`assets/${prefab}.tsx`, 'utf8').includes('Dialog');
  if (running && mayBeScreen && (await drawScreen(prefab, running))) return;
  const search = `?${new URLSearchParams({ prefab, data: values.data, after: values.after }).toString()}`;
  const { page, errors, close } = await openModule('tools/prefab-page.ts', { ...window, search });
  try {
    await page.waitForFunction("document.title !== ''", undefined, { timeout: 120_000 });
    const title = await page.title();
    if (title === 'screen') {
      await drawScreen(prefab, null);
      return;
    }
    if (title === 'ready') await save(page);
    else process.exitCode = 1;
    for (const error of title === 'ready' ? errors : [title]) console.error(error);
  } finally {
    await close();
  }
}

const save = (page: Page): Promise<Buffer> => page.screenshot({ path: file, timeout: 180_000 });

await (/^https?:/.test(what) ? drawPage(what) : drawPrefab(what));
