// Network failures on the way to the lobby and in it: failed requests, timeouts and reconnects.

import { expect, test } from 'vitest';
import { arrive, openTogether } from './together.ts';
import { LOST_BEAT } from './visitor.ts';

openTogether();

test('reaches the lobby when each download fails once', async () => {
  const visitor = await arrive();
  const asked = new Set<string>();
  await visitor.page.route('**/*', (route) => {
    const { pathname } = new URL(route.request().url());
    const isFirst = pathname !== '/' && !asked.has(pathname);
    asked.add(pathname);
    return isFirst ? route.abort() : route.continue();
  });
  await visitor.enter('mei');
  await visitor.reachLobby();
  expect(asked.size).toBeGreaterThan(20);
});

/** Request 2 is the program itself, 12 belongs to the first screen, 24 is a script that loads after the login. */
test.each([2, 12, 24])('reaches the lobby when the connection drops for 3 s at request %i', async (number) => {
  const visitor = await arrive();
  const context = visitor.page.context();
  let requests = 0;
  visitor.page.on('request', () => {
    if (++requests !== number) return;
    void context.setOffline(true);
    setTimeout(() => void context.setOffline(false), 3000);
  });
  await visitor.enter('lia');
  await visitor.reachLobby();
  expect(requests).toBeGreaterThan(number);
});

/** Messages of browser and program about an invalid reply of the web API. */
const COMPLAINT = /^(Failed to load resource|\[web api\] (\[HTTP\]|SyntaxError: Unterminated string in JSON))/;
const refusal = (body: object) => ({ status: 200, json: body });
test.each([
  ['maintenance', refusal({ code: 4444, msg: '今晚八点开服' }), '今晚八点开服'],
  ['a ban', refusal({ code: -101, data: { uid: 7, reason: '已被封禁' } }), '您的账号(7)已被封禁'],
  ['a server that is down', { status: 502 }, '网络连接失败，正在重试'],
  ['half a reply', { status: 200, body: '{"code":0,"data":{"mkey":"x","serverCfg":{"ho' }, '网络连接失败，正在重试'],
  ['a reply without a player', refusal({ code: 0, data: { mkey: 'x', serverCfg: {} } }), '网络连接失败，正在重试'],
])('reports %s, and logs in once it is over', async (_, answer, text) => {
  const visitor = await arrive();
  let calls = 0;
  await visitor.page.route('**/api.php?request=Zeruz*', (route) => {
    calls++;
    return route.fulfill(answer);
  });
  await visitor.enter('wang');
  await visitor.sees(text);
  expect(calls).toBeLessThan(12);
  await visitor.page.unrouteAll();
  if (!text.startsWith('网络')) await visitor.enter();
  await visitor.reachLobby();
  expect(visitor.errors.filter((error) => !COMPLAINT.test(error))).toEqual([]);
});

test('keeps the connection after a short absence, and reconnects after a long one', async () => {
  const visitor = await arrive();
  await visitor.enter('li');
  await visitor.reachLobby();
  const connection = () => visitor.page.evaluate(() => [apc.mainSocket.socketID, apc.mainSocket.isOnline]);
  const leave = async (milliseconds: number): Promise<void> => {
    await visitor.page.evaluate(async (away) => {
      const turn = (state: string): void => {
        Object.defineProperty(document, 'visibilityState', { configurable: true, value: state });
        Object.defineProperty(document, 'hidden', { configurable: true, value: state === 'hidden' });
        document.dispatchEvent(new globalThis.Event('visibilitychange'));
      };
      turn('hidden');
      await new Promise((done) => setTimeout(done, away));
      turn('visible');
    }, milliseconds);
  };
  const before = await connection();
  await leave(300);
  expect(await connection()).toEqual(before);
  await leave(2300);
  await expect.poll(connection).toEqual([(before[0] as number) + 1, true]);
  // The old connection may have been closed before a heartbeat was answered, which is logged.
  expect(visitor.errors.filter((error) => !LOST_BEAT.test(error))).toEqual([]);
});
