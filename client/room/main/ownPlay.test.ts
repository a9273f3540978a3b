import { beforeEach, expect, test, vi } from 'vitest';
import { toast } from '#client/framework/toast/toast-module.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { LEADS } from '../../../server/tables/testing.ts';
import { TestRoom } from '../testing.ts';
import { ownPlay } from './ownPlay.ts';
import { rData } from './tableinfo/RData.ts';

let room: TestRoom;
let sent: number[][];
beforeEach(async () => {
  room = await TestRoom.open({ cards: LEADS });
  await room.until('S2C_WHO_FIRST');
  socketSend.callDZ(0);
  await room.until('S2C_FIRST_OUTCARDS');
  const { pokerOut } = socketSend;
  sent = [];
  vi.spyOn(socketSend, 'pokerOut').mockImplementation((tzz, cards) => {
    sent.push(cards);
    pokerOut.call(socketSend, tzz, cards);
  });
  vi.spyOn(toast, 'show');
  room.listen();
});

const single = (card: number): void => ownPlay.make([card], 1_010_004 + Math.floor(card / 10) * 10);
const held = () => [rData.Seat[0]!.handPoker.total, rData.nowTurnId, rData.initative];

test('shows a play at once, waits for the reply and ignores a second tap', async () => {
  single(33);
  single(43);
  expect(held()).toEqual([20, 1, true]);
  expect(rData.Seat[0]!.outPoker.showData.map((card) => card.getPokerValue())).toEqual([33]);
  await room.net.run(0.1);
  expect(held()).toEqual([19, 1, false]);
  expect(room.names).toEqual(['INITIACIVE_OUT_MYOUT', 'S2C_CARDS_OUT', 'NEXT']);
  expect(sent).toEqual([[33]]);
});

test('returns a refused play to the hand', async () => {
  ownPlay.make([33, 43], 2010034);
  await room.net.run(0.1);
  expect(room.names).toEqual(['INITIACIVE_OUT_MYOUT', 'S2C_CARDS_OUT_FAIL', 'NEXT']);
  expect(toast.show).toHaveBeenCalledWith('出牌不符合规则');
  expect(held()).toEqual([20, 0, false]);
  expect([rData.Seat[0]!.outPoker.round, rData.initiativeOutpoker, rData.initativeTzz]).toEqual([-1, [], -1]);
  single(33);
  await room.net.run(0.1);
  expect([...held(), sent]).toEqual([19, 1, false, [[33, 43], [33]]]);
});

test('keeps the play that the server made for a late player, and drops the late one', async () => {
  room.net.latency = 700;
  await room.net.run(20.4);
  single(33);
  await room.net.run(3);
  const own = room.told.filter(([event, data]) => event === 'S2C_CARDS_OUT' && (data as { type: number }).type === 1);
  expect(own).toHaveLength(1);
  expect(room.names).not.toContain('S2C_CARDS_OUT_FAIL');
  expect(rData.Seat[0]!.handPoker.poker).toHaveLength(
    room.table.hand!.state.hands[room.table.seatOf(room.uid)]!.length,
  );
  expect(rData.initative).toBe(false);
});

test('repeats a play that was lost with the connection', async () => {
  single(33);
  await room.reconnect();
  expect(sent).toEqual([[33], [33]]);
  expect(held()).toEqual([19, 1, false]);
});

test('does not repeat a play that the server has received', async () => {
  room.net.latency = 200;
  single(33);
  await room.net.run(0.3); // the reply is on its way
  expect(rData.initative).toBe(true);
  room.net.latency = 0;
  await room.reconnect();
  expect([...held(), sent]).toEqual([19, 1, false, [[33]]]);
});

test("does not report a received play as late on the player's next turn", async () => {
  const { net } = room;
  net.latency = 200;
  single(33);
  await net.run(0.3); // the reply is on its way
  net.frozen = true;
  do await net.run(0.5);
  while (!room.advice);
  Object.assign(net, { frozen: false, latency: 0 });
  await room.reconnect();
  expect(held()).toEqual([19, 0, false]);
  expect(toast.show).not.toHaveBeenCalledWith('出牌超时');
});

test('returns a lost play to the hand when the situation has changed', async () => {
  single(33);
  const pending = ownPlay.takePending()!;
  await room.reconnect();
  ownPlay.resume({ ...pending, toBeat: 1_010_034 });
  ownPlay.resume({ ...pending, hand: LEADS.hands[0]! });
  expect(toast.show).toHaveBeenCalledTimes(2);
  expect(toast.show).toHaveBeenCalledWith('出牌超时');
  expect([...held(), sent]).toEqual([20, 0, false, [[33]]]);
});
