import { expect, onTestFinished, test } from 'vitest';
import type { Node } from '#engine';
import { arrive, browser, openTogether, site } from './together.ts';
import { Visitor } from './visitor.ts';
import { DEVICES, weigh } from './weight.ts';

openTogether();
const player = (visitor: Visitor) =>
  visitor.page.evaluate(() => ({ uid: apc.user.uid!, name: apc.user.uname, key: apc.sys.session }));

test('logs in with a typed name, remembers it for the next visit, and reports the steps to the server', async () => {
  const visitor = await arrive();
  await visitor.enter('hua');
  await visitor.reachLobby();
  const first = await player(visitor);
  expect(first.name).toBe('hua');
  await visitor.sees(first.name);
  await visitor.enter();
  await visitor.reachLobby();
  const second = await player(visitor);
  expect(second.uid).toBe(first.uid);
  expect(visitor.errors).toEqual([]);

  await expect.poll(() => site.lines.join('\n')).toMatch(/event .*资源加载完成/);
  const told = site.lines.join('\n');
  expect(told).toMatch(/moment \{"screen":"4545",.*"os":/);
  expect(told).toMatch(/event \{"type":"reportUser","eventName":"用户属性"/);
  expect(told).toMatch(new RegExp(`event .*"开始链接server".*"version"`));
  for (const { key } of [first, second]) expect(told).not.toContain(key);
});

test.each(Object.entries(DEVICES))('loads less than 2 MB until the lobby on a %s', async (_, device) => {
  const visitor = new Visitor(await browser.newPage(device), site.url);
  onTestFinished(() => visitor.leave());
  expect((await weigh(visitor)).lobby).toBeLessThan(2_000_000);
});

/** Runs in the page. Returns settings, guides already seen, and lobby buttons with a red dot. */
function readMarks(): object {
  const calling: string[] = [];
  const look = (node: Node): void => {
    if (!node.active) return;
    if (node.getChildByName('red_point')?.active) calling.push(node.name);
    node.children.forEach(look);
  };
  look(apc.ui.stage);
  const [music, guides] = [apc.storage.get('MusicStorage'), apc.storage.get('manorGuideNum')];
  return { music, guides, calling };
}

test('keeps settings, guides and red dots after a reload', async () => {
  const visitor = await arrive();
  await visitor.enter('mei');
  await visitor.reachLobby();
  const marks = () => visitor.page.evaluate(readMarks);
  await visitor.find('会员特权');
  await expect.poll(marks).toMatchObject({ music: null, calling: expect.arrayContaining(['btn_vip']) });
  const steps = ['更多', '设置', 'nd_musicToggle', 'btn_close', '会员特权', 'btn_close'];
  for (const step of steps) await visitor.tap(step);
  await visitor.find('更多');
  const left = await marks();
  expect(left).toMatchObject({ music: '0', calling: expect.not.arrayContaining(['btn_vip']) });
  await visitor.enter();
  await visitor.reachLobby();
  await expect.poll(marks, { timeout: 10_000 }).toEqual(left);
});

test('restarts the page with a notice when a new build has replaced its files', async () => {
  const visitor = await arrive();
  await visitor.enter('lan');
  await visitor.reachLobby();
  const { page } = visitor;
  const isPage = ({ pathname }: URL): boolean => pathname === '/';
  await page.route(isPage, async (route) => {
    const body = (await (await route.fetch()).text()).replace(/index-[^"]+\.js/, 'index-next.js');
    await route.fulfill({ body, contentType: 'text/html' });
    await page.unroute(isPage);
  });
  const again = page.waitForEvent('load');
  await page.evaluate(() => void apc.moduleDispatcher.loadModuleBundle({ bundleName: 'gone' }));
  await visitor.sees('游戏已更新，正在重新进入');
  await again;
  await visitor.find('btn_enter');
});

test('separates ten accounts that are used one after another on one device', async () => {
  const visitor = await arrive();
  const seen = new Set<number>();
  for (let i = 0; i < 10; i++) {
    await visitor.enter(`guest${i}`);
    await visitor.reachLobby();
    const { uid, name } = await player(visitor);
    seen.add(uid);
    expect(name).toBe(`guest${i}`);
    await visitor.sees(name);
    expect(await visitor.page.evaluate(() => apc.storage.get('UID'))).toBe(uid);
    expect(site.server.connectionOf(uid)).toBeDefined();
  }
  expect(seen.size).toBe(10);
  expect(visitor.errors).toEqual([]);
});
