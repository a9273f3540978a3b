import { expect, test, vi } from 'vitest';
import { fill } from '#protocol/damage.ts';
import type { Message } from '#protocol/messages.ts';
import { RoomState } from '#protocol/numbers.ts';
import { SteppedClock } from '../clock.ts';
import { AccountsDatabase } from '../database.ts';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { allCommands, requestOf } from '../messages.ts';
import { openServer } from '../open.ts';
import { give, take } from '../purse.ts';
import { seeded } from '../random.ts';
import { settingsOf } from '../settings.ts';
import { TestTable, adviceFor, sendAct, tableOf } from './testing.ts';

const ROOMS = [1, 10, 20, 30, 40, 50, 70];

const pursesOf = ({ guests, server }: TestTable) =>
  server.run(() => guests.map(({ player }) => structuredClone(player.data('purse'))));

test.each(ROOMS)('room %i: plays from the match to the result, and the next hand with other players', (gameType) => {
  const table = new TestTable({ gameType });
  table.until('common S2C_START_GAME');
  const before = table.table.state.sitters.map((_, seat) => table.server.run(() => table.table.moneyAt(seat)));
  const end = table.playOut();
  const names = [...new Set(table.heard.map(({ name }) => name.split(' ')[1]!))];
  const order = ['S2C_ENTER_MATCH', 'S2C_TITLE_INFO', 'S2C_START_GAME', 'S2C_WHO_FIRST', 'S2C_FIRST_OUTCARDS'];
  expect(names.filter((name) => order.includes(name))).toEqual(order);
  const late = ['S2C_UPDATE_MONEY', 'S2C_PLAYBACK_INFO', 'S2C_END_GAME_REWARD', 'S2C_END_COMMON_INFO'];
  expect(names.filter((name) => late.includes(name))).toEqual(late);

  const { seats } = end.data as { seats: { coin: number; changeCoin: number }[] };
  const fee = table.table.room.fee;
  expect(seats.map(({ coin }) => coin)).toEqual(seats.map(({ changeCoin }, seat) => before[seat]! + changeCoin - fee));
  expect(seats.reduce((sum, { changeCoin }) => sum + changeCoin, 0)).toBe(0);

  table.guest.send('common', 'C2S_GET_PLAYLOG', { gameType: 0 });
  const { todayInfo, playInfo } = table.guest.last('common', 'S2C_GET_PLAYLOG')!;
  const isLogged = gameType >= 10;
  expect([todayInfo!.total, playInfo.map((game) => game.gameType)]).toEqual(isLogged ? [1, [gameType]] : [0, []]);

  const present = table.table;
  const others = present.dealtIn.map((sitter) => sitter?.persona?.name);
  table.guest.send('common', 'C2S_NEXT_MATCH', { gameType });
  const other = table.table;
  expect(other).not.toBe(present);
  // The client retries when the reply is late.
  for (let i = 0; i < 3; i++) table.guest.send('common', 'C2S_NEXT_MATCH', { gameType });
  table.until('common S2C_START_GAME');
  expect(table.table).toBe(other);
  for (const { persona } of other.dealtIn.map((sitter) => sitter!))
    if (persona) expect(others).not.toContain(persona.name);
});

test('shows the running hand to a player who gets ready during it', () => {
  const table = new TestTable({ players: 2 });
  table.until('common S2C_FIRST_OUTCARDS');
  const { hand } = table.table;
  const [, other] = table.guests;
  other!.forget();
  other!.send('common', 'C2S_VIZ_PREPARE', { type: 1, gameType: 10 });
  expect(other!.last('common', 'S2C_RECOVER_GAME')).toBeDefined();
  table.playOut();
  expect(table.table.hand).toBe(hand);
});

