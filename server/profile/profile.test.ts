import { expect, test } from 'vitest';
import { SteppedClock } from '../clock.ts';
import { AccountsDatabase } from '../database.ts';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { TestTable } from '../tables/testing.ts';
import { ownedSkins } from '../wardrobe/worn.ts';

const RENAME_CARD = 1000;

function person(account = 'anna') {
  const server = openServer({ clock: new SteppedClock() });
  const guest = new Guest(server, account);
  server.run(() => award(guest.player, [{ id: RENAME_CARD, num: 1 }]));
  return { server, guest };
}

test.each([
  ['', '请输入角色名称'],
  ['一二三四五六七', '角色名称长度不可超过6个字'],
  ['<b>hi', '名称中含有特殊字符，请重新输入'],
  ['系统消息', '名称中含有敏感词，请重新输入'],
  ['ben', '该名称已被使用'],
  // Looks like a name that is taken.
  ['Bén', '该名称已被使用'],
  ['ben\u3164', '名称中含有特殊字符，请重新输入'],
  ['bеn', '名称中含有特殊字符，请重新输入'], // with a Russian letter
  ['官·方', '名称中含有敏感词，请重新输入'],
  ['大傻·逼', '名称中含有敏感词，请重新输入'],
  ['小⻢', '名称中含有特殊字符，请重新输入'], // with a radical
])('refuses the name "%s"', (name, sTip) => {
  const { server, guest } = person();
  new Guest(server, 'ben');
  guest.send('common', 'C2S_CHANGE_NAME', { name });
  expect(guest.last('common', 'S2C_CHANGE_NAME')).toMatchObject({ errCode: 1, sTip });
  expect(server.run(() => countOf(guest.player, RENAME_CARD))).toBe(1);
});

test('treats names that look alike as one, and allows words that only contain an insult', () => {
  const { server, guest } = person();
  new Guest(server, '未来清风');
  for (const [name, errCode] of [
    ['末来淸风', 1],
    ['小鸡巴士', 0],
    ['尼玛卓玛', 0],
    // The player's own name, with a capital letter.
    ['Anna', 0],
    ['自带BGM', 0],
    ['超级GM', 1],
    ['图书管理员', 0],
    ['老妈逼婚', 0],
    ['妈逼', 1],
    ['饼干他妈', 0],
  ] as const) {
    guest.send('common', 'C2S_NAME_CHECK', { name });
    expect([name, guest.last('common', 'S2C_NAME_CHECK')!.errCode]).toEqual([name, errCode]);
  }
});

test("refuses the name of another player's farm, as farms are searched by name", () => {
  const { server, guest } = person();
  const ben = new Guest(server, 'ben');
  ben.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '小溪' });
  const answers = [guest, ben].map((one) => {
    one.send('common', 'C2S_NAME_CHECK', { name: '小溪' });
    return one.last('common', 'S2C_NAME_CHECK')!.errCode;
  });
  expect([answers, new Guest(server, '小溪').login.info.uname]).toEqual([[1, 0], expect.stringContaining('豆友')]);
});

test.each([
  ['桂花糕', '桂花糕'],
  ['小 明<b>', '小明b'],
  ['系统管理员', '豆友2'],
  ['村長', '豆友2'],
  ['豆友3', '豆友2'],
  ['ann a', '豆友2'],
])('a new player who enters "%s" is called %s', (account, name) => {
  const { server } = person();
  expect(new Guest(server, account).login.info.uname).toBe(name);
});

test('hides login names on a shared server', () => {
  const database = new AccountsDatabase();
  const alone = new Guest(openServer({ database }), 'anna');
  alone.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: 'anna' });
  const server = openServer({ clock: new SteppedClock(Date.now()), database, isShared: true });
  const eve = new Guest(server, 'eve');
  server.run(() => award(eve.player, [{ id: RENAME_CARD, num: 1 }]));
  const named = ({ uid, player }: Guest) =>
    server.run(() => [server.player(uid).data('profile').name, server.player(uid).data('farm').name, player.uid]);
  expect(named(alone)).toEqual([`豆友${alone.uid - 100_000}`, `庄园${alone.uid - 100_000}`, alone.uid]);
  expect(eve.login.info.uname).toBe(`豆友${eve.uid - 100_000}`);
  eve.send('common', 'C2S_CHANGE_NAME', { name: 'Eve' });
  expect(eve.last('common', 'S2C_CHANGE_NAME')!.errCode).toBe(1);
  expect(new Guest(server, 'anna').uid).toBe(alone.uid);
});

