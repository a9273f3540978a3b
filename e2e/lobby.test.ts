import { expect, test, vi } from 'vitest';
import { findRoom } from '../server/rooms.ts';
import { matchmakers } from '../server/tables/matchmakers.ts';
import { Table } from '../server/tables/table.ts';
import { arrive, openTogether, site } from './together.ts';

openTogether();

test('explains every obstacle between the lobby and a table, and leads back to the lobby', async () => {
  const { server } = site;
  const visitor = await arrive();
  await visitor.enter('mia');
  await visitor.reachLobby();
  await visitor.page.waitForFunction("performance.getEntriesByName('lobby').length > 0");
  const player = server.playersOnline.at(-1)!;
  const own = (beans: number): unknown => server.run(() => (player.data('purse').beans = beans));
  const { closed } = matchmakers.get(server)!;
  const isQuiet = vi.spyOn(server, 'answer');

  await visitor.tap('btn_classics');
  own(1500);
  await visitor.tap(String(findRoom(11)!.bet));
  await visitor.sees('您的游戏豆不足');
  closed.add(10);
  await visitor.tap('60');
  await visitor.sees('当前处于停服状态，无法继续游戏');
  closed.clear();
  isQuiet.mockReturnValue();
  await visitor.tap('60');
  await visitor.sees('网络异常，请重新发起匹配');
  isQuiet.mockRestore();
  // Only experienced players are sent to a higher level.
  server.run(() => (player.data('career').games = 200));
  own(6_000_000);
  await visitor.tap('60');
  await visitor.sees('您的游戏豆太多了，请去经典初级场玩吧');
  // Nobody else joins the table.
  vi.spyOn(Table.prototype as unknown as { gather(): void }, 'gather').mockReturnValue();
  await visitor.tap('btn_common_sure');
  await visitor.tap('取消匹配');
  await visitor.reachLobby();
  await visitor.sees('经典场');
  own(20);
  await visitor.tap('60');
  for (const step of ['btn_close', 'btn_get', '点击屏幕任意位置继续', '取消匹配']) await visitor.tap(step);
  await visitor.reachLobby();
  await visitor.sees('经典场');
  await visitor.tap('btn_quit');
  await visitor.find('btn_classics');
  expect(visitor.errors).toEqual([]);
});