test.each([1, 10, 30, 70])('room %i: the others finish their hand, whatever one player sends', (gameType) => {
  const families = ['common', 'nuvocom', 'nuvoRank', 'nuvoRoom', 'roomCard', 'xl', 'energy'];
  const requests = [...allCommands].filter(([, one]) => families.includes(one.family) && one.name.startsWith('C2'));
  const random = seeded(gameType);
  const table = new TestTable({ gameType, players: 3 });
  table.until('common S2C_FIRST_OUTCARDS');
  const { hand } = table.table;
  const [, , spoilsport] = table.guests;
  while (hand!.state.stage !== 'over') {
    for (let times = 0; times < 40; times++) {
      const [cmd, { type }] = requests[Math.floor(random() * requests.length)]!;
      spoilsport!.throwFrame(requestOf(cmd, type.encode(fill(type, random)).finish(), 0));
    }
    for (const guest of table.guests) {
      const act = random() < 0.2 && adviceFor(table.server, guest.uid);
      if (act) sendAct(guest, act);
    }
    expect(table.table.hand).toBe(hand);
    table.clock.advance(100);
  }
});

test('gives all seats of a table different portraits', () => {
  const table = new TestTable({ gameType: 10, seed: 23 });
  table.until('common S2C_START_GAME');
  const faces = table.table.dealtIn.flatMap((sitter) => sitter?.persona?.head ?? []);
  expect(new Set(faces).size).toBe(2);
});

test('shows the exact state of the hand after a reconnect at any moment', () => {
  const table = new TestTable({ gameType: 20, seed: 3 });
  table.until('common S2C_START_GAME');
  const stages = new Set<number>();
  for (let isOver = false; !isOver;) {
    const { guest } = table;
    guest.leave();
    guest.forget();
    guest.enter();
    expect(guest.last('nuvocom', 'S2C_ROOM_ID')).toMatchObject({ state: 1 });
    expect(guest.last('common', 'S2C_ENTER_MATCH')).toMatchObject({ isResume: 1, gameType: 20 });
    const recovery = guest.last('common', 'S2C_RECOVER_GAME')!;
    const { state } = table.table.hand!;
    expect(recovery.priCards).toEqual(state.hands[table.table.seatOf(guest.uid)]);
    expect(recovery.seats.map(({ cardsCount }) => cardsCount)).toEqual(state.hands.map((cards) => cards.length));
    expect(recovery.turnSid).toBe(state.turn + 1);
    stages.add(recovery.stage);
    guest.forget();
    const act = adviceFor(table.server, guest.uid);
    if (act) sendAct(guest, act);
    isOver = table.step().some(({ name }) => name === 'laizi S2C_END_LAIZI_GAME');
  }
  expect([...stages]).toEqual([1, 2, 3, 4]);
});

test('shows the members at the table, their titles and props, also after a reconnect', () => {
  const table = new TestTable();
  const { guest, server } = table;
  server.run(() => {
    guest.player.data('membership').cards[1] = { end: table.clock.now() + 3_600_000, day: 0 };
    guest.player.data('payments').yuan = 100;
    award(guest.player, [{ id: 51, num: 4 }]);
  });
  const { count } = table.until('common S2C_REMEMBERCARD_INFO').data as { count: number };
  expect(count).toBeGreaterThan(0);
  guest.leave();
  guest.forget();
  guest.enter();
  expect(guest.last('common', 'S2C_END_COMMON_INFO')).toMatchObject({ fsDayCount: 3 });
  const own = guest.last('common', 'S2C_ENTER_MATCH')!.seats.find(({ uid }) => uid === guest.uid)!;
  expect(own.newVip).toBe(1);
  expect(own.nobleLv).toBeGreaterThan(0);
  expect(guest.last('common', 'S2C_RECOVER_GAME')).toMatchObject({ isShowRC: 1, rcCount: count });
});

