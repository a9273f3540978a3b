import { expect, test } from 'vitest';
import type { Link } from '#protocol/link.ts';
import { dayOf, SteppedClock } from './clock.ts';
import { AccountsDatabase } from './database.ts';
import { Guest } from './guest.ts';
import { atOnce, memoryLink } from './memoryLink.ts';
import { numberOf, requestFrame, say, SITE } from './messages.ts';
import { openServer } from './open.ts';
import { give, take } from './purse.ts';
import type { GameServer } from './server.ts';
import { desks } from './service/index.ts';

const HOUR = 3_600_000;

const open = (database = new AccountsDatabase()) => {
  const clock = new SteppedClock();
  return { server: openServer({ clock, database }), clock, database };
};

test('sends everything that the client needs after the login, in order', () => {
  const { server } = open();
  const { names } = new Guest(server);
  expect(names[0]).toBe('qecom S2C_Login');
  expect(names[1]).toBe('common S2C_DEFER_INFO');
  expect(names.slice(-3)).toEqual(['nuvocom S2C_ROOM_ID', 'common S2C_USER_INFO', 'common S2C_TOTAL_PLAYER_COUNT']);
  expect(names).toHaveLength(22);
});

test('accepts only the latest session key, and disconnects the earlier client', () => {
  const { server } = open();
  const first = new Guest(server);
  first.forget();
  const second = new Guest(server);
  expect(second.uid).toBe(first.uid);
  expect(first.last('qecom', 'S2C_ForceQuit')).toMatchObject({ errCode: 7 });
  first.enter();
  expect(first.last('qecom', 'S2C_Login')).toMatchObject({ success: false, errCode: 4 });
  expect(first.call('VizWx.init')).toBe('登录信息失效，请重新登录');
  second.send('qecom', 'C2S_Logout', {});
  expect(second.call('VizWx.init')).toBe('登录信息失效，请重新登录');
});

test("ignores a space that a phone adds to the account's name", () => {
  const { server } = open();
  const { uid } = new Guest(server, 'anna');
  expect(new Guest(server, 'anna ').uid).toBe(uid);
  expect(new Guest(server, 'anna b').uid).not.toBe(uid);
});

test.each([
  ['another login', (server: GameServer) => new Guest(server)],
  ['a logout', (_: GameServer, say: (frame: Uint8Array) => void) => say(requestFrame('qecom', 'C2S_Logout', {}))],
])('ignores further requests of the session after %s', (_, end) => {
  const { server } = open();
  server.on('common', { C2S_TEST: (player) => give(player, { beans: 10 }) });
  const { uid, player, login } = new Guest(server);
  const line = () => {
    const heard: unknown[] = [];
    const link: Link = { send: (word) => heard.push(word), close() {}, onOpen: null, onMessage: null, onClose: null };
    return { link, heard, say: (word: Uint8Array | string) => link.onMessage?.(word) };
  };
  const [game, service] = [line(), line()];
  server.connect(game.link);
  game.say(requestFrame('qecom', 'C2S_Login', { uid, key: login.mkey }));
  desks.get(server)!.connect(service.link, uid, login.mkey);
  const beans = () => server.run(() => player.data('purse').beans);
  const before = beans();
  const talk = () => {
    game.say(requestFrame('common', 'C2S_TEST', {}));
    service.say('{"type":103}');
    return [beans() - before, service.heard.length];
  };
  expect(talk()).toEqual([10, 1]);
  end(server, game.say);
  expect(talk()).toEqual([10, 1]);
});

test('limits new accounts per address, but not logins of existing ones', () => {
  const { server, clock } = open();
  const logIn = (account: string, from: string): number => {
    const url = '/lumo58/api.php?request=Zeruz.loginCommon888';
    return (JSON.parse(server.web.answer({ url, body: `code=${account}`, host: '', from })!) as { code: number }).code;
  };
  const codes = Array.from({ length: 600 }, (_, number) => logIn(`crowd${number}`, 'here'));
  expect([codes[0], codes[499], codes[599], server.accounts.uids.length]).toEqual([0, 0, 4444, 500]);
  expect([logIn('crowd0', 'here'), logIn('anna', 'elsewhere')]).toEqual([0, 0]);
  clock.advance(10_000);
  expect([logIn('ben', 'here'), logIn('cleo', 'here')]).toEqual([0, 4444]);
});

test('counts the logins of the day in the login record', () => {
  const { server, clock } = open();
  const logins = () => new Guest(server).login.act?.loginTimes;
  expect([logins(), logins()]).toEqual([1, 2]);
  clock.advance(24 * 3_600_000);
  expect(logins()).toBe(1);
});

