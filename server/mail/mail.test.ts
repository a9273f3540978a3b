import { expect, test } from 'vitest';
import type { Mail } from '#protocol/webApi.ts';
import { SteppedClock } from '../clock.ts';
import { countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { sendMail, sendRest } from './box.ts';

const DAY = 24 * 3600 * 1000;

function mailbox() {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server, 'anna');
  const letters = (): Mail[] => guest.call('VizWx.getMail') as Mail[];
  const send = (title: string, num = 0): void =>
    server.run(() => sendMail(guest.player, { title, text: '', goods: num ? [{ id: 51, num }] : [] }));
  const counters = (): number => server.run(() => countOf(guest.player, 51));
  return { clock, server, guest, letters, send, counters };
}

test('welcomes a new player once, and grants every gift once', () => {
  const { guest, letters, send, counters } = mailbox();
  const [welcome, ...others] = letters();
  expect([welcome!.title, others]).toEqual(['欢迎来到豆豆村', []]);
  send('a gift', 3);
  const before = counters();
  const [{ id }] = letters() as [Mail];
  const answers = [1, 2].map(() => guest.call('VizWx.mailReward', id));
  expect([answers, counters()]).toEqual([[[{ id: 51, num: 3 }], '奖励已领取'], before + 3]);
  expect(guest.call('VizWx.allMailReward')).toContainEqual({ id: 50, num: 20_000 });
  expect([guest.call('VizWx.allMailReward'), counters()]).toEqual(['没有可领取的奖励', before + 3]);
});

test('keeps mails with unclaimed goods from being deleted, until they expire after thirty days', () => {
  const { clock, guest, letters, send } = mailbox();
  send('news');
  send('a gift', 1);
  const ids = letters().map(({ id }) => id);
  guest.call('VizWx.read', ids.join());
  guest.call('VizWx.delMail', ids.join());
  expect(letters().map(({ title }) => title)).toEqual(['a gift', '欢迎来到豆豆村']);
  clock.advance(30 * DAY);
  expect([letters(), guest.call('VizWx.mailReward', ids[0]!)]).toEqual([[], '邮件已过期']);
});

test('keeps earned goods that were mailed to an offline player until the next login', () => {
  const { clock, server, guest, letters, send } = mailbox();
  guest.leave();
  clock.advance(40 * DAY);
  send('a prize', 1);
  server.run(() => sendRest(guest.player, 'the rest', '', [{ id: 51, num: 1 }]));
  clock.advance(1000 * DAY);
  guest.enter();
  const titles = () => letters().map(({ title }) => title);
  expect([titles().includes('the rest'), titles().includes('a prize')]).toEqual([true, false]);
  clock.advance(30 * DAY);
  expect(titles()).not.toContain('the rest');
});

test.each(['read', 'unread'])('makes room in a mailbox full of %s news without losing a gift', (state) => {
  const { guest, letters, send, counters } = mailbox();
  send('a gift', 3);
  for (let i = 0; i < 120; i++) {
    send('news');
    if (state === 'read') guest.call('VizWx.read', letters()[0]!.id);
  }
  const before = counters();
  expect(letters()).toHaveLength(100);
  guest.call('VizWx.allMailReward');
  expect(counters()).toBe(before + 3);
});

test('grants the oldest goods to make room in a mailbox full of gifts', () => {
  const { letters, send, counters } = mailbox();
  const before = counters();
  for (let i = 0; i < 102; i++) send('a gift', 1);
  // The welcome mail came before two of them.
  expect([letters().length, counters() - before]).toEqual([100, 2]);
});

test("compensates once for each week's maintenance", () => {
  const { clock, guest, letters } = mailbox();
  clock.advance(7 * DAY);
  for (let i = 0; i < 2; i++) guest.enter();
  expect(letters().map(({ title }) => title)).toEqual(['例行维护补偿', '欢迎来到豆豆村']);
});

test('announces a new season once', () => {
  const { clock, guest, letters } = mailbox();
  const seen = new Set<string>();
  for (let day = 0; day < 180; day++) {
    clock.advance(DAY);
    guest.enter();
    for (const { id, title } of letters()) if (title.endsWith('赛季开启')) seen.add(`${title} ${id}`);
  }
  expect([...seen].map((title) => title.split(' ')[0])).toEqual(['S2赛季开启', 'S3赛季开启']);
});