test('plays for a player who is away, counts the hand, and repeats its end until the player goes on', () => {
  const table = new TestTable({ players: 2 });
  const [stays, goes] = table.guests as [Guest, Guest];
  expect(tableOf(table.server, goes.uid)).toBe(table.table);
  table.until('common S2C_FIRST_OUTCARDS');
  const before = pursesOf(table)[1]!.beans;
  goes.leave();
  table.playOut();
  expect(stays.uid).not.toBe(goes.uid);
  expect(table.heard.some(({ name }) => name === 'common S2C_SOMEONE_AUTO')).toBe(true);
  expect(pursesOf(table)[1]!.beans).not.toBe(before);
  for (const isMissed of [true, true, false]) {
    if (!isMissed) goes.send('nuvocom', 'C2S_QUIT_ROOM', {});
    goes.leave();
    goes.forget();
    goes.enter();
    expect(goes.last('nuvocom', 'S2C_ROOM_ID')).toMatchObject({ state: isMissed ? RoomState.Ended : RoomState.None });
    expect(goes.last('common', 'S2C_ENTER_MATCH') !== undefined).toBe(isMissed);
    expect(goes.last('happy', 'S2C_END_HAPPY_GAME') !== undefined).toBe(isMissed);
    expect(goes.last('common', 'S2C_PUSH_PROP_INFO') !== undefined).toBe(isMissed);
    expect(tableOf(table.server, goes.uid)).toBeUndefined();
  }
});

test('keeps the seat through a short disconnect before the deal', () => {
  const table = new TestTable();
  const { guest } = table;
  const present = table.table;
  guest.leave();
  guest.enter();
  expect(guest.last('common', 'S2C_ENTER_MATCH')).toMatchObject({ errCode: 0, isResume: 0 });
  expect(table.table).toBe(present);
  table.until('common S2C_START_GAME');
});

test('a player who leaves and returns or keeps disconnecting delays nobody else', () => {
  const table = new TestTable({ players: 2 });
  const [waits, comes] = table.guests as [Guest, Guest];
  const present = tableOf(table.server, waits.uid)!;
  const start = table.clock.now();
  for (let times = 0; times < 20 && present.state.phase === 'gather'; times++) {
    comes.send('nuvoRank', times % 2 === 0 ? 'C2S_CANCEL_MATCH' : 'C2S_MATCH', { type: 10 });
    table.clock.advance(250);
  }
  expect(present.state.phase).toBe('hand');
  expect(table.clock.now() - start).toBeLessThan(5000);

  const other = new TestTable({ players: 2, seed: 2 });
  const [stays, goes] = other.guests as [Guest, Guest];
  while (other.table.hasRoom) other.clock.advance(100);
  goes.leave();
  other.clock.advance(700);
  expect([other.table.state.phase, tableOf(other.server, goes.uid)]).toEqual(['hand', undefined]);
  expect(stays.names).toContain('common S2C_START_GAME');
});

test('a cheating client gains nothing and disturbs nobody', () => {
  const table = new TestTable({ players: 2 });
  const [honest, cheat] = table.guests as [Guest, Guest];
  table.until('common S2C_FIRST_OUTCARDS');
  const { hand } = table.table;
  const other = table.table.seatOf(honest.uid);
  while (hand!.state.turn !== other) {
    const act = adviceFor(table.server, cheat.uid);
    if (act) sendAct(cheat, act);
    table.step();
  }
  const state = structuredClone(hand!.state);
  const purses = pursesOf(table);
  honest.forget();
  const stolen = hand!.state.hands[other]!;
  cheat.send('common', 'C2S_CARDS_OUT', { cards: stolen, tzz: 51020174 });
  cheat.send('common', 'C2S_CARDS_OUT', { cards: Array.from({ length: 20_000 }, () => 31) });
  cheat.send('common', 'C2S_JDZ', { act: 0 });
  cheat.send('common', 'C2S_MULTIPLE', { sid: other + 1, multiple: 1, type: 1 });
  cheat.send('common', 'C2S_OPEN_DEAL', { sid: other + 1, multiple: 1_000 });
  cheat.send('xl', 'C2S_GIVEUP', {});
  cheat.send('nuvocom', 'C2S_QUIT_ROOM', {});
  expect(cheat.last('nuvocom', 'S2C_QUITROOM')).toMatchObject({ errCode: 1 });
  for (const type of [11, 99, -1]) cheat.send('nuvoRank', 'C2S_MATCH', { type });
  for (let i = 0; i < 1_000; i++) cheat.send('common', 'C2S_QUICK_START', { type: i });
  expect(hand!.state).toEqual(state);
  expect(pursesOf(table)).toEqual(purses);
  expect(honest.heard).toEqual([]);
  table.playOut();
});

