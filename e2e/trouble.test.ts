// What happens to people's browsers: each time the game goes on, or says what to do.

import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import { seeded } from '../server/random.ts';
import { OFFERS, playHand } from './hand.ts';
import { Pace } from './pace.ts';
import { openSite } from './site.ts';
import { arrive, browser, openTogether, site } from './together.ts';
import { LOST_BEAT, Visitor } from './visitor.ts';

openTogether();

/** Each runs in the page before anything else. */
const TROUBLES: Record<string, () => void> = {
  'keeps nothing for the game': () =>
    Object.defineProperty(globalThis, 'localStorage', {
      get() {
        throw new DOMException('blocked', 'SecurityError');
      },
    }),
  'has no room left': () => {
    Storage.prototype.setItem = () => {
      throw new DOMException('full', 'QuotaExceededError');
    };
  },
  'plays no sound': () => Object.assign(globalThis, { AudioContext: undefined, webkitAudioContext: undefined }),
};

test.each(Object.entries(TROUBLES))('a player whose browser %s reaches the lobby', async (_, trouble) => {
  const visitor = await arrive();
  await visitor.page.addInitScript(trouble);
  await visitor.enter('ida');
  await visitor.reachLobby();
  expect(visitor.errors).toEqual([]);
});

const wait = (page: Page): Promise<string> => page.locator('#wait').innerText();

test('the page greets before the program has come, and says what a browser without WebGL needs', async () => {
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

test('a script that the browser has given up starts the page anew', async () => {
  const visitor = await arrive();
  const { page } = visitor;
  let isLost = false;
  await page.route('**/hall-src-*.js', async (route) => {
    // It has been fetched before, and is run now.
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

test('a player whose browser blocks a script for good goes on without it, and starts anew only once', async () => {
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

test('a phone held upright is asked to be turned, and the game fits it then', async () => {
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

test('a phone that is turned by half a circle has its notch at the other side', async () => {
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

test('a picture that the graphics card takes away for good starts the page anew', async () => {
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

test('the way back out of the game asks first, and leads to where the player came from', async () => {
  const visitor = await arrive();
  const { page } = visitor;
  await page.goto(`${site.url}/licences.txt`);
  await visitor.enter('pia');
  await visitor.reachLobby();
  const question = '您确定退出游戏吗？';
  await page.goBack();
  await visitor.sees(question);
  await visitor.tap('取 消');
  // The browser notes the touch a moment later; a reload before that would lose it.
  await page.waitForFunction(() => history.state !== null);
  await page.reload();
  await visitor.tap('btn_enter');
  await visitor.reachLobby();
  await page.goBack();
  await visitor.sees(question);
  await visitor.tap('确 定');
  await page.waitForURL('**/licences.txt');
});

test('a tab that has slept for an hour in the middle of a hand sees how it ended, and plays on', async () => {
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
  // The page stands still meanwhile, and then sees the clock an hour further.
  pace.clock.advance(3_600_000);
  await visitor.page.clock.pauseAt(pace.clock.now());
  await playHand(visitor);
  await visitor.tap('btn_next', '继续游戏');
  await visitor.find(...OFFERS);
  expect(visitor.errors.filter((error) => !LOST_BEAT.test(error))).toEqual([]);
});

test('of two tabs with one account the later one plays, and the other says so', async () => {
  const first = await arrive();
  await first.enter('una');
  await first.reachLobby();
  const second = await arrive();
  const play = async (): Promise<void> => {
    await second.enter('una');
    await second.reachLobby();
  };
  // The message passes before a slow machine has opened the other lobby.
  await Promise.all([first.sees('其他设备'), play()]);
  expect(await second.page.evaluate(() => apc.mainSocket.isOnline)).toBe(true);
  // Who is sent away may still wait for a heartbeat.
  expect([...first.errors, ...second.errors].filter((error) => !LOST_BEAT.test(error))).toEqual([]);
});
