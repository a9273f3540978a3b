import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { AccountsDatabase } from '../database.ts';
import { Guest } from '../guest.ts';
import { atOnce, memoryLink } from '../memoryLink.ts';
import { openServer } from '../open.ts';
import { desks } from './index.ts';
import { replyTo } from './replies.ts';

test('on a full disk the customer service confirms no unsaved message, and keeps running', () => {
  const database = new AccountsDatabase();
  const server = openServer({ clock: new SteppedClock(), database });
  const guest = new Guest(server, 'anna');
  const [client, end] = memoryLink(atOnce);
  const heard: unknown[] = [];
  client.onMessage = (frame) => heard.push(frame);
  desks.get(server)!.connect(end, guest.uid, guest.login.mkey);
  database.transaction = () => {
    throw new Error('ENOSPC');
  };
  client.send(JSON.stringify({ type: 101, content: '在吗' }));
  expect(heard).toEqual([]);
});

test('customer service answers, and keeps unread messages', () => {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server, 'anna');
  const call = (key: string) => {
    const [client, end] = memoryLink(atOnce);
    const heard: { receiveType: number; data: object }[] = [];
    let isOpen = true;
    client.onMessage = (frame) => heard.push(JSON.parse(String(frame)));
    client.onClose = () => (isOpen = false);
    desks.get(server)!.connect(end, guest.uid, key);
    const types = () => heard.map(({ receiveType }) => receiveType);
    return { client, heard, types, isOpen: () => isOpen };
  };
  expect(call('wrong').isOpen()).toBe(false);

  const first = call(guest.login.mkey);
  for (const nonsense of ['', '{', 'null', '{"type":101}', '{"type":101,"content":7}']) first.client.send(nonsense);
  expect(first.heard).toEqual([]);
  // A message that is sent again after a reconnect.
  for (let times = 0; times < 2; times++)
    first.client.send(JSON.stringify({ type: 101, content: '充值没有到账', key: 7 }));
  clock.advance(2000);
  expect(first.types()).toEqual([501, 501, 504]);
  expect(first.heard[1]).toEqual(first.heard[0]);
  expect(first.heard[2]!.data).toMatchObject({ system: 1, con: expect.stringContaining('充值') });

  first.client.close();
  const second = call(guest.login.mkey);
  expect(second.types()).toEqual([506]);
  // Including what was written and read on another device.
  second.client.send(JSON.stringify({ type: 103, isall: 0 }));
  expect(second.heard[1]!.data).toMatchObject([{ con: '充值没有到账' }, { system: 1 }]);
  second.client.send(JSON.stringify({ type: 102 }));
  expect(call(guest.login.mkey).types()).toEqual([]);
  expect(second.isOpen()).toBe(false);
});

test('answers a question after a restart if the server stopped before it could', () => {
  const [clock, database] = [new SteppedClock(), new AccountsDatabase()];
  const server = openServer({ clock, database });
  const { uid, login } = new Guest(server, 'anna');
  const heard: string[] = [];
  const call = (to: typeof server) => {
    const [client, end] = memoryLink(atOnce);
    client.onMessage = (frame) => heard.push(String(frame));
    desks.get(to)!.connect(end, uid, login.mkey);
    return client;
  };
  call(server).send(JSON.stringify({ type: 101, content: '充值没有到账' }));
  server.close();
  const next = openServer({ clock, database });
  for (let times = 0; times < 2; times++) call(next);
  clock.advance(5000);
  expect(heard.filter((text) => text.includes('"receiveType":504'))).toHaveLength(1);
});

test.each([
  ['改名卡怎么用？', '背包'],
  ['月卡的奖励在哪里领', '会员特权'],
  ['保险箱里的豆子怎么取出来', '保险箱'],
  ['怎么删除庄园好友', '庄园'],
  ['游戏太卡了', '网络'],
  ['我的豆子输光了', '补助'],
  ['怎么和好友一起玩', '好友房'],
  ['好友送的卡是什么', '已经记录'],
])('answers "%s" with text about %s', (question, word) => expect(replyTo(question)).toContain(word));