test.each([
  ['to nobody without the prop', 0],
  ['to a player with the prop', 1],
])('shows the bottom cards during the bidding %s', (_, looks) => {
  const table = new TestTable();
  const { guest } = table;
  table.server.run(() => award(guest.player, [{ id: 53, num: looks }]));
  const cardsIn = (name: string) =>
    table.heard.filter((heard) => heard.name === name).map(({ data }) => (data as { pubCards: number[] }).pubCards);
  table.until('nuvocom S2C_WHO_FIRST');
  guest.enter();
  expect(guest.last('common', 'S2C_RECOVER_GAME')!.pubCards).toEqual([]);
  const { bottom } = table.table.hand!.state;
  expect(guest.last('common', 'S2C_PROP_USE_INFO')?.pubCards).toEqual(looks ? bottom : undefined);
  table.until('common S2C_FIRST_OUTCARDS');
  expect(cardsIn('common S2C_START_GAME').flat()).toEqual([]);
  expect(cardsIn('common S2C_PROP_USE_INFO').length > 0).toBe(looks > 0);
  expect(cardsIn('common S2C_OVER_JDZ').at(-1)).toEqual(table.table.hand!.state.bottom);
});

test('a hand uses up one look at the bottom cards, unless a hero shows them', () => {
  const left: { own?: number; hero?: number } = {};
  for (let seed = 1; left.own === undefined || left.hero === undefined; seed++) {
    const table = new TestTable({ seed });
    const { player, uid } = table.guest;
    table.server.run(() => award(player, [{ id: 53, num: 1 }]));
    table.until('common S2C_FIRST_OUTCARDS');
    const isHero = table.table.skills.some((used) => used.uid === uid && used.skill === 1);
    left[isHero ? 'hero' : 'own'] = table.server.run(() => countOf(player, 53));
  }
  expect(left).toEqual({ own: 0, hero: 1 });
});

test('refunds everything after a crash during a hand', () => {
  const database = new AccountsDatabase();
  const table = new TestTable({ database });
  const before = pursesOf(table);
  table.until('common S2C_FIRST_OUTCARDS');
  const clock = new SteppedClock();
  const guest = new Guest(openServer({ clock, database }), 'player 0');
  expect(guest.uid).toBe(table.guest.uid);
  expect(guest.server.run(() => [guest.player.data('purse')])).toEqual(before);
  expect(guest.last('nuvocom', 'S2C_ROOM_ID')).toMatchObject({ state: 0 });
  guest.send('common', 'C2S_QUICK_START', { type: 0 });
  clock.advance(10_000);
  expect(guest.last('common', 'S2C_START_GAME')!.cards).toHaveLength(17);
});

test.each([
  ['blood coins', 30, (guest: Guest) => guest.server.run(() => guest.player.data('purse').bloodCoins)],
  ['a look at the bottom cards', 10, (guest: Guest) => guest.server.run(() => countOf(guest.player, 53))],
])('refunds %s once at the next login if the server stops during a hand', (_, gameType, owned) => {
  const database = new AccountsDatabase();
  const table = new TestTable({ gameType, database });
  table.server.run(() => award(table.guest.player, [{ id: 53, num: 1 }]));
  const before = owned(table.guest);
  while (owned(table.guest) === before) table.step();
  for (let starts = 0; starts < 2; starts++) {
    const guest = new Guest(openServer({ clock: new SteppedClock(table.clock.now()), database }), 'player 0');
    const letters = guest.server.run(() => guest.player.data('mail').letters.map(({ title }) => title));
    expect([owned(guest), letters.filter((title) => title === '牌局异常补偿')]).toEqual([before, ['牌局异常补偿']]);
  }
});

test('keeps the winnings of a player who left a blood game early, even after a crash', () => {
  const database = new AccountsDatabase();
  const table = new TestTable({ gameType: 30, players: 3, database });
  const coinsOf = (guests: readonly Guest[]): number =>
    guests.reduce((sum, { server, player }) => sum + server.run(() => player.data('purse').bloodCoins), 0);
  const before = coinsOf(table.guests);
  table.until('xl S2C_ONE_END_GAME');
  const { places } = table.table.hand!.state;
  const out = table.guests.find(({ uid }) => places[table.table.seatOf(uid)]! > 0)!;
  out.send('nuvocom', 'C2S_QUIT_ROOM', { gameType: 30 });
  expect(tableOf(table.server, out.uid)).toBeUndefined();
  const server = openServer({ clock: new SteppedClock(table.clock.now()), database });
  expect(coinsOf(table.guests.map(({ account }) => new Guest(server, account)))).toBe(before);
});

