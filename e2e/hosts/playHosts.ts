// Tests the built client in simulated host apps: login, payment, rewarded video, share and update. Each host is tested with
// several moods: it grants every call, refuses each call at first, or doesn't reply at first.

import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import type { Mood } from '../../client/src/framework/sdk/hosts/testing.ts';
import { award } from '../../server/goods.ts';
import { openBrowser } from '../browser.ts';
import { LOST_BEAT, type Visitor } from '../visitor.ts';
import { HOSTS, openHost } from './hosts.ts';

let browser: Browser;

declare global {
  /** The callbacks that the screens have received, as text. */
  var heard: unknown[];
}

const GOODS = 99_001;

/** Runs in the page. Calls the host as the game's screens do, and notes the callbacks in `heard`. */
const WISHES = {
  pay(): void {
    apc.GamePayUtil.startPay({ id: 99_001, use: 6, applecfg: 'beans', sucCb: () => void heard.push('bought') });
  },
  video(): void {
    const onFinish = (isWatched: boolean, way: number): void => void heard.push(`video ${isWatched} ${way}`);
    apc.AdExtensions.showVideo('normal', { listener: { onFinish } });
  },
  share(): void {
    const card = { title: 't', imageUrl: 'i' };
    apc.ShareExtensions.share(card, (isShared, way) => void heard.push(`share ${isShared} ${way}`));
  },
  shareFromApp(): void {
    apc.SdkUtil.shareCb = () => void heard.push('share');
    apc.SdkUtil.appShare({ title: 't', infoTxt: 'i', shareUrl: 'u', previewImageUrl: 'p', shareType: 1 });
  },
};
type Wish = keyof typeof WISHES;

/** The callback after each wish if the host grants it. */
export const FULFILLED: Record<Wish, string> = {
  pay: 'bought',
  video: 'video true 2',
  share: 'share true 1',
  shareFromApp: 'share',
};

/** Expected after a refusal. */
interface Refusal {
  /** The toast that the player sees. */
  text?: string;
  /** The callback that the screen receives. */
  told?: string;
}

export interface Kind {
  /** The calls that the host supports, with the expected result of a refusal. */
  wishes: Partial<Record<Wish, Refusal>>;
  /** Number of updates that the app finds when it starts. */
  updates?: number;
  /** Default: willing and refusing. `refusing` is enough for hosts that differ only in login and payment. */
  moods?: readonly Mood[] | undefined;
}

export const notPaid = { text: '购买失败，请重新尝试' };
export const noAd = { text: '未获取到适合的广告，请稍后再试' };
export const ALL: readonly Mood[] = ['willing', 'refusing', 'silent'];

/** Opens the terms of service, a web page that doesn't load on a refusing host. */
async function readTerms(visitor: Visitor): Promise<void> {
  await visitor.tap('btn_appTerms');
  await visitor.pass(1);
  const close = visitor.page.locator('button');
  if ((await close.count()) > 0) await close.tap();
}

/** Accepts the update that the app finds before the login. The page then restarts. */
async function update(visitor: Visitor, mood: Mood): Promise<void> {
  const restarted = (async () => {
    await visitor.page.waitForEvent('domcontentloaded');
    await visitor.page.waitForLoadState('load');
  })();
  await readTerms(visitor);
  await visitor.tap('btn_accpet');
  if (mood !== 'willing') await visitor.tap('repair_node');
  // The page reloads meanwhile, so this call may fail.
  await visitor.pass(3).catch(() => {});
  await restarted;
}

/** Taps the buttons of the login until the lobby opens. */
async function logIn(visitor: Visitor): Promise<void> {
  const lobby = '快速开始';
  const buttons = ['btn_accpet', 'btn_third', 'btn_wechat'];
  for (let taps = 0; taps < 5; taps++) {
    const place = await visitor.find(lobby, ...buttons);
    if (place.what === lobby) return;
    await visitor.tapAt(place);
    await visitor.pass(1);
  }
  throw new Error(`the login asks for ever:\n${await visitor.texts()}`);
}

