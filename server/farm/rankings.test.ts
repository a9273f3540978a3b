import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';

const LEVEL = 1;
const WEEK = 7 * 86_400_000;

function open() {
  const clock = new SteppedClock();
  const server = openServer({ clock });
  const guest = new Guest(server);
  server.run(() => (guest.player.data('farm').name = '桃花小院'));
  const board = (rankType: number) => {
    guest.send('manage_hall_cmd', 'C2S_MANAGE_RANKINGS_INFO', { rankType });
    return guest.last('manage_hall_cmd', 'S2C_MANAGE_RANKINGS_INFO')!;
  };
  const earn = (exp: number): void => server.run(() => void (guest.player.data('farm').exp = exp));
  return { clock, server, guest, board, earn };
}

test("lists a farmer from the board's threshold on, and ranks players among neighbours", () => {
  const { guest, board, earn } = open();
  expect(board(LEVEL).rankInfos!.selfInfo).toMatchObject({ rank: -1, score: 1, manorName: '桃花小院' });
  earn(200);
  expect(board(LEVEL).rankInfos!.selfInfo).toMatchObject({ rank: 0, score: 7 });
  earn(4_000_000);
  const { rlist, selfInfo, topNum } = board(LEVEL).rankInfos!;
  expect(selfInfo!.rank).toBe(1);
  expect(rlist).toHaveLength(topNum);
  expect(rlist[0]).toMatchObject({ uid: guest.player.uid, rank: 1 });
  expect(rlist.map(({ score }) => Number(score))).toEqual(
    rlist.map(({ score }) => Number(score)).toSorted((a, b) => b - a),
  );
  expect([2, 3, 4, 5].map((type) => board(type).rankInfos!.rlist.length > 20)).toEqual([true, true, true, true]);
  expect(board(6)).toMatchObject({ errCode: -1 });
});

test('sends the prizes of a week by mail once, in the next week', () => {
  const { clock, server, guest, earn } = open();
  earn(4_000_000);
  const letters = (): string[] =>
    server
      .run(() => guest.player.data('mail').letters.map(({ title }) => title))
      .filter((title) => title.includes('榜'));
  guest.enter();
  expect(letters()).toEqual([]);
  clock.advance(WEEK);
  guest.enter();
  guest.enter();
  expect(letters()).toEqual(['庄园等级榜奖励']);
});

test('gives the first prize to the leader at the end of the week, whoever logs in first afterwards', () => {
  const { clock, server, guest } = open();
  const late = new Guest(server, 'late');
  const like = (who: Guest, likes: number): void => server.run(() => void (who.player.data('visits').likes = likes));
  server.run(() => (late.player.data('farm').name = '流水'));
  for (const who of [guest, late]) who.enter();
  like(late, 1_000_000);
  like(guest, 900_000);
  clock.advance(WEEK);
  guest.enter();
  like(guest, 2_000_000);
  late.enter();
  const places = [late, guest].map((who) => server.run(() => who.player.data('mail').letters.map(({ text }) => text)));
  expect(places.map((texts) => texts.join('').match(/点赞榜中获得第(\d)名/)?.[1])).toEqual(['1', '2']);
});

test('keeps the ranking in spite of a thousand new accounts and their likes', () => {
  const { clock, server, guest, board, earn } = open();
  earn(4_000_000);
  guest.enter();
  const late = new Guest(server, 'late');
  late.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '流水' });
  for (let number = 0; number < 1100; number++) {
    const one = new Guest(server, `crowd ${number}`);
    one.send('manage_hall_cmd', 'C2S_PLAYER_LIKE_OPERATION', { uid: late.uid });
  }
  expect(board(LEVEL).rankInfos!.selfInfo!.rank).toBe(1);
  expect(board(5).rankInfos!.rlist.map(({ uid }) => uid)).not.toContain(late.uid);
  clock.advance(WEEK);
  new Guest(server, 'crowd 7');
  expect(server.run(() => guest.player.data('mail').letters.map(({ title }) => title))).toContain('庄园等级榜奖励');
});

test('counts no likes from other accounts at the same address on a shared server', () => {
  const server = openServer({ clock: new SteppedClock(), isShared: true });
  const [alone, liked] = ['alone', 'liked'].map((name) => new Guest(server, name)) as [Guest, Guest];
  for (const { player } of [alone, liked]) server.run(() => (player.data('farm').name = `庄园${player.uid}`));
  for (let number = 0; number < 20; number++) {
    const fan = new Guest(server, `fan ${number}`);
    server.run(() => (fan.player.data('farm').exp = 100));
    for (const [from, { uid }] of [
      ['10.0.0.1', alone],
      [`10.0.0.${number}`, liked],
    ] as const) {
      fan.player.from = from;
      fan.send('manage_hall_cmd', 'C2S_PLAYER_LIKE_OPERATION', { uid });
    }
  }
  const scores = [alone, liked].map((guest) => {
    guest.send('manage_hall_cmd', 'C2S_MANAGE_RANKINGS_INFO', { rankType: 5 });
    return guest.last('manage_hall_cmd', 'S2C_MANAGE_RANKINGS_INFO')!.rankInfos!.selfInfo!.score;
  });
  expect(scores).toEqual([1, 20]);
});