test('breaks off a hand on a full disk, and frees its players', () => {
  const database = new AccountsDatabase();
  const table = new TestTable({ database });
  const before = pursesOf(table);
  table.until('common S2C_FIRST_OUTCARDS');
  const transaction = vi.spyOn(database, 'transaction').mockImplementation(() => expect.fail('ENOSPC'));
  table.until('nuvocom S2C_QUITROOM');
  expect([pursesOf(table), tableOf(table.server, table.guest.uid)]).toEqual([before, undefined]);
  transaction.mockRestore();
  table.guest.enter();
  table.guest.send('common', 'C2S_QUICK_START', { type: 0 });
  expect(table.guest.last('common', 'S2C_ENTER_MATCH')!.errCode).toBe(0);
});

test('a late ready button leads to the next hand, even if the others have gone on', () => {
  const table = new TestTable({ players: 2 });
  const [quick, slow] = table.guests as [Guest, Guest];
  table.playOut();
  const present = table.table;
  quick.send('common', 'C2S_VIZ_PREPARE', { gameType: 10, type: 1 });
  expect(slow.last('common', 'S2C_VIZ_PREPARE')).toMatchObject({ errCode: 0, uid: quick.uid });
  table.clock.advance(7_000);
  expect(tableOf(table.server, slow.uid)).toBeUndefined();
  table.clock.advance(3_000);
  expect(present.state.phase).toBe('hand');
  slow.send('common', 'C2S_VIZ_PREPARE', { gameType: 10, type: 1 });
  const answers = ['common S2C_VIZ_PREPARE', 'common S2C_ENTER_MATCH'];
  expect(slow.names.filter((name) => answers.includes(name)).slice(-2)).toEqual(answers);
  expect(tableOf(table.server, slow.uid)).not.toBe(present);
});

test.each([
  [10, 'C2S_NEXT_MATCH'],
  [1, 'C2S_RANK_MATCH'],
] as const)(
  'room %i: a player who goes on meets other players, even if the last ones got ready at the same time',
  (gameType, request) => {
    const table = new TestTable({ gameType, players: 2 });
    const [guest, other] = table.guests as [Guest, Guest];
    table.playOut();
    other.send('common', 'C2S_VIZ_PREPARE', { gameType, type: 1 });
    guest.send('common', request, { gameType });
    expect(guest.last('common', 'S2C_ENTER_MATCH')!.errCode).toBe(0);
    expect(tableOf(table.server, guest.uid)).not.toBe(tableOf(table.server, other.uid));
  },
);

test('grants the bankruptcy aid once, and only to bankrupt players', () => {
  const { guest, server } = new TestTable();
  const beans = () => server.run(() => guest.player.data('purse').beans);
  const ask = (multiple = 1) => {
    guest.send('common', 'C2S_BANKRUPT_INFO', { multiple });
    return guest.last('common', 'S2C_BANKRUPT_INFO')!;
  };
  expect(ask()).toMatchObject({ errCode: 1, coin: 0 });
  server.run(() => take(guest.player, { beans: beans() - 7 }));
  expect([ask(), ask()]).toMatchObject([
    { errCode: 0, used: 1, coin: 10_000 },
    { errCode: 1, used: 1, coin: 0 },
  ]);
  expect(beans()).toBe(10_007);

  // Nobles get more, and beans in the safe box count.
  const set = (kept: number) =>
    server.run(() => {
      take(guest.player, { beans: beans() });
      guest.player.data('safeBox').beans = kept;
      guest.player.data('payments').yuan = 6;
    });
  set(5_000);
  expect(ask().errCode).toBe(1);
  set(0);
  expect(ask().coin).toBe(11_500);

  // A video doubles it, twice a day.
  const raised = [1, 2, 3].map(() => {
    set(0);
    return ask(2).coin;
  });
  expect(raised).toEqual([23_000, 23_000, 11_500]);
});

