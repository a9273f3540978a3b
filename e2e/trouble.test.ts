// Problems in players' browsers: the game continues or tells the player what to do.

import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { seeded } from '../server/random.ts';
import { OFFERS, playHand } from './hand.ts';
import { Pace } from './pace.ts';
import { openSite } from './site.ts';
import { arrive, browser, openTogether, site } from './together.ts';
import { LOST_BEAT, Visitor } from './visitor.ts';

openTogether();

/** Each function runs in the page before anything else. */
const TROUBLES: Record<string, () => void> = {
  'blocks storage': () =>
    Object.defineProperty(globalThis, 'localStorage', {
      get() {
        throw new DOMException('blocked', 'SecurityError');
      },
    }),
  'has no storage left': () => {
    Storage.prototype.setItem = () => {
      throw new DOMException('full', 'QuotaExceededError');
    };
  },
  'has no sound': () => Object.assign(globalThis, { AudioContext: undefined, webkitAudioContext: undefined }),
};

test.each(Object.entries(TROUBLES))('reaches the lobby in a browser that %s', async (_, trouble) => {
  const visitor = await arrive();
  await visitor.page.addInitScript(trouble);
  await visitor.enter('ida');
  await visitor.reachLobby();
  expect(visitor.errors).toEqual([]);
});

const wait = (page: Page): Promise<string> => page.locator('#wait').innerText();

test('shows a greeting while the program loads, and explains what a browser without WebGL needs', async () => {
  const { page } = await arrive();
  await page.addInitScript(() => {
    HTMLCanvasElement.prototype.getContext = () => null;
  });
  let letGo = (): void => {};
  const isHeld = new Promise<void>((done) => (letGo = done));
  await page.route('**/*.js', async (route) => {
    await isHeld;
    await route.continue();
  });
  await page.goto(site.url, { waitUntil: 'commit' });
  await expect.poll(() => wait(page)).toContain('豆豆村');
  letGo();
  await expect.poll(() => wait(page)).toContain('硬件加速');
});

test('restarts the page when a script has failed to load', async () => {
  const visitor = await arrive();
  const { page } = visitor;
  let isLost = false;
  await page.route('**/hall-src-*.js', async (route) => {
    // The first request preloads the file; this one runs it.
    if (isLost || route.request().resourceType() !== 'script') return route.continue();
    isLost = true;
    return route.abort();
  });
  await page.goto(site.url);
  await page.waitForEvent('load');
  expect(isLost).toBe(true);
  await visitor.enter('mia');
  await visitor.reachLobby();
});

test('restarts only once if a script stays blocked, and continues without it', async () => {
  const visitor = await arrive();
  const { page } = visitor;
  let loads = 0;
  page.on('load', () => loads++);
  await page.route('**/shop-assets-*.js', (route) =>
    route.request().resourceType() === 'script' ? route.abort() : route.continue(),
  );
  await visitor.enter('nora');
  await expect.poll(() => loads, { timeout: 20_000 }).toBe(2);
  await visitor.tap('btn_enter');
  await visitor.reachLobby();
  await page.waitForTimeout(4000);
  expect(loads).toBe(2);
});

test('asks the player to turn a phone held upright, and then fits the screen', async () => {
  const { page } = await arrive();
  const cdp = await page.context().newCDPSession(page);
  const turn = (width: number, height: number) =>
    cdp.send('Emulation.setDeviceMetricsOverride', { width, height, deviceScaleFactor: 1, mobile: true });
  await turn(390, 844);
  await page.goto(site.url);
  await page.getByText('请将手机横过来').waitFor();
  await turn(844, 390);
  await page.getByText('请将手机横过来').waitFor({ state: 'hidden' });
  await page.waitForFunction('globalThis.apc?.ui?.stage?.width / globalThis.apc?.ui?.stage?.height > 2');
});

test('moves the safe area when a phone is turned by 180 degrees', async () => {
  const { page } = await arrive();
  const cdp = await page.context().newCDPSession(page);
  const notches = (left: number, right: number) =>
    cdp.send('Emulation.setSafeAreaInsetsOverride', { insets: { left, right, top: 0, bottom: 0 } });
  const isKept = (side: 'left' | 'right') =>
    page.waitForFunction((kept) => globalThis.apc?.view?.getUpdateCanvasFit()[kept] > 0, side);
  await notches(44, 0);
  await page.goto(site.url);
  await isKept('left');
  await notches(0, 44);
  await isKept('right');
});

test('restarts the page when the WebGL context is lost for good', async () => {
  const visitor = await arrive();
  await visitor.enter('ole');
  await visitor.reachLobby();
  const again = visitor.page.waitForEvent('load');
  await visitor.page.evaluate(() => {
    const canvas = document.querySelector('canvas')!;
    canvas.getContext('webgl2')!.getExtension('WEBGL_lose_context')!.loseContext();
  });
  await again;
  await visitor.find('btn_enter');
});

test('asks before the back button leaves the game, and returns to the previous page', async () => {
  const visitor = await arrive();
  const { page } = visitor;
  await page.goto(`${site.url}/licences.txt`);
  await visitor.enter('pia');
  await visitor.reachLobby();
  const question = '您确定退出游戏吗？';
  await page.goBack();
  await visitor.sees(question);
  await visitor.tap('取 消');
  // The browser only counts the tap after a moment; a reload before that would lose it.
  await page.waitForFunction(() => history.state !== null);
  await page.reload();
  await visitor.tap('btn_enter');
  await visitor.reachLobby();
  await page.goBack();
  await visitor.sees(question);
  await visitor.tap('确 定');
  await page.waitForURL('**/licences.txt');
});

test('shows how a hand ended to a tab that was asleep for an hour, and plays on', async () => {
  const pace = new Pace();
  const own = await openSite({ clock: pace.clock, random: seeded(1) });
  pace.watch(own.server);
  const visitor = await Visitor.arrive(browser, own.url, pace);
  onTestFinished(async () => {
    await visitor.leave();
    own.close();
  });
  await visitor.enter('eva');
  await visitor.reachLobby();
  await visitor.tap('快速开始');
  await visitor.find(...OFFERS);
  // The page is paused meanwhile and then sees that an hour has passed.
  pace.clock.advance(3_600_000);
  await visitor.page.clock.pauseAt(pace.clock.now());
  await playHand(visitor);
  await visitor.tap('btn_next', '继续游戏');
  await visitor.find(...OFFERS);
  expect(visitor.errors.filter((error) => !LOST_BEAT.test(error))).toEqual([]);
});

test('lets only the later of two tabs with one account play, and tells the other one', async () => {
  const first = await arrive();
  await first.enter('una');
  await first.reachLobby();
  const second = await arrive();
  const play = async (): Promise<void> => {
    await second.enter('una');
    await second.reachLobby();
  };
  // On a slow machine, the message may have gone before the second lobby is open.
  await Promise.all([first.sees('其他设备'), play()]);
  expect(await second.page.evaluate(() => apc.mainSocket.isOnline)).toBe(true);
  // The tab that was logged out may still be waiting for a heartbeat.
  expect([...first.errors, ...second.errors].filter((error) => !LOST_BEAT.test(error))).toEqual([]);
});