test('charges a card for a new name', () => {
  const { server, guest } = person();
  for (const name of ['桂花糕', '糯米糕']) guest.send('common', 'C2S_CHANGE_NAME', { name });
  expect(guest.last('common', 'S2C_CHANGE_NAME')!.sTip).toBe('您的改名卡不足');
  expect(server.run(() => guest.player.data('profile').name)).toBe('桂花糕');
});

test('gives new players different portraits', () => {
  const { server } = person();
  const faces = ['ben', 'carl', 'dora'].map((name) => {
    const { player } = new Guest(server, name);
    return server.run(() => player.data('profile').face);
  });
  expect(new Set(faces).size).toBe(3);
});

test('shows a new portrait and frame at the table at once', () => {
  const { guest, clock } = new TestTable();
  guest.forget();
  guest.call('VizWx.face change', 3);
  const head = expect.stringContaining('/heads/1-2.') as string;
  expect(guest.last('common', 'S2C_AUTHORIZE')).toMatchObject({ errCode: 0, uid: guest.uid, head });
  guest.send('common', 'C2S_CHANGE_SKIN', { type: 1, skinId: 0 });
  expect(guest.names.slice(-2)).toEqual(['common S2C_ALL_PLAY_USE_SKIN', 'common S2C_CHANGE_SKIN']);
  // Other clients don't redraw the table for each of many quick changes.
  const heard = (): number => guest.names.filter((name) => name === 'common S2C_ALL_PLAY_USE_SKIN').length;
  for (let i = 0; i < 50; i++) guest.send('common', 'C2S_CHANGE_SKIN', { type: 1, skinId: 0 });
  expect(heard()).toBe(1);
  clock.advance(1000);
  expect(heard()).toBe(2);
});

test("shows the profiles of bots only while they sit at the player's table", () => {
  const table = new TestTable({ seed: 2 });
  table.until('common S2C_START_GAME');
  const persona = table.table.state.sitters.find((sitter) => sitter!.persona)!;
  expect(table.guest.call('VizWx.getInfo', persona.uid)).toMatchObject({
    userinfo: { uid: persona.uid, uname: persona.persona!.name },
  });
  expect(table.guest.call('VizWx.getInfo', 5)).toBe('该玩家不存在');
});

test("classic games unlock the season's frame, bubble and clock", () => {
  const { server, guest } = person();
  const game = { gameType: 10, pattern: 1, wins: false, multiple: 1, change: -100 };
  const had = [10, 40, 50].map((games) => {
    for (let i = 0; i < games; i++) server.run(() => server.happened.tell('played', guest.player, game));
    return server.run(() => ownedSkins(guest.player).map(({ id }) => id));
  });
  expect(had).toEqual([[111], [111, 310], [111, 310, 210]]);
});

test('lets players wear only skins that they own, until those expire', () => {
  const { server, guest } = person();
  const wear = (skinId: number) => {
    guest.send('common', 'C2S_CHANGE_SKIN', { type: 1, skinId });
    return guest.last('common', 'S2C_CHANGE_SKIN')!.errCode;
  };
  expect(wear(113)).toBe(1);
  server.run(() => award(guest.player, [{ id: 113, num: 1, type: 1, seconds: 60 }]));
  expect(wear(113)).toBe(0);
  const frame = () => (guest.call('VizWx.getInfo', guest.uid) as { userinfo: { headDecorate: number } }).userinfo;
  expect(frame().headDecorate).toBe(113);
  (server.clock.machine as SteppedClock).advance(60_000);
  expect(frame().headDecorate).toBe(0);
});

test('uses up a gender card only for a real change, and updates the profile', () => {
  const { server, guest } = person();
  const GENDER_CARD = 1001;
  server.run(() => award(guest.player, [{ id: GENDER_CARD, num: 3 }]));
  const sexes = () => server.run(() => [1 - guest.player.data('profile').sex, guest.player.data('farm').sex]);
  const present = sexes()[0]!;
  const change = (sex: number): number => {
    guest.send('common', 'C2S_CHANGE_SEX', { sex });
    return server.run(() => countOf(guest.player, GENDER_CARD));
  };
  expect(sexes()).toEqual([present, present]);
  expect([change(present), change(1 - present), change(1 - present)]).toEqual([3, 2, 2]);
  guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: '桃花源', sex: present });
  expect(sexes()).toEqual([1 - present, 1 - present]);
});