test.each([
  ['a new player in a cheap room', 10, 0, true],
  ['a new player in an expensive room', 13, 0, false],
  ['an experienced player in an expensive room', 13, 50, true],
])('matches players by their experience: %s', (_, gameType, games, meet) => {
  const server = openServer({ clock: new SteppedClock() });
  const guests = [0, 1].map((i) => new Guest(server, `player ${i}`));
  const tables = [50, games].map((played, i) => {
    const guest = guests[i]!;
    server.run(() => {
      give(guest.player, { beans: 10_000_000 });
      guest.player.data('career').games = played;
    });
    guest.send('nuvoRank', 'C2S_MATCH', { type: gameType });
    return tableOf(server, guest.uid)!;
  });
  expect(tables[0] === tables[1]).toBe(meet);
  if (!meet) return;
  // Anti-cheat: new accounts don't meet, so their gifts can't be lost to each other.
  while (!tables[0]!.hand) (server.clock.machine as SteppedClock).advance(100);
  const cap = games === 0 ? 6_000 : 20_000_000;
  expect(tables[0]!.hand!.options.cap).toBe(cap);
  for (const guest of guests) expect(guest.last('common', 'S2C_ENTER_MATCH')!.topLimit).toBe(cap);
});

test('refuses, moves or helps players with too little or too much money for a room', () => {
  const table = new TestTable();
  table.playOut();
  const { guest, server } = table;
  const set = (beans: number) =>
    server.run(() => take(guest.player, { beans: guest.player.data('purse').beans - beans }));
  set(5_000);
  guest.send('nuvoRank', 'C2S_MATCH', { type: 12 });
  expect(guest.last('common', 'S2C_ENTER_MATCH')).toMatchObject({ errCode: 2 });
  guest.send('common', 'C2S_CHANGE_ROOM', { gameType: 12 });
  expect(guest.last('common', 'S2C_ENTER_MATCH')).toMatchObject({ errCode: 0, gameType: 10, isTransition: 1 });
  set(3);
  guest.send('common', 'C2S_CHANGE_ROOM', { gameType: 10 });
  expect(guest.last('common', 'S2C_ENTER_MATCH')).toMatchObject({ errCode: 2, gameType: 10 });
  expect(guest.last('common', 'S2C_SHOW_REWARD')).toMatchObject({ isBreak: 1, isPlayLimitCnt: 1 });
  // Beans in the safe box that are too few for this room still help in a cheaper one.
  const SAFE_BOX = 2;
  server.run(() => (guest.player.data('safeBox').beans = 2_000));
  guest.send('common', 'C2S_SHOW_REWARD', { gameType: 12 });
  expect(guest.last('common', 'S2C_SHOW_REWARD')).toMatchObject({ isBreak: 0, code: SAFE_BOX });
});

test('moves a player who got too many beans during the last hand to the next room, not to the most expensive', () => {
  const table = new TestTable();
  table.playOut();
  const { guest, server } = table;
  server.run(() => {
    take(guest.player, { beans: guest.player.data('purse').beans });
    guest.player.data('career').games = 200;
  });
  guest.send('common', 'C2S_NEXT_MATCH', { gameType: 10 });
  expect(guest.last('common', 'S2C_ENTER_MATCH')).toMatchObject({ errCode: 2, gameType: 10 });
  server.run(() => give(guest.player, { beans: 9_000_000 }));
  guest.send('nuvoRank', 'C2S_MATCH', { type: 10 });
  expect(guest.last('common', 'S2C_ENTER_MATCH')).toMatchObject({ errCode: 0, gameType: 11, isTransition: 2 });
});

/** A table at which a blood game waits for the first player to get money. */
const brokeTable = (): TestTable => {
  const table = new TestTable({ gameType: 30 });
  const { guest, server } = table;
  table.until('common S2C_FIRST_OUTCARDS');
  server.run(() => take(guest.player, { bloodCoins: guest.player.data('purse').bloodCoins - 1 }));
  for (;;) {
    const { data } = table.until('xl S2C_BANKRUPTCY');
    if ((data as { uid: number }).uid === guest.uid) return table;
  }
};

