import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, expect, onTestFinished, test } from 'vitest';
import { openBrowser } from './browser.ts';
import { openSite, type TestSite } from './site.ts';
import { Visitor } from './visitor.ts';

let browser: Browser;
let site: TestSite;

beforeAll(async () => {
  site = await openSite();
  browser = await openBrowser();
}, 300_000);

afterAll(async () => {
  await browser?.close();
  site?.close();
});

/** Leaves the table as soon as the room stands, before the cards are dealt. */
const leaveTable = (): boolean => {
  if (apc.game.SCENE !== 1 || !apc.ui.get(apc.RoomControl)) return false;
  void apc.rData.quitRoomFormQuitType(0);
  return true;
};

test('a mode, a room that is too dear, a table, and back to the rooms', { timeout: 120_000 }, async () => {
  const visitor = await Visitor.arrive(browser, site.url);
  onTestFinished(() => visitor.leave());
  await visitor.enter('mia');
  await visitor.reachLobby();
  await visitor.page.waitForFunction("performance.getEntriesByName('lobby').length > 0");
  await visitor.tap('btn_classics');
  await visitor.sees('20万 - 8百万');
  await visitor.page.evaluate(() => void apc.socketSend.beginMatch(13));
  await visitor.sees('您的游戏豆不足');
  await visitor.page.waitForFunction('apc.ui.get(apc.newHall).second.node_screenScroll.x < 0');
  await visitor.tap('pre_scendHallItem');
  await visitor.page.waitForFunction(leaveTable, undefined, { polling: 20 });
  await visitor.reachLobby();
  await visitor.sees('经典场');
  expect(await visitor.page.evaluate(() => apc.hallData.secondhallType)).toBe(1);
  expect(visitor.errors).toEqual([]);
});