/** Makes the call, and repeats it as often as a host in this mood needs. */
async function wishFor(visitor: Visitor, wish: Wish, { text }: Refusal, mood: Mood): Promise<void> {
  const { page } = visitor;
  const isHeld = (): Promise<boolean> => page.evaluate(() => waits.datas.length > 0);
  const isFulfilled = (): Promise<boolean> => page.evaluate((word) => heard.includes(word), FULFILLED[wish]);
  // A call has at most two steps that a silent host leaves unanswered the first time.
  for (let tries = { willing: 1, poor: 1, refusing: 2, silent: 3 }[mood]; tries > 0; tries--) {
    if (mood === 'silent' && (await isFulfilled())) return;
    await page.evaluate(WISHES[wish]);
    if (mood === 'refusing' && text && tries === 2) await visitor.sees(text);
    await visitor.pass(7);
    while (await isHeld()) await visitor.pass(1);
  }
}

/** Defines the tests of these hosts, by channel number. */
export function playHosts(kinds: Record<number, Kind>): void {
  beforeAll(async () => void (browser = await openBrowser()));
  afterAll(() => browser?.close());

  const named = Object.entries(kinds).map(
    ([channel, kind]) => [HOSTS.get(Number(channel))!.name, +channel, kind] as const,
  );
  describe.concurrent.each(named)('%s', (_, channel, kind) => {
    test.for<Mood>(kind.moods ?? ['willing', 'refusing'])('that is %s', async (mood, { onTestFinished }) => {
      const { updates = 0 } = kind;
      const { visitor, site, close } = await openHost(browser, channel, { mood, updates });
      onTestFinished(close);
      site.server.catalogue.add(GOODS, { price: 6, deliver: (player) => award(player, [{ id: 5, num: 60 }]) });
      if (updates) await update(visitor, mood);
      await logIn(visitor);
      await visitor.page.evaluate(() => void (globalThis.heard = []));
      const wishes = Object.entries(kind.wishes) as [Wish, Refusal][];
      for (const [wish, refusal] of wishes) await wishFor(visitor, wish, refusal, mood);

      const { told, asked, diamonds, channels } = await visitor.page.evaluate(() => ({
        channels: `${apc.game.PFID} ${apc.game.USID}`,
        told: heard,
        asked: play.asked,
        diamonds: apc.user.updateNewRich.diamond,
      }));
      const fulfilled = wishes.map(([wish]) => FULFILLED[wish]);
      if (mood === 'silent') expect(told.filter((word) => fulfilled.includes(word as string))).toEqual(fulfilled);
      else {
        const refusals = (refusal: Refusal): unknown[] => (mood === 'refusing' ? [refusal.told] : []);
        const expected = wishes.flatMap(([wish, refusal]) => [...refusals(refusal), FULFILLED[wish]]);
        expect(told).toEqual(expected.filter(Boolean));
      }
      expect(diamonds).toBe(100 + 60 * told.filter((word) => word === FULFILLED.pay).length);
      // The server assigns the second number to Apple devices.
      const { app } = HOSTS.get(channel)!;
      expect(channels).toBe(`${channel} ${app?.platform === 'ios' ? 7 : 1}`);
      // The host of a mini-game asks the player whether to install a new version.
      if (app?.platform === 'wechatgame') expect(asked.includes('update')).toBe(mood === 'willing');
      // The client reconnects after some seconds in the background, which can log a lost heartbeat.
      const errors = visitor.errors.filter((text) => !text.startsWith('unsupported ') && !LOST_BEAT.test(text));
      if (mood === 'willing') expect(errors).toEqual([]);
      // On a busy machine a download can fail once. It is retried.
      else expect(errors.join('\n')).not.toMatch(/TypeError(?!: Failed to fetch)|ReferenceError/);
    });
  });
}