test('blood game: a player without money plays on once there is enough for the room', () => {
  const table = brokeTable();
  const { guest, server } = table;
  expect(pursesOf(table)[0]!.bloodCoins).toBe(0);
  // With small amounts the player could keep playing almost without risk, and delay the others each time.
  for (const coins of [400, 600]) {
    table.clock.advance(1000);
    expect(table.table.hand!.state.broke).toBe(table.table.seatOf(guest.uid));
    server.run(() => give(guest.player, { bloodCoins: coins }));
    expect(table.step()).toMatchObject([{ name: 'common S2C_UPDATE_MONEY' }]);
  }
  expect(table.step()).toMatchObject([
    { name: 'xl S2C_GAME_RECOVERY', data: { sid: table.table.hand!.state.turn + 1 } },
  ]);
});

test('blood game: a player who gives up can play elsewhere, and the hand still counts', () => {
  const table = brokeTable();
  const { guest, table: present } = table;
  const games = () => table.server.run(() => guest.player.data('career').games);
  const before = games();
  const own = present.seatOf(guest.uid) + 1;
  guest.send('xl', 'C2S_GIVEUP', {});
  expect(guest.last('xl', 'S2C_ONE_END_GAME')).toMatchObject({ sid: own, isBankrupt: 1 });
  // Without money there is no other table, but the player has left this one.
  guest.send('common', 'C2S_CHANGE_ROOM', { gameType: 30 });
  expect([guest.last('common', 'S2C_ENTER_MATCH')!.errCode, present.players]).toEqual([2, []]);
  table.server.run(() => give(guest.player, { bloodCoins: 10_000 }));
  guest.send('common', 'C2S_NEXT_MATCH', { gameType: 30 });
  expect(guest.last('common', 'S2C_ENTER_MATCH')).toMatchObject({ errCode: 0, isResume: 0 });
  expect(table.table).not.toBe(present);
  table.clock.advance(80_000);
  expect([present.hand!.state.stage, games()]).toEqual(['over', before + 1]);
});

test('an error during a hand costs nobody anything, and frees the players', () => {
  const table = new TestTable();
  const before = pursesOf(table);
  table.until('common S2C_FIRST_OUTCARDS');
  const { turns } = table.table;
  turns.update = () => {
    throw new Error('broken');
  };
  table.until('nuvocom S2C_QUITROOM');
  expect(pursesOf(table)).toEqual(before);
  table.guest.send('common', 'C2S_QUICK_START', { type: 0 });
  expect(table.table.state.phase).toBe('gather');
});

test('chat messages reach everybody at the table, and thrown props cost beans', () => {
  const table = new TestTable({ players: 2 });
  const [one, other] = table.guests as [Guest, Guest];
  const [before] = pursesOf(table);
  const msg = { type: 4, text: '', count: 1, index: 1 };
  one.send('nuvocom', 'C2S_CHAT', { type: 2, msg, srcUid: other.uid, destUid: other.uid });
  one.send('nuvocom', 'C2S_CHAT', { type: 2, msg, srcUid: one.uid, destUid: other.uid });
  const heard = other.heard.filter(({ name }) => name === 'nuvocom S2C_CHAT');
  expect(heard).toMatchObject([{ data: { errCode: 0, msg, srcUid: one.uid, destUid: other.uid } }]);
  const paid = before!.beans - table.table.room.bet;
  expect(pursesOf(table)[0]!.beans).toBe(paid);

  // Every phrase that players can send.
  const { chatCfg } = JSON.parse(settingsOf('')('here')) as { chatCfg: { magcfg: { text: string }[] } };
  for (const [index, { text }] of chatCfg.magcfg.entries()) {
    table.clock.advance(3000);
    one.send('nuvocom', 'C2S_CHAT', { type: 2, msg: { type: 1, text, index }, srcUid: one.uid });
    expect(other.last('nuvocom', 'S2C_CHAT')?.msg?.text).toBe(text);
  }
  table.clock.advance(1000);
  const silence = other.heard.length;
  one.send('nuvocom', 'C2S_CHAT', { type: 2, msg: { type: 5, text: '[me] anything', index: 0 }, srcUid: one.uid });
  expect(other.heard).toHaveLength(silence);

  // Members throw for free.
  table.clock.advance(1000);
  const end = table.clock.now() + 60_000;
  table.server.run(() => (one.player.data('membership').cards[0] = { end, day: 0 }));
  one.send('nuvocom', 'C2S_CHAT', { type: 2, msg, srcUid: one.uid, destUid: other.uid });
  expect(pursesOf(table)[0]!.beans).toBe(paid);
});

