import { beforeEach, expect, test, vi } from 'vitest';
import { sys } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { TestLobby } from '#client/hall/testing.ts';
import { TipsDialog } from '#client/src/common/mod/TipsDialog.ts';
import { award } from '../../../../../server/goods.ts';
import type { GameServer } from '../../../../../server/server.ts';
import { refuse } from '../../../../../server/web.ts';
import { httpSend } from '../../../net/http/HttpSend.ts';
import type { TestNet } from '../../../net/testing.ts';
import { GamePayUtil } from './GamePayUtil.ts';

const GEMS = 99_001;
const ONCE = 99_002;
let lobby: TestLobby;
const said: unknown[] = [];

function sell(server: GameServer): void {
  const deliver: Parameters<GameServer['catalogue']['add']>[1]['deliver'] = (player) =>
    award(player, [{ id: 5, num: 60 }]);
  server.catalogue.add(GEMS, { name: '60钻石', price: 6, deliver });
  server.catalogue.add(ONCE, {
    price: 1,
    refusal: (player) => (player.data('payments').yuan > 0 ? refuse('只能购买一次') : undefined),
    deliver,
  });
}

beforeEach(async () => {
  lobby = await TestLobby.prepare();
  sell(lobby.room.net.server);
  said.length = 0;
  vi.spyOn(toast, 'show').mockImplementation((text) => void said.push(text));
});

const question = (): TipsDialog | null => ui.get(TipsDialog);

async function order(id: number): Promise<() => number> {
  let bought = 0;
  GamePayUtil.startPay({ id, use: 1, sucCb: () => bought++ });
  await lobby.run(1);
  return () => bought;
}

/** Makes the session invalid; the next call makes it valid again. */
function swapSession({ server }: TestNet): void {
  const session = server.run(() => server.player(lobby.room.uid).data('session'));
  server.run(() => (session.key = session.key.startsWith('not ') ? session.key.slice(4) : `not ${session.key}`));
}

async function agree(): Promise<void> {
  lobby.stage.tap(question()!.btn_common_sure);
  await lobby.run(3);
}

test('delivers goods after the player has confirmed the price', async () => {
  const { diamond } = user.updateNewRich;
  const bought = await order(GEMS);
  expect(question()!.txt_node.string).toContain('是否支付6元购买60钻石');
  expect([user.updateNewRich.diamond, bought()]).toEqual([diamond, 0]);
  await agree();
  expect([user.updateNewRich.diamond, bought(), user.pamt, said]).toEqual([diamond + 60, 1, 6, ['购买成功!']]);
});

test('delivers an order once, also after a restart', async () => {
  const { diamond } = user.updateNewRich;
  await order(GEMS);
  await agree();
  const { net, uid } = lobby.room;
  net.restart();
  sell(net.server);
  const again = await net.wait(httpSend.getQQOrder_Status(`${uid}-1`));
  const diamonds = net.server.run(() => net.server.player(uid).data('purse').diamonds);
  expect([again.dt.status, diamonds]).toEqual([2, diamond + 60]);
});

test.each([
  ['while the server was gone', (server: TestNet) => void (server.down = !server.down)],
  ['while he logged in elsewhere', (server: TestNet) => swapSession(server)],
])('delivers goods paid for %s once it replies, and does not sell them again before', async (_, lose) => {
  const { diamond } = user.updateNewRich;
  const { net } = lobby.room;
  const bought = await order(GEMS);
  lose(net);
  await agree();
  await lobby.run(60);
  expect([user.updateNewRich.diamond, bought(), said.at(-1)]).toEqual([diamond, 0, '发生异常，请联系客服']);
  await order(GEMS);
  expect([question(), said.at(-1)]).toEqual([null, '正在发放商品']);
  lose(net);
  await lobby.run(10);
  expect(bought()).toBe(1);
  // The client may reconnect several times while the goods are requested.
  for (const wait of [0, 3, 3]) {
    events.emit('S2C_LOGIN');
    await lobby.run(wait);
  }
  const diamonds = net.server.run(() => net.server.player(lobby.room.uid).data('purse').diamonds);
  expect([diamonds, user.userAssetsUi.diamond]).toEqual([diamond + 60, diamond + 60]);
  expect(said.filter((text) => text === '购买成功!')).toHaveLength(1);
});

test('delivers an order that was paid in another tab', async () => {
  const { diamond } = user.updateNewRich;
  const { net, uid } = lobby.room;
  const other = await net.wait(httpSend.getOrderForApp(GEMS));
  sys.storage.set('vaz-paidOrders', JSON.stringify([{ uid, id: GEMS, orderId: other.dt.res.sn, use: 6 }]));
  await order(GEMS);
  await agree();
  expect(user.updateNewRich.diamond).toBe(diamond + 60);
  events.emit('S2C_LOGIN');
  await lobby.run(3);
  expect(user.updateNewRich.diamond).toBe(diamond + 120);
});

test('reports a late refusal of an order once', async () => {
  const { net, uid } = lobby.room;
  await order(ONCE);
  net.down = true;
  await agree();
  await lobby.run(60);
  net.server.run(() => (net.server.player(uid).data('payments').yuan = 1));
  said.length = 0;
  net.down = false;
  await lobby.run(10);
  for (let login = 0; login < 2; login++) {
    events.emit('S2C_LOGIN');
    await lobby.run(5);
  }
  expect(said).toEqual(['操作失败,请重新尝试']);
});

test('refuses unavailable goods before the payment', async () => {
  await order(12_345);
  expect([question(), said]).toEqual([null, ['商品已下架']]);
  const first = await lobby.room.net.wait(httpSend.getOrderForApp(ONCE));
  const bought = await order(ONCE);
  await agree();
  await order(ONCE);
  const late = await lobby.room.net.wait(httpSend.getQQOrder_Status(first.dt.res.sn));
  expect([bought(), said.slice(1), late.dt.status]).toEqual([1, ['购买成功!', '只能购买一次'], 0]);
});