test('saves a change before telling anybody, and keeps it after a restart', () => {
  const { server, database } = open();
  const guest = new Guest(server);
  const before = guest.login.info.uid && server.run(() => guest.player.data('purse').beans);
  guest.forget();
  server.run(() => {
    expect(take(guest.player, { beans: 100, diamonds: 1_000_000 })).toBe(false);
    expect(take(guest.player, { beans: 100 })).toBe(true);
    expect(guest.heard).toEqual([]);
  });
  expect(guest.heard.map(({ data }) => data)).toMatchObject([{ type: 0, money: before - 100, chMoneyNew: -100 }]);

  const later = new Guest(open(database).server);
  expect(later.last('common', 'S2C_USER_INFO')).toMatchObject({ coin: before - 100, bFirst: 0 });
});

test('a failed unit of work changes and sends nothing', () => {
  const { server, database } = open();
  const guest = new Guest(server);
  guest.forget();
  const written = () => database.sql.prepare('SELECT * FROM sections').all();
  const kept = written();
  const fail = () =>
    server.run(() => {
      give(guest.player, { beans: 5 });
      throw new Error('no');
    });
  expect(fail).toThrow('no');
  expect(() => server.run(() => give(guest.player, { beans: 0.5 }))).toThrow('no amount');
  expect(() => guest.player.data('purse')).toThrow('server.run');
  expect([written(), guest.heard]).toEqual([kept, []]);
});

/** A server on which each request grants ten beans and returns the total. */
function openGiving(database?: AccountsDatabase): GameServer {
  const { server } = open(database);
  server.on('common', {
    C2S_TEST(player) {
      give(player, { beans: 10 });
      return say('common', 'S2C_UNLOCK_STATE', { id: player.data('purse').beans });
    },
  });
  return server;
}

const askForBeans = (guest: Guest, id: number): number => {
  guest.send('common', 'C2S_TEST', {}, id);
  return guest.last('common', 'S2C_UNLOCK_STATE')!.id;
};

test('grants a retried request once and repeats its reply, even after a restart', () => {
  const database = new AccountsDatabase();
  const start = () => openGiving(database);
  const ask = askForBeans;
  const guest = new Guest(start());
  const first = ask(guest, 7);
  expect([ask(guest, 7), ask(guest, 8), ask(new Guest(start()), 7)]).toEqual([first, first + 10, first]);
});

test('repeats the replies to many requests at once after a reconnect, in any order', () => {
  const guest = new Guest(openGiving());
  const before = askForBeans(guest, 1);
  const ids = Array.from({ length: 47 }, (_, i) => i + 2);
  // The client had already received the first ten replies.
  const answers = [...ids.slice(0, 10), ...ids.slice(24), ...ids.slice(0, 24)].map((id) => askForBeans(guest, id));
  expect(new Set(answers)).toEqual(new Set(ids.map((_, i) => before + 10 * (i + 1))));
});

test('a client that reconnects does not replace a newer login elsewhere', () => {
  const { server, clock } = open();
  const first = new Guest(server, 'anna');
  first.leave();
  const second = new Guest(server, 'anna');
  const isFresh = () => {
    const url = `/lumo58/index.php?m=mobileuser&a=fresh&uid=${first.uid}&mkey=${first.login.mkey}`;
    return JSON.parse(server.web.answer({ url, body: '', host: '' })!).status as number;
  };
  expect(isFresh()).toBe(1);
  first.forget();
  first.enter();
  expect([first.names, second.player.online]).toEqual([['qecom S2C_Login', 'qecom S2C_ForceQuit'], true]);
  // The player may have just logged in and still be loading the game.
  second.leave();
  expect(isFresh()).toBe(1);
  clock.advance(60_000);
  expect(isFresh()).toBe(0);
});

test("players notice nothing when the machine's date is set back", () => {
  const clock = new SteppedClock();
  let correction = 0;
  const server = openServer({
    clock: {
      now: () => clock.now() + correction,
      passed: () => clock.passed(),
      after: (ms, work) => clock.after(ms, work),
    },
  });
  const guest = new Guest(server);
  const before = server.clock.now();
  correction = -3_600_000;
  for (let second = 1; second <= 100; second++) {
    clock.advance(1000);
    for (let request = 0; request < 5; request++) guest.send('common', 'C2S_GET_MONEY', {});
    expect(server.clock.now()).toBe(before + 1000 * second);
  }
  expect(guest.player.online).toBe(true);
});

test('continues with a new day each evening after the date was weeks ahead', () => {
  const database = new AccountsDatabase();
  const days = [20, 1, 2, 3].map((day) => {
    const clock = new SteppedClock(Date.UTC(2026, 0, 5 + day, 12));
    const server = openServer({ clock, database });
    const { player } = new Guest(server);
    clock.advance(HOUR);
    server.run(() => give(player, { beans: 1 }));
    server.close();
    return dayOf(server.clock.now());
  });
  expect(days.map((day) => day - days[0]!)).toEqual([0, 0, 1, 2]);
});