test.each([
  ['throws props', { type: 4, index: 8 }, 5],
  ['sends phrases', { type: 1, index: 3 }, 15],
])('limits how fast a player %s', (_, what, most) => {
  const table = new TestTable({ players: 2 });
  const [one, other] = table.guests as [Guest, Guest];
  table.server.run(() => give(one.player, { beans: 1_000_000 }));
  const msg = { text: '', count: 1, ...what };
  for (let second = 0; second < 30; second++) {
    one.send('nuvocom', 'C2S_CHAT', { type: 2, msg, srcUid: one.uid, destUid: other.uid });
    table.clock.advance(1000);
  }
  const heardBy = (guest: Guest) =>
    guest.heard.flatMap(({ name, data }) => {
      const chat = data as Message<'nuvocom', 'S2C_CHAT'>;
      return name === 'nuvocom S2C_CHAT' && chat.srcUid === one.uid ? [chat.errCode] : [];
    });
  expect(heardBy(other).length).toBeGreaterThan(0);
  expect(heardBy(other).length).toBeLessThan(most);
  expect(heardBy(one).at(-1)).toBe(4);
});

test('charges for props thrown during a hand after it, so that the winner gets the full stake', () => {
  const table = new TestTable({ players: 2 });
  const [one, other] = table.guests as [Guest, Guest];
  table.until('common S2C_FIRST_OUTCARDS');
  const beans = () => pursesOf(table).map((purse) => purse.beans);
  const before = beans();
  const msg = { type: 4, text: '', count: 1, index: 1 };
  one.send('nuvocom', 'C2S_CHAT', { type: 2, msg, srcUid: one.uid, destUid: other.uid });
  expect(other.names).toContain('nuvocom S2C_CHAT');
  expect(beans()).toEqual(before);
  const { hand, room } = table.table;
  const seats = table.guests.map(({ uid }) => table.table.seatOf(uid));
  table.playOut();
  const settled = seats.map((seat) => hand!.state.settlement!.purses[seat]!);
  expect(beans()).toEqual([settled[0]! - room.bet, settled[1]]);
});

test('does not match accounts at the same address on a shared server', () => {
  const server = openServer({ clock: new SteppedClock(), isShared: true });
  const guests = ['here', 'here', 'there'].map((from, index) => {
    const guest = new Guest(server, `player ${index}`);
    guest.player.from = from;
    guest.send('nuvoRank', 'C2S_MATCH', { type: 10 });
    return guest;
  });
  const [first, second, third] = guests.map(({ uid }) => tableOf(server, uid));
  expect(second).not.toBe(first);
  expect(third).toBe(first);
});

test('does not match a third player with two who have just met on a shared server', () => {
  const clock = new SteppedClock();
  const server = openServer({ clock, isShared: true });
  const guests = ['anna', 'one', 'other'].map((name) => new Guest(server, name));
  const [anna] = guests as [Guest];
  const bots = (): number => {
    for (const guest of guests) guest.send('common', 'C2S_NEXT_MATCH', { gameType: 10 });
    return tableOf(server, anna.uid)!.players.length;
  };
  expect(bots()).toBe(3);
  for (let steps = 0; steps < 20_000 && tableOf(server, anna.uid)!.state.phase !== 'after'; steps++) {
    clock.advance(100);
    for (const guest of guests) {
      if (steps % 100 === 0) guest.send('qecom', 'C2S_SysHeartBeat', {});
      const act = adviceFor(server, guest.uid);
      if (act) sendAct(guest, act);
    }
  }
  expect(bots()).toBe(2);
});
