// Compares screenshots with stored pictures. UPDATE_PICTURES=1 replaces the stored ones; look at the result before
// committing.

import { writeFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import sharp from 'sharp';
import { afterEach, expect, test } from 'vitest';
import { openModule, type ModulePage, type Window } from './modules.ts';

let opened: ModulePage | null = null;
afterEach(async () => {
  await opened?.close();
  opened = null;
});

async function open(file: string, window: Window): Promise<Page> {
  opened = await openModule(file, window);
  await opened.page.waitForFunction("document.title === 'ready'", undefined, { timeout: 120_000 });
  return opened.page;
}

/** Average colours of 8 × 8 px blocks, since edges and fonts differ slightly between machines. */
async function blocksOf(picture: Buffer | string): Promise<Buffer> {
  const image = sharp(picture).removeAlpha();
  const { width } = await image.metadata();
  return image
    .resize(Math.round(width / 8), null, { kernel: 'linear' })
    .raw()
    .toBuffer();
}

async function differenceTo(file: string, picture: Buffer): Promise<number> {
  if (process.env.UPDATE_PICTURES) writeFileSync(file, picture);
  const [right, present] = await Promise.all([blocksOf(file), blocksOf(picture)]);
  return Math.max(...right.map((value, i) => Math.abs(value - present[i]!)));
}

const loseContext = (page: Page): Promise<void> =>
  page.evaluate(async () => {
    const canvas = document.querySelector('canvas')!;
    const context = canvas.getContext('webgl2')!.getExtension('WEBGL_lose_context')!;
    const restored = new Promise((done) => canvas.addEventListener('webglcontextrestored', done));
    context.loseContext();
    setTimeout(() => context.restoreContext(), 50);
    await restored;
  });

test.each([1, 2])(
  'draws pictures, masks, effects and text at pixel ratio %i, also after a lost WebGL context',
  async (pixelRatio) => {
    const page = await open('e2e/features.ts', { width: 860, height: 400, pixelRatio });
    const file = `e2e/pictures/features-${pixelRatio}.png`;
    expect(await differenceTo(file, await page.screenshot({ timeout: 180_000 }))).toBeLessThan(24);
    await loseContext(page);
    await page.waitForTimeout(100);
    expect(await differenceTo(file, await page.screenshot({ timeout: 180_000 }))).toBeLessThan(24);
    expect(opened!.errors).toEqual([]);
  },
);

test('scrolls a panel, accepts Chinese input, and fits a resized window', async () => {
  const page = await open('e2e/panel.tsx', { width: 1334, height: 750 });
  const read = <T>(what: string): Promise<T> => page.evaluate(`director.scene.getChildByName('Canvas').${what}`);
  await page.mouse.move(500, 560);
  await page.mouse.down();
  for (let y = 520; y >= 240; y -= 40) await page.mouse.move(500, y);
  await page.mouse.up();
  await page.waitForFunction(
    "director.scene.getChildByName('Canvas').find('panel/nd_main/list/view/content').children[0].find('name').label.string !== '1. 豆豆小能手'",
  );

  await page.mouse.click(880, 280);
  const keyboard = await page.context().newCDPSession(page);
  await keyboard.send('Input.imeSetComposition', { text: 'ni', selectionStart: 2, selectionEnd: 2 });
  const typed = 'getComponentInChildren(Panel).lbl_typed.string';
  expect(await read(typed)).toBe('请输入名字');
  await keyboard.send('Input.insertText', { text: '你好豆' });
  expect(await read(typed)).toBe('你好，你好豆！');
  await page.mouse.click(880, 600);
  expect(await page.locator('input').count()).toBe(0);

  // The keyboard of a phone covers most of the window. The text field must stay visible, and the next tap must hit.
  await page.mouse.click(880, 280);
  await page.setViewportSize({ width: 1334, height: 200 });
  await page.waitForFunction("document.querySelector('input').getBoundingClientRect().bottom < 200");
  await read(
    "getComponentInChildren(Panel).lbl_typed.node.on('touch-start', () => (globalThis.isHit = true), null), 0",
  );
  const field = (await page.locator('input').boundingBox())!;
  await page.mouse.click(880, field.y + field.height / 2 + 60);
  expect(await page.evaluate('globalThis.isHit')).toBe(true);

  await page.setViewportSize({ width: 1624, height: 750 });
  await page.waitForFunction('director.scene.width === 1624');
  expect(await page.locator('canvas').boundingBox()).toEqual({ x: 0, y: 0, width: 1624, height: 750 });
  expect(opened!.errors).toEqual([]);
});