test.each([
  ['a=vizShop', '["mnExchange","1","1"]'],
  ['a=diamondExchange', '["1001"]'],
])('pays a retried web call once, and checks a refused one again: %s', (call, param) => {
  const { server } = open();
  const guest = new Guest(server);
  const diamonds = () => server.run(() => guest.player.data('purse').diamonds);
  const buy = (): number => {
    const url = `/lumo58/index.php?m=mobileuser&${call}&uid=${guest.uid}&mkey=${guest.login.mkey}&time=1&once=1`;
    server.web.answer({ url, body: `param=${param}`, host: '' });
    return diamonds();
  };
  server.run(() => take(guest.player, { diamonds: diamonds() }));
  expect(buy()).toBe(0);
  server.run(() => give(guest.player, { diamonds: 5000 }));
  const left = buy();
  expect([left < 5000, buy()]).toEqual([true, left]);
});

test('cuts off texts that are too long, and ignores unknown call numbers', () => {
  const { server } = open();
  const guest = new Guest(server);
  let length = 0;
  server.on('common', { C2S_AUTHORIZE: (_, { name }) => void (length = name.length) });
  guest.send('common', 'C2S_AUTHORIZE', { name: 'x'.repeat(60_000), head: '', sex: 1 });
  expect(length).toBe(1000);
  const url = `/lumo58/api.php?request=VizWx.getMail&uid=${guest.uid}&mkey=${guest.login.mkey}&time=1&once=`;
  const answers = ['2', '2'.repeat(10_000)].map((once) => server.web.answer({ url: url + once, body: '', host: '' }));
  expect(answers.map((answer) => answer !== null)).toEqual([true, false]);
});

test('drops a retried request that is older than the kept replies', () => {
  const { server, clock } = open();
  const guest = new Guest(server);
  const buy = (id: number) => guest.send('common', 'C2S_CHANGE_SEX', { sex: 1 }, id);
  for (let id = 1; id <= 24; id++) buy(id);
  clock.advance(30_000);
  buy(25);
  guest.forget();
  buy(1);
  expect(guest.heard).toEqual([]);
  buy(20);
  expect(guest.heard).toHaveLength(1);
});

test('logs out the first player when a second one logs in on the same connection', () => {
  const { server } = open();
  const [anna, ben] = [new Guest(server, 'anna'), new Guest(server, 'ben')];
  anna.send('qecom', 'C2S_Login', { uid: ben.uid, key: ben.login.mkey });
  expect([anna.player.online, ben.player.online]).toEqual([false, true]);
});

test('disconnects clients that send too much, send nothing or never log in', () => {
  const { server, clock } = open();
  const connect = () => {
    const [client, host] = memoryLink(atOnce);
    const state = { open: true };
    client.onClose = () => (state.open = false);
    server.connect(host);
    return { client, state };
  };
  const flood = connect();
  for (let i = 0; i < 1000; i++) flood.client.send(new Uint8Array([1, 2, 3]));
  expect(flood.state.open).toBe(false);
  const long = connect();
  long.client.send(new Uint8Array(70_000));
  expect(long.state.open).toBe(false);

  const stranger = connect();
  const guest = new Guest(server);
  clock.advance(10_000);
  expect([stranger.state.open, guest.player.online]).toEqual([false, true]);
  clock.advance(60_000);
  guest.send('qecom', 'C2S_SysHeartBeat', {});
  clock.advance(89_000);
  expect(guest.player.online).toBe(true);
  clock.advance(1_000);
  expect(guest.player.online).toBe(false);
});

test('refuses settings that would grow in each answer', () => {
  const guest = new Guest(openServer());
  const keep = (text: string) => guest.call('VizWx.setting', JSON.stringify({ text }));
  expect([keep('plain'), keep(`http://${SITE}/`)]).toEqual([null, '设置有误']);
  // A host name that would end the JSON text early is not repeated either.
  const { uid, login, server } = guest;
  const url = `/lumo58/api.php?request=VizWx.face&uid=${uid}&mkey=${login.mkey}`;
  expect(server.web.answer({ url, body: 'param=["init"]', host: "$'" })).toContain("http://$'/heads/");
});

test('ignores invalid frames', () => {
  const { server } = open();
  const guest = new Guest(server);
  const [client, host] = memoryLink(atOnce);
  server.connect(host);
  const unknown = requestFrame('common', 'C2S_TEST', {});
  for (const frame of ['text', new Uint8Array(0), new Uint8Array([255]), unknown.subarray(0, 2)]) client.send(frame);
  expect(numberOf('manage', 'C2S_TEST')).toBe(11_000);
  guest.forget();
  guest.send('common', 'C2S_GET_MONEY', {});
  expect(guest.last('common', 'S2C_GET_MONEY')).toMatchObject({ diamonds: 100 });
});
