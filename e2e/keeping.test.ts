// Checks that purchases, rewards and clothing are still there after a reload.

import type { Page } from 'playwright-core';
import { expect, onTestFinished, test } from 'vitest';
import type { Node } from '#engine';
import { award } from '../server/goods.ts';
import { seeded } from '../server/random.ts';
import { openBrowser } from './browser.ts';
import { Pace } from './pace.ts';
import { openSite } from './site.ts';
import { Visitor } from './visitor.ts';

/** `way`: taps from the lobby to a screen. `deed`: taps on that screen. */
interface Visit {
  way: string[];
  deed: string[];
}

const VISITS: Readonly<Record<string, Visit>> = {
  shop: { way: ['btn_shop'], deed: ['6 元', '确 定'] },
  backpack: { way: ['btn_bag'], deed: ['x20', '使 用', '确 定'] },
  mail: { way: ['更多', 'btn_mail'], deed: ['全部领取'] },
  'sign-in': { way: ['nd_dailySign'], deed: ['签到'] },
  gifts: { way: ['btn_dailyGive'], deed: ['领 取'] },
  tasks: { way: ['btn_task'], deed: ['领取'] },
  wardrobe: { way: ['avatar_node', '装扮'], deed: ['招财虎', '更 换'] },
  ranks: { way: ['排行榜'], deed: [] },
  wheel: { way: ['btn_welfare', '幸运转盘'], deed: ['抽 奖'] },
};

/** Id of the portrait frame 招财虎. */
const FRAME = 113;
/** Buttons and texts that close a screen. */
const EXITS = ['点击屏幕任意位置继续', '点击任意区域关闭界面', '跳过', 'btn_close', 'btn_quit'];

/** Runs in the page. Returns all texts of the front screen except remaining times. */
function readScreen(): string[] {
  const read = (node: Node): string[] =>
    node.active ? [node.label?.string ?? node.name, ...node.children.flatMap(read)] : [];
  const top = apc.ui.getDialogs().at(-1)?.node ?? apc.ui.stage.children.findLast((layer) => layer.active)!;
  return read(top).filter((word) => word && !/\d\d:\d\d|\d(天|时|分|秒)/.test(word));
}

/** Collects all console messages, with objects as JSON. */
function listen(page: Page): string[] {
  const lines: string[] = [];
  page.on('console', async (message) => {
    const values = await Promise.all(message.args().map((value) => value.jsonValue())).catch(() => []);
    lines.push(`${message.text()} ${JSON.stringify(values)}`);
  });
  return lines;
}

/** Runs in the page. Returns the keys that give access to the account. */
const readKeys = (): string[] => [apc.sys.session, apc.sys.session_key, apc.sys.freeLoginKey].filter(Boolean);

test('keeps what a player did on each screen of the lobby, and never logs a session key', async () => {
  const pace = new Pace();
  const site = await openSite({ clock: pace.clock, random: seeded(1) });
  pace.watch(site.server);
  const browser = await openBrowser();
  const visitor = await Visitor.arrive(browser, site.url, pace);
  onTestFinished(async () => {
    await browser.close();
    site.close();
  });
  const isLobby = (): Promise<boolean> =>
    visitor.page.evaluate(
      () => apc.ui.stage.children.findLast(({ active, name }) => active && name !== 'shield')?.name === 'Hall',
    );
  /** Downloads take real time, not the test's. */
  const hasLoaded = async (): Promise<void> => {
    while (await visitor.page.evaluate(() => apc.ui.isLoading)) await visitor.pass(0.1);
  };
  /** Waits, because the lobby's offers open one after another and each has to load first. */
  const isQuiet = async (): Promise<boolean> => {
    for (let looks = 0; looks < 4; looks++) {
      if (!(await isLobby())) return false;
      await visitor.pass(0.2);
      await hasLoaded();
    }
    return isLobby();
  };
  const goBack = async (): Promise<void> => {
    while (!(await isQuiet())) {
      await visitor.tap(...EXITS);
      await visitor.pass(1.5);
    }
  };
  /** Waits for the text first, so that a screen that is still loading isn't closed. */
  const tap = async (step: string): Promise<void> => {
    if (!/^(btn|nd|avatar)_/.test(step)) await visitor.sees(step);
    await visitor.tap(step);
  };
  const open = async ({ way }: Visit): Promise<void> => {
    for (const step of way) await tap(step);
    while (await isLobby()) await visitor.pass(0.5);
    await visitor.pass(2);
  };
  /** Reads the screen once it no longer changes, or as soon as it matches `hoped`. */
  const read = async (hoped?: string[]): Promise<string[]> => {
    let shown: string[] = [];
    for (let looks = 0, rest = 0; looks < 20 && rest < (hoped ? 20 : 3); looks++) {
      await hasLoaded();
      const now = await visitor.page.evaluate(readScreen);
      if (String(now) === String(hoped)) return now;
      rest = String(now) === String(shown) ? rest + 1 : 0;
      shown = now;
      await visitor.pass(1);
    }
    return shown;
  };
  const lookAround = async (before: Record<string, string[]> = {}): Promise<Record<string, string[]>> => {
    const seen: Record<string, string[]> = {};
    for (const [name, visit] of Object.entries(VISITS)) {
      await open(visit);
      seen[name] = await read(before[name]);
      await goBack();
    }
    return seen;
  };

  const lines = listen(visitor.page);
  await visitor.enter('keeper');
  await visitor.reachLobby();
  const keys = await visitor.page.evaluate(readKeys);
  const player = site.server.playersOnline.at(-1)!;
  site.server.run(() => {
    player.data('tasks').main = 1; // the player has played the first hand
    award(player, [
      { id: 74, num: 20 },
      { type: 1, id: FRAME, num: 1 },
    ]);
  });
  await visitor.page.reload();
  await visitor.tap('btn_enter');
  await visitor.reachLobby();
  await visitor.pass(2);
  await goBack();
  for (const visit of Object.values(VISITS)) {
    await open(visit);
    for (const step of visit.deed) await tap(step);
    await visitor.pass(3);
    await goBack();
  }
  const { worn, yuan } = site.server.run(() => {
    const own = site.server.player(player.uid);
    return { worn: own.data('worn')[1], yuan: own.data('payments').yuan };
  });
  expect({ worn, yuan }).toEqual({ worn: FRAME, yuan: 6 });
  const left = await lookAround();
  await visitor.page.reload();
  await visitor.tap('btn_enter');
  await visitor.reachLobby();
  await visitor.pass(2);
  await goBack();
  expect(await lookAround(left)).toEqual(left);
  keys.push(...(await visitor.page.evaluate(readKeys)));
  expect(lines.length).toBeGreaterThan(100);
  expect(lines.filter((line) => keys.some((key) => line.includes(key)))).toEqual([]);
  expect(visitor.errors).toEqual([]);
});
