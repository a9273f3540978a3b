// Opens a single module of the client on an empty page, for screenshots and benchmarks of the scene layer.

import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import path from 'node:path';
import type { Browser, Page } from 'playwright-core';
import sirv from 'sirv';
import { build } from 'vite';
import { openBrowser } from './browser.ts';

export interface ModulePage {
  browser: Browser;
  page: Page;
  /** Errors and warnings of the page and its console. */
  errors: string[];
  close(): Promise<void>;
}

export interface Window {
  width: number;
  height: number;
  pixelRatio?: number;
  /** Value of `location.search` for the module. */
  search?: string;
  /** Called before the page opens. */
  prepare?: (browser: Browser) => Promise<void>;
}

/** Performance messages of the graphics driver. */
const REMARK = /GL Driver Message .*Performance/;

const HTML = (file: string): string => `<!doctype html>
<html lang="zh-CN">
  <head>
    <meta charset="utf-8" />
    <base href="/" />
    <link rel="icon" href="data:," />
    <style>body { margin: 0; overflow: hidden; background: #0f4a3f; }</style>
  </head>
  <body><script type="module" src="/${file}"></script></body>
</html>`;

const built = new Map<string, Promise<string>>();

/** Builds a page that contains only this module. Returns its folder. */
function buildPage(file: string): Promise<string> {
  const make = async (): Promise<string> => {
    const outDir = path.resolve('.cache/pages', path.basename(file, path.extname(file)));
    const id = path.resolve('e2e/page.html');
    await build({
      mode: 'page',
      logLevel: 'error',
      publicDir: false,
      build: { outDir, emptyOutDir: true, minify: false, rolldownOptions: { input: id } },
      plugins: [
        {
          name: 'page',
          resolveId: (source) => (source === id ? id : null),
          load: (source) => (source === id ? HTML(file) : null),
        },
      ],
    });
    return outDir;
  };
  const known = built.get(file) ?? make();
  built.set(file, known);
  return known;
}

/** Opens a module in a browser window. */
export async function openModule(file: string, window: Window): Promise<ModulePage> {
  const { width, height, pixelRatio = 1, search = '', prepare } = window;
  const outDir = await buildPage(file);
  const folders = [sirv(outDir, { dev: true }), sirv('generated/public', { dev: true })];
  const server = createServer((request, response) =>
    folders[0]!(request, response, () => folders[1]!(request, response)),
  );
  await new Promise<void>((done) => server.listen(0, '127.0.0.1', done));
  const browser = await openBrowser();
  await prepare?.(browser);
  const page = await browser.newPage({ viewport: { width, height }, deviceScaleFactor: pixelRatio });
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(error.stack ?? String(error)));
  page.on('console', (message) => {
    if (!['error', 'warning'].includes(message.type()) || REMARK.test(message.text())) return;
    errors.push(message.text());
  });
  await page.goto(`http://127.0.0.1:${(server.address() as AddressInfo).port}/e2e/page.html${search}`);
  return {
    browser,
    page,
    errors,
    async close() {
      await browser.close();
      server.close();
    },
  };
}
