// Plays the game in a browser by touch alone, with time running faster than normal. To save a picture of every step, set
// PICTURES to a folder; WINDOW sets the size of the window:
//
//   PICTURES=/tmp/steps WINDOW=667x375 npx vitest run e2e/game.test.ts -t blood

import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, describe, expect, test, type TestContext } from 'vitest';
import { AccountsDatabase } from '../server/database.ts';
import { seeded } from '../server/random.ts';
import { openBrowser } from './browser.ts';
import { OFFERS, playHand } from './hand.ts';
import { Pace } from './pace.ts';
import { openSite, type TestSite } from './site.ts';
import { LOST_BEAT, Visitor } from './visitor.ts';

let browser: Browser;
beforeAll(async () => void (browser = await openBrowser()));
afterAll(() => browser?.close());

/** Errors that the browser logs when the server doesn't answer. */
const UNANSWERED = /net::ERR_|Failed to fetch/;

/** Opens the lobby for a player on a separate server. */
async function arrive(
  { onTestFinished }: TestContext,
  name: string,
): Promise<{ visitor: Visitor; restart: () => Promise<void> }> {
  const pace = new Pace();
  const database = new AccountsDatabase();
  const open = async (port: number): Promise<TestSite> => {
    const opened = await openSite({ clock: pace.clock, random: seeded(1), database }, port);
    pace.watch(opened.server);
    return opened;
  };
  let site = await open(0);
  const visitor = await Visitor.arrive(browser, site.url, pace);
  onTestFinished(async () => {
    await visitor.leave();
    site.close();
  });
  await visitor.enter(name);
  await visitor.reachLobby();
  const restart = async (): Promise<void> => {
    site.close();
    await visitor.sees('网络重连中');
    site = await open(Number(new URL(site.url).port));
  };
  return { visitor, restart };
}

describe.concurrent('player', () => {
  test('plays two hands and returns to the lobby', async (context) => {
    const { visitor } = await arrive(context, 'anna');
    await visitor.tap('快速开始');
    await playHand(visitor);
    await visitor.tap('btn_next');
    await playHand(visitor);
    await visitor.tap('btn_quitRoom');
    await visitor.reachLobby();
    await visitor.find('快速开始');
    expect(visitor.errors).toEqual([]);
  });

  test.for<[string, string, string[]]>([
    ['a ranked game', 'rank', ['btn_rank']],
    ['a classic game', 'lin', ['btn_classics', 'pre_scendHallItem']],
    ['the game with one wild card', 'wild', ['btn_classics', '癞子玩法', 'pre_scendHallItem']],
    [
      'the game with two wild cards, after reading its rules',
      'sky',
      ['btn_wild', 'pre_scendHallItem', 'btn_close', 'pre_scendHallItem'],
    ],
    ['the blood mode', 'blood', ['btn_classics', '血流玩法', 'pre_scendHallItem']],
    ['the game for four players', 'four', ['btn_classics', '四人玩法', 'pre_scendHallItem']],
    ['the bomb mode', 'bomb', ['btn_continuebomb', 'pre_scendHallItem']],
  ])('plays %s', async ([, name, road], context) => {
    const { visitor } = await arrive(context, name);
    for (const step of road) await visitor.tap(step);
    await playHand(visitor);
    expect(visitor.errors).toEqual([]);
  });

  test('is told that the server has lost the hand, and can play another one', async (context) => {
    const { visitor, restart } = await arrive(context, 'otto');
    await visitor.tap('快速开始');
    await visitor.find(...OFFERS);
    await restart();
    await visitor.sees('本局已中断');
    await visitor.reachLobby();
    await visitor.tap('快速开始');
    await playHand(visitor);
    expect(visitor.errors.filter((error) => !UNANSWERED.test(error) && !LOST_BEAT.test(error))).toEqual([]);
  });

  test('finds the farm after the first hand', async (context) => {
    const { visitor } = await arrive(context, 'bauer');
    await visitor.tap('快速开始');
    await playHand(visitor);
    await visitor.tap('btn_quitRoom');
    for (const step of ['btn_task', '领取', 'nd_target']) await visitor.tap(step);
    // The dialog about a new title may have received the last tap.
    for (await visitor.pass(3); await visitor.page.evaluate(() => apc.game.SCENE === 0); await visitor.pass(3)) {
      const place = await visitor.glance('nd_target');
      if (place) await visitor.tapAt(place);
    }
    await visitor.sees('这就是你的庄园');
    expect(visitor.errors).toEqual([]);
  });
});
