/*
 * Tests friend rooms through the messages that players send and receive: joining by number,
 * waiting for friends, series of hands, votes, reconnects, restarts and props. Server time moves
 * only when a test advances the stepped clock, so a wait of 20 minutes can be checked to the
 * second. A typical test opens a room as anna, lets others enter, makes them ready, passes time
 * and looks at the last message that a guest got. The helpers share the clock, the server and the
 * three guests, so a test that restarts the server has to replace these variables before it uses a
 * helper again.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { GamePattern } from '#protocol/cards.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { SteppedClock } from '../clock.ts';
import { AccountsDatabase } from '../database.ts';
import { Deed } from '../farm/deeds.ts';
import { total } from '../farm/ledger.ts';
import { award, countOf } from '../goods.ts';
import { Guest } from '../guest.ts';
import { openServer } from '../open.ts';
import { give } from '../purse.ts';
import { seeded } from '../random.ts';
import type { GameServer } from '../server.ts';
import { adviceFor, LOSES, sendAct, stack, tableOf } from '../tables/testing.ts';
import type { FriendTable } from './FriendTable.ts';

/**
 * A series of 12 hands with base score 2 and a limit of 32 times that, so a player can win or lose
 * at most 64 points in a hand. Tests spread these terms and override what they need, such as a
 * pCount of 1 to reach the end of a series after one hand.
 */
const TERMS: MessageFields<'roomCard', 'C2S_CREATE_ROOM'> = { gameType: 100, pCount: 12, multiple: 2, topMultiple: 32 };

let clock: SteppedClock;
let database: AccountsDatabase;
let server: GameServer;
/**
 * Undefined until beforeEach has run, hence the exclamation marks throughout. The helpers read
 * these variables when they are called, so they also work with the new guests that a test assigns
 * after a restart.
 */
let [anna, ben, cleo]: Guest[] = [];

// Clock, database and random numbers start afresh, so no room or purse carries over from one test
// to the next. The fixed seed makes the hands repeatable, which tests with exact waiting times
// depend on.
beforeEach(() => {
  clock = new SteppedClock();
  database = new AccountsDatabase();
  server = openServer({ clock, database, random: seeded(1) });
  [anna, ben, cleo] = ['anna', 'ben', 'cleo'].map((name) => new Guest(server, name));
});

/**
 * Anna creates the room and so is its owner in the tests below. The number comes from the server's
 * reply, and entering with it puts the usual entry message among those that anna has received.
 */
function open(terms: MessageFields<'roomCard', 'C2S_CREATE_ROOM'> = TERMS): number {
  anna!.send('roomCard', 'C2S_CREATE_ROOM', terms);
  const { verifyCode } = anna!.last('nuvoRoom', 'S2C_CREATE_ROOM_RESULT')!;
  enter(anna!, verifyCode);
  return verifyCode;
}

/**
 * Returns the server's answer: 0 for a seat, 1 for a number that is wrong or comes after too many
 * wrong ones, and 2 for a full room. It reads the last entry message, so it relies on the server
 * replying before send returns.
 */
function enter(guest: Guest, verifyCode: number): number {
  guest.send('nuvoRoom', 'C2S_ENTER_ROOM', { verifyCode, gameType: 100 });
  return guest.last('roomCard', 'S2C_ENTER_ROOMCARD')!.errCode;
}

const ready = (...guests: Guest[]): void => {
  for (const guest of guests) guest.send('common', 'C2S_VIZ_PREPARE', { type: 1, gameType: 100 });
};

/**
 * Moves the clock in steps of 100 ms and plays for anna, ben and cleo after each step. The
 * heartbeat window is as wide as a step, so one step in 40 falls into it and a connected guest
 * sends a heartbeat every 4 seconds. Other guests such as dan get neither heartbeats nor moves
 * from here; a test must send what they need.
 */
function pass(seconds: number): void {
  for (let left = seconds; left > 0; left -= 0.1) {
    clock.advance(100);
    for (const guest of [anna!, ben!, cleo!]) {
      if (clock.now() % 4000 < 100 && guest.player.online) guest.send('qecom', 'C2S_SysHeartBeat', {});
      const act = adviceFor(server, guest.uid);
      if (act) sendAct(guest, act);
    }
  }
}

/**
 * Plays on until anna gets the result of a hand. Her messages are cleared first, as the result of
 * the previous hand would otherwise end the wait at once. Anna must therefore be connected, and
 * whatever a test wants to know about earlier messages has to be read before this call. The limit
 * of 600 rounds turns a hand that hangs into an error instead of an endless loop.
 */
function playHand(): MessageFields<'roomCard', 'S2C_ROOM_ENDGAMEM'> {
  anna!.forget();
  for (let waited = 0; waited < 600; waited++) {
    pass(1);
    const end = anna!.last('roomCard', 'S2C_ROOM_ENDGAMEM');
    if (end) return end;
  }
  throw new Error('the hand has no end');
}

// Ten wrong numbers lock a player out of unknown rooms, but not out of the room in which the
// player already sits. So ben, who has a seat, gets 0 after the wrong tries, while cleo, who has
// none, gets 1 for the correct number.
test('lets a player who has tried too many numbers create a room and return to it', () => {
  const tryAll = (guest: Guest): void => {
    for (let number = 1; number <= 10; number++) enter(guest, number);
  };
  tryAll(anna!);
  const number = open();
  expect(tableOf(server, anna!.uid)?.number).toBe(number);
  expect([enter(anna!, number), enter(ben!, number)]).toEqual([0, 0]);
  tryAll(ben!);
  tryAll(cleo!);
  expect([enter(ben!, number), enter(cleo!, number)]).toEqual([0, 1]);
});

test('friends join a room by its number; once they are ready, a bot takes the free seat', () => {
  const number = open();
  expect(number).toBeGreaterThan(99_999);
  expect([enter(ben!, 1), enter(ben!, number)]).toEqual([1, 0]);
  expect(anna!.last('roomCard', 'S2C_SOMEONE_ENTERROOM')).toMatchObject({ uid: ben!.uid });
  expect(anna!.last('common', 'S2C_TITLE_INFO')!.uInfo.map(({ uid }) => uid)).toContain(ben!.uid);
  ready(anna!);
  pass(20);
  expect(tableOf(server, anna!.uid)!.hand).toBeNull();
  ready(ben!);
  pass(34);
  expect(anna!.names).toContain('common S2C_START_GAME');
});

// The bot's seat is noted before cleo enters, because afterwards its sitter is no longer a bot.
// Three friends then fill the room, so dan gets 2. The second entry of tSeats is the hand that the
// bot began, and it must carry cleo's name.
test("a friend who joins in the middle of a series takes over a bot's cards and starts with 0 points", () => {
  const number = open();
  enter(ben!, number);
  ready(anna!, ben!);
  playHand();
  ready(anna!, ben!);
  const table = tableOf(server, anna!.uid)!;
  while (table.hand?.state.stage !== 'play') pass(0.1);
  const seat = table.state.sitters.findIndex((sitter) => sitter?.persona);
  anna!.forget();
  expect(enter(cleo!, number)).toBe(0);
  expect(table.seatOf(cleo!.uid)).toBe(seat);
  const { score } = anna!.last('roomCard', 'S2C_SOMEONE_ENTERROOM')!;
  expect(anna!.last('common', 'S2C_SOMEONE_AUTO')).toMatchObject({ sid: seat + 1, act: 1 });
  expect(cleo!.last('roomCard', 'S2C_ROOM_RECOVERGAME')!.priCards).toHaveLength(table.hand.state.hands[seat]!.length);
  const dan = new Guest(server, 'dan');
  expect(enter(dan, number)).toBe(2);
  expect([score, playHand().tSeats![1]!.seats![seat]!.name]).toEqual([0, 'cleo']);
  // Leaving the series takes a vote.
  cleo!.send('nuvocom', 'C2S_QUIT_ROOM', { gameType: 100 });
  expect(table.seatOf(cleo!.uid)).toBe(seat);
});

test("a friend who joins between two hands takes a bot's seat, and the others wait", () => {
  const number = open();
  enter(ben!, number);
  ready(anna!, ben!);
  playHand();
  expect(enter(cleo!, number)).toBe(0);
  ready(anna!, ben!);
  pass(5);
  const table = tableOf(server, anna!.uid)!;
  expect([table.state.phase, table.players]).toEqual(['gather', expect.objectContaining({ length: 3 })]);
  ready(cleo!);
  expect(playHand().tSeats).toHaveLength(2);
});

test('deals to two friends who are ready within four minutes, however many others come and go', () => {
  const number = open();
  enter(ben!, number);
  ready(anna!, ben!);
  // These guests take the free seat in turn and don't get ready. Their heartbeats are sent here,
  // as pass serves just the three main guests. The 245 rounds go beyond four minutes, by which
  // time the hand must have started.
  const others = Array.from({ length: 5 }, (_, index) => new Guest(server, `other ${index}`));
  for (let waited = 0; waited < 245; waited++) {
    pass(1);
    for (const other of others) {
      other.send('qecom', 'C2S_SysHeartBeat', {});
      if (!tableOf(server, other.uid)) enter(other, number);
    }
  }
  expect(anna!.names).toContain('common S2C_START_GAME');
});

test('deals to two friends who are ready within four minutes, also when others come and go every two seconds', () => {
  const number = open();
  enter(ben!, number);
  ready(anna!, ben!);
  for (let waited = 0; waited < 245; waited += 2) {
    const other = new Guest(server, `other ${waited}`);
    enter(other, number);
    pass(2);
    other.send('nuvocom', 'C2S_QUIT_ROOM', {});
  }
  expect(anna!.names).toContain('common S2C_START_GAME');
});

test('a bot makes room for a friend', () => {
  const number = open();
  enter(ben!, number);
  ready(anna!, ben!);
  pass(21.3);
  expect(tableOf(server, anna!.uid)!.state.sitters.every(Boolean)).toBe(true);
  expect(enter(cleo!, number)).toBe(0);
  const { sitters } = tableOf(server, anna!.uid)!.state;
  expect(new Set(sitters.map((sitter) => sitter!.uid))).toEqual(new Set([anna!, ben!, cleo!].map(({ uid }) => uid)));
});

// Anna plays a whole series with two bots. Each result repeats the earlier hands, so tSeats grows
// from 1 to 12, while endSeats stays empty until the twelfth hand brings the ranking of three. The
// points of a hand add up to 0, and anna's share is the base score 2 times the coefficient: with a
// coefficient of 6 she wins or loses 12.
test("adds up the points of a series without touching the players' money", () => {
  open();
  const purse = () => server.run(() => anna!.player.data('purse').beans);
  const beans = purse();
  let last = { tSeats: [], endSeats: [] } as MessageFields<'roomCard', 'S2C_ROOM_ENDGAMEM'>;
  for (let hand = 1; hand <= 12; hand++) {
    ready(anna!);
    last = playHand();
    const { seats } = last.tSeats!.at(-1)!;
    expect([last.tSeats!.length, last.endSeats!.length]).toEqual([hand, hand === 12 ? 3 : 0]);
    expect(seats!.reduce((sum, { changeScore }) => sum + changeScore!, 0)).toBe(0);
    // No more than 32 times the base score.
    expect(Math.max(...seats!.map(({ changeScore }) => Math.abs(changeScore!)))).toBeLessThanOrEqual(64);
    const own = seats![tableOf(server, anna!.uid)!.seatOf(anna!.uid)]!;
    expect(Math.abs(own.changeScore!)).toBe(2 * anna!.last('common', 'S2C_UPDATE_COEF')!.coef);
  }
  const totals = last.tSeats![0]!.seats!.map(({ name }, seat) => {
    const hands = last.tSeats!.map(({ seats }) => seats![seat]!);
    const score = hands.reduce((sum, { changeScore }) => sum + changeScore!, 0);
    return { name, score, winCount: hands.filter(({ isWin }) => isWin).length };
  });
  // With equal points the player with more won hands comes first.
  totals.sort((one, other) => other.winCount - one.winCount);
  expect(last.endSeats).toMatchObject(totals);
  expect(purse()).toBe(beans);
  // Tasks that count hands include those in friend rooms.
  const seat = tableOf(server, anna!.uid)!.seatOf(anna!.uid);
  const won = last.tSeats!.filter(({ seats }) => seats![seat]!.isWin).length;
  expect(server.run(() => [Deed.Play, Deed.Win].map((deed) => total(anna!.player, deed)))).toEqual([12, won]);
  anna!.send('dayActivity', 'C2S_NEW_PLAYER_7DAY_ACT', {});
  const [first] = anna!.last('dayActivity', 'S2C_NEW_PLAYER_7DAY_ACT')!.actInfo!.dayMsg![0]!.tasks!;
  // The task needs three hands, so its progress stays at 3 of 3 although twelve have been played.
  expect(first!.Progress).toEqual([3, 3]);
  anna!.send('roomCard', 'C2S_AGAIN_GAME', { gameType: 100 });
  expect(playHand().tSeats).toHaveLength(1);
});

test('thanks a player for an invited friend after three hands in a friend room', () => {
  ben!.call('dayInvite newHelp', anna!.uid, '');
  enter(ben!, open());
  const thanks = [1, 2, 3].map(() => {
    ready(anna!, ben!);
    playHand();
    return anna!.call('vizInviteFriend init');
  });
  expect(thanks).toMatchObject([0, 0, 1].map((exchangeTimes) => ({ exchangeTimes })));
});

test('shows friends at once when one of them receives money', () => {
  enter(ben!, open());
  const { beans } = server.run(() => ({ ...anna!.player.data('purse') }));
  server.run(() => give(anna!.player, { beans: 1000, diamonds: 5 }));
  expect(ben!.last('common', 'S2C_UPDATE_MONEY')).toMatchObject({ uid: anna!.uid, type: 0, money: beans + 1000 });
});

test('shows the running hand after a reconnect, without having delayed the others', () => {
  const number = open({ ...TERMS, recordCard: 1, shuffleCards: 1 });
  enter(ben!, number);
  ready(anna!, ben!);
  pass(38);
  ben!.leave();
  pass(20);
  ben!.forget();
  ben!.enter();
  expect(ben!.last('nuvocom', 'S2C_ROOM_ID')).toEqual({ rid: number, state: 1 });
  const entry = ben!.last('roomCard', 'S2C_ENTER_ROOMCARD')!;
  expect(entry).toMatchObject({ isResume: 1, isStartGame: 1, shuffleCards: 1 });
  const { priCards, seats } = ben!.last('roomCard', 'S2C_ROOM_RECOVERGAME')!;
  // The remembered cards must be those that the other two still hold. If the three have 17, 12 and
  // 9 cards and ben has the 12, the sum is 38 and otherCards must have 26.
  const cards = seats!.reduce((sum, { cardsCount }) => sum + cardsCount!, 0);
  expect(ben!.last('common', 'S2C_REMEMBERCARD_INFO')!.otherCards).toHaveLength(cards - priCards!.length);
});

test('sends the hands of the series after a reconnect, as a vote may end it before the next result', () => {
  const number = open();
  enter(ben!, number);
  ready(anna!, ben!);
  playHand();
  ready(anna!, ben!);
  pass(4);
  ben!.leave();
  ben!.forget();
  ben!.enter();
  expect(ben!.last('roomCard', 'S2C_RECORD_INFO')!.tSeats).toHaveLength(1);
});

// Anna's start already counts as agreement. When ben agrees too, two of three are reached and the
// vote ends with 0 before cleo is heard, so cleo's answer changes nothing. When ben refuses it
// stands at one to one, and cleo's refusal decides it with 2.
test.each([
  ['two agree', [1, 1], 0],
  ['two refuse', [2, 2], 2],
])('requires a vote for leaving a series: %s', (_, [first, second], retCode) => {
  const number = open();
  enter(ben!, number);
  enter(cleo!, number);
  ready(anna!, ben!, cleo!);
  pass(4);
  anna!.send('nuvocom', 'C2S_QUIT_ROOM', {});
  expect(anna!.last('nuvocom', 'S2C_QUITROOM')!.errCode).toBe(1);
  anna!.send('nuvoRoom', 'C2S_VOTE_CLOSE_ROOM', { state: 0 });
  expect(ben!.last('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM')!.vtInfo).toEqual([expect.objectContaining({ state: 0 })]);
  ben!.send('nuvoRoom', 'C2S_VOTE_CLOSE_ROOM', { state: first });
  cleo!.send('nuvoRoom', 'C2S_VOTE_CLOSE_ROOM', { state: second });
  expect(cleo!.last('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT')).toEqual({ retCode });
  expect(tableOf(server, anna!.uid) === undefined).toBe(retCode === 0);
});

// While ben is connected and silent, the bots hold back, so five seconds bring no result. After
// ben's refusal the bot follows with another one, which makes two. Later ben has been away for 30
// seconds and is no longer waited for. Anna's earlier refusal doesn't count while nobody else is
// connected, so the bot agrees at once and the room closes.
test('one vote is enough with bots alone; a connected friend is asked first', () => {
  const number = open();
  enter(ben!, number);
  ready(anna!, ben!);
  pass(34);
  anna!.send('nuvoRoom', 'C2S_VOTE_CLOSE_ROOM', { state: 0 });
  pass(5);
  expect(anna!.names).not.toContain('nuvoRoom S2C_VOTE_CLOSE_ROOM_RESULT');
  ben!.send('nuvoRoom', 'C2S_VOTE_CLOSE_ROOM', { state: 2 });
  pass(3);
  expect(anna!.last('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT')).toEqual({ retCode: 2 });
  ben!.leave();
  pass(30);
  anna!.send('nuvoRoom', 'C2S_VOTE_CLOSE_ROOM', { state: 0 });
  expect(tableOf(server, anna!.uid)).toBeUndefined();
});

const vote = (guest: Guest, state = 0): void => guest.send('nuvoRoom', 'C2S_VOTE_CLOSE_ROOM', { state });

function begin(terms = TERMS): number {
  const number = open(terms);
  for (const guest of [ben!, cleo!]) enter(guest, number);
  ready(anna!, ben!, cleo!);
  pass(4);
  return number;
}

// No bot sits here, so anna's is the single vote. It suffices because the vote also passes when
// nobody has refused and no connected player is silent. Props go back just to players who didn't
// agree, so anna must find no new letter.
test('the last player of a series leaves at once, without a refund for the hand', () => {
  begin();
  const letters = (): number => server.run(() => anna!.player.data('mail').letters.length);
  const before = letters();
  ben!.leave();
  cleo!.leave();
  pass(30);
  vote(anna!);
  expect(anna!.last('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT')).toEqual({ retCode: 0 });
  expect(tableOf(server, anna!.uid)).toBeUndefined();
  anna!.enter();
  expect(letters()).toBe(before);
});

// Anna's second request merely shows her the running vote again; it must not count as a second
// agreement. Ben also sends 0, which is recorded as agreement because a vote is already running,
// and this makes two.
test('two votes to end the series count as agreement', () => {
  begin();
  vote(anna!);
  vote(anna!);
  expect(anna!.names).not.toContain('nuvoRoom S2C_VOTE_CLOSE_ROOM_RESULT');
  vote(ben!);
  expect(ben!.last('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT')).toEqual({ retCode: 0 });
});

test.each([
  ['outlives the hand in which it began', 12, 0],
  ['ends with the series', 1, 3],
])('a vote %s', (_, pCount, retCode) => {
  begin({ ...TERMS, pCount });
  const { hand } = tableOf(server, anna!.uid)!;
  // A vote lasts 30 seconds. Waiting until a player has no more than 8 cards lets the hand end
  // within that time; otherwise the vote would run out and be refused because ben and cleo are
  // silent. In the series of one hand, the end of the series cancels the vote with 3 before ben
  // answers.
  while (hand!.state.hands.every((cards) => cards.length > 8)) pass(0.1);
  vote(anna!);
  playHand();
  vote(ben!, 1);
  expect(anna!.last('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT')).toEqual({ retCode });
});

test('keeps the ranking for players who were away, starts the next series at 0, and lets the owner leave alone', () => {
  begin({ ...TERMS, pCount: 1 });
  playHand();
  // Returns the size of the ranking that ben sees on entering, or undefined if none is shown. It
  // clears ben's messages first, so that a ranking from an earlier return can't be taken for a new
  // one. The entry itself must already show the next series with 0 hands and 0 points.
  const comeBack = () => {
    ben!.forget();
    ben!.enter();
    const { curCount, seats } = ben!.last('roomCard', 'S2C_ENTER_ROOMCARD')!;
    expect([curCount, seats.map(({ score }) => score)]).toEqual([0, [0, 0, 0]]);
    return ben!.last('roomCard', 'S2C_ROOM_ENDGAMEM')?.endSeats.length;
  };
  expect(comeBack()).toBe(3);
  ready(anna!, ben!);
  expect(ben!.last('common', 'S2C_VIZ_PREPARE')).toMatchObject({ uid: anna!.uid, type: 1 });
  expect(comeBack()).toBeUndefined();
  ben!.forget();
  anna!.send('nuvoRoom', 'C2S_CLOSE_ROOM', {});
  expect(anna!.last('nuvoRoom', 'S2C_CLOSE_ROOM_RESULT')).toEqual({ errCode: 0, closeType: 0 });
  expect(ben!.names).toEqual(['nuvocom S2C_SOMEONE_QUIT']);
  expect([anna!, ben!].map(({ uid }) => tableOf(server, uid) === undefined)).toEqual([true, false]);
});

test('a friend who has closed the page makes room for another one before a new series', () => {
  const number = begin({ ...TERMS, pCount: 1 });
  playHand();
  ben!.leave();
  ready(anna!, cleo!);
  pass(20.5);
  expect(tableOf(server, ben!.uid)).toBeUndefined();
  const dan = new Guest(server, 'dan');
  expect(enter(dan, number)).toBe(0);
  ready(dan);
  pass(2);
  expect(dan.names).toContain('common S2C_START_GAME');
});

// The 20 seconds count from the end of the series and not from the moment ben left. Ben has been
// away for more than 31 seconds when the hand ends, and still finds the ranking 19 seconds later.
test('keeps the seat of a friend who is away at the end of a series for 20 seconds, to see who won and to play on', () => {
  begin({ ...TERMS, pCount: 1 });
  ben!.leave();
  clock.advance(31_000);
  playHand();
  ready(anna!, cleo!);
  pass(19);
  ben!.forget();
  ben!.enter();
  expect(ben!.last('roomCard', 'S2C_ROOM_ENDGAMEM')?.endSeats).toHaveLength(3);
});

test('waits a minute for a guest who is not ready, even if the guest leaves and returns', () => {
  const number = open();
  for (const guest of [ben!, cleo!]) enter(guest, number);
  ready(anna!, ben!);
  // Cleo gets ready and takes it back twelve times in 60 seconds, which must not restart the
  // minute. In the second loop cleo enters again each second, and the hand must still begin within
  // 45 rounds.
  for (let seconds = 0; seconds < 60; seconds += 5) {
    for (const type of [1, 0]) cleo!.send('common', 'C2S_VIZ_PREPARE', { type, gameType: 100 });
    pass(5);
  }
  pass(2);
  expect([cleo!.last('nuvocom', 'S2C_QUITROOM'), tableOf(server, cleo!.uid)]).toEqual([{ errCode: 0 }, undefined]);
  for (let seconds = 0; seconds < 45; seconds++) {
    enter(cleo!, number);
    pass(1);
  }
  expect(tableOf(server, anna!.uid)!.hand).not.toBeNull();
});

// One ready guest starts no countdown for the others, even over 400 seconds. The minute begins
// when anna becomes the second ready player: after 50 seconds ben still has the seat, and after 65
// the hand runs without ben.
test.each([
  ['before the first series', () => void open()],
  [
    'after a series',
    () => {
      begin({ ...TERMS, pCount: 1 });
      playHand();
    },
  ],
])('a ready guest does not send the others out of their room: %s', (_, gather) => {
  gather();
  const table = tableOf(server, anna!.uid)!;
  const isIn = ({ uid }: Guest): boolean => tableOf(server, uid) === table;
  for (const guest of [ben!, cleo!]) enter(guest, table.number);
  ready(cleo!);
  pass(400);
  expect([anna!, ben!, cleo!].map(isIn)).toEqual([true, true, true]);
  // Two ready players wait a minute for the third.
  ready(anna!);
  pass(50);
  expect(isIn(ben!)).toBe(true);
  pass(15);
  expect([table.state.phase, isIn(ben!)]).toEqual(['hand', false]);
});

test('gives the owner time to share the number after a guest is ready', () => {
  enter(cleo!, open());
  const { number } = tableOf(server, anna!.uid)!;
  anna!.leave();
  ready(cleo!);
  pass(200);
  expect(tableOf(server, anna!.uid)?.number).toBe(number);
});

test('delays the first hand for a minute while the owner is away to share the room number', () => {
  const number = open();
  ready(anna!);
  anna!.leave();
  for (const guest of [ben!, cleo!]) enter(guest, number);
  ready(ben!, cleo!);
  const { state } = tableOf(server, anna!.uid)!;
  pass(55);
  expect(state.phase).toBe('gather');
  pass(10);
  expect([state.phase, tableOf(server, anna!.uid)?.number]).toEqual(['hand', number]);
});

test('gives friends time to get ready after the owner has returned from sharing the number', () => {
  const number = open();
  ready(anna!);
  pass(1);
  anna!.leave();
  pass(320);
  for (const guest of [ben!, cleo!]) enter(guest, number);
  pass(5);
  anna!.enter();
  pass(50);
  expect([ben!, cleo!].map(({ uid }) => tableOf(server, uid)?.number)).toEqual([number, number]);
});

test('gives friends time to get ready when they return one by one from a long break', () => {
  begin();
  playHand();
  ready(anna!);
  pass(1);
  for (const guest of [anna!, ben!, cleo!]) guest.leave();
  pass(1200);
  for (const guest of [ben!, anna!]) guest.enter();
  pass(30);
  expect(tableOf(server, anna!.uid)!.state.phase).toBe('gather');
});

test('waits a minute for a friend whose connection keeps dropping', () => {
  begin();
  playHand();
  ready(anna!, ben!);
  for (let seconds = 0; seconds < 60; seconds += 10) {
    cleo!.enter();
    cleo!.leave();
    pass(10);
  }
  pass(2);
  expect(tableOf(server, anna!.uid)!.state.phase).toBe('hand');
});

// Returns the seconds that ready friends spend waiting before each of three hands. The first wait
// is close to a minute, while the later ones must stay below 25 seconds, so the room has to
// remember who kept it waiting. The limit of 100 keeps the loop finite if no hand starts.
test('waits a full minute only once for a friend who never gets ready', () => {
  begin();
  const waits = [1, 2, 3].map(() => {
    playHand();
    ready(anna!, ben!);
    const table = tableOf(server, anna!.uid)!;
    let seconds = 0;
    while (table.state.phase !== 'hand' && seconds < 100) {
      pass(1);
      seconds++;
    }
    return seconds;
  });
  expect(waits[0]).toBeGreaterThan(50);
  expect(Math.max(...waits.slice(1))).toBeLessThan(25);
});

test('shows who is away between two hands, and starts without them; the server neither calls nor doubles for them', () => {
  begin();
  playHand();
  const sleeper = tableOf(server, ben!.uid)!.seatOf(ben!.uid);
  // Replaces pass, which would also send heartbeats and moves for ben. Here anna and cleo merely
  // stay connected and nobody plays, so the server has to take the hand to its play stage by
  // itself. Ben doesn't call leave; the missing heartbeats alone make ben count as away.
  const wake = (seconds: number) => {
    for (let left = 10 * seconds; left > 0; left--) {
      clock.advance(100);
      for (const guest of [anna!, cleo!]) {
        if (clock.now() % 4000 < 100) guest.send('qecom', 'C2S_SysHeartBeat', {});
      }
    }
  };
  ready(anna!, cleo!);
  anna!.forget();
  wake(11);
  expect(anna!.last('common', 'S2C_SOMEONE_AUTO')).toMatchObject({ sid: sleeper + 1, act: 0 });
  wake(11);
  const { hand } = tableOf(server, anna!.uid)!;
  expect(hand).not.toBeNull();
  while (hand!.state.stage !== 'play') wake(1);
  expect([hand!.state.landlord === sleeper && hand!.state.caller === sleeper, hand!.state.doubling[sleeper]]).toEqual([
    false,
    0,
  ]);
});

test('gives a player the full time to vote through a disconnect, and shows the ranking after a longer absence', () => {
  begin();
  playHand();
  ready(anna!, ben!, cleo!);
  pass(4);
  // Starts a vote and disconnects both friends at once. After 10 seconds it must still be open, as
  // an absent player counts as gone for the vote only after 30. The check needs anna's messages to
  // be free of an older result, which is why they are cleared before the second use.
  const ask = () => {
    vote(anna!);
    ben!.leave();
    cleo!.leave();
    pass(10);
    expect(anna!.last('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT')).toBeUndefined();
    for (const guest of [ben!, cleo!]) guest.forget();
  };
  ask();
  for (const guest of [ben!, cleo!]) {
    guest.enter();
    expect(guest.names).toContain('nuvoRoom S2C_VOTE_CLOSE_ROOM');
    vote(guest, 2);
  }
  expect(anna!.last('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT')).toEqual({ retCode: 2 });
  // A second vote in the same hand is refused.
  ben!.forget();
  vote(anna!);
  expect(ben!.names).toEqual([]);

  playHand();
  anna!.forget();
  ask();
  // Together with the 10 seconds in ask this makes 31, past the end of the vote. Nobody has
  // refused and both friends are away, so anna's vote alone dissolves the room. Anna is free at
  // once, but ben keeps a link to the table, through which the ranking is shown on the return.
  pass(21);
  expect([anna!, ben!].map(({ uid }) => tableOf(server, uid) === undefined)).toEqual([true, false]);
  ben!.enter();
  expect(ben!.last('roomCard', 'S2C_ROOM_ENDGAMEM')!.endSeats.map(({ name }) => name)).toContain('anna');
});

test('lets a player leave after the hand whose vote was refused three times, and the others play on', () => {
  begin();
  // Each round brings cleo one refusal, in a new hand because a refused vote can't be repeated in
  // the same one. With the third refusal cleo may go, so the request in the fourth round starts no
  // vote and the two answers to it have no effect. The bot that takes over starts with 0 points,
  // and the series goes on to its fifth hand.
  for (let times = 1; times <= 4; times++) {
    expect(tableOf(server, cleo!.uid)).toBeDefined();
    vote(cleo!);
    for (const guest of [anna!, ben!]) vote(guest, 2);
    // One request may only be a question. Repeating it means that the player wants to leave.
    if (times === 4) vote(cleo!);
    playHand();
    ready(anna!, ben!);
    if (times < 4) ready(cleo!);
    pass(3);
  }
  expect([cleo!.last('nuvocom', 'S2C_QUITROOM'), tableOf(server, cleo!.uid)]).toEqual([{ errCode: 0 }, undefined]);
  expect(anna!.last('roomCard', 'S2C_SOMEONE_ENTERROOM')!.score).toBe(0);
  expect(playHand().tSeats).toHaveLength(5);
});

// Cleo plays hands 1 to 4 and dan 5 to 12 in the same seat, so the ranking has four names for
// three seats. Points are therefore summed by name and not by seat. Calling letGo directly spares
// the test three refused votes.
test('ranks friends by the hands that they played themselves, including one who left during the series', () => {
  const number = begin();
  const dan = new Guest(server, 'dan');
  let last = playHand();
  for (let hand = 2; hand <= 12; hand++) {
    if (hand === 5) {
      server.run(() => (tableOf(server, cleo!.uid) as FriendTable).letGo(cleo!.uid));
      enter(dan, number);
    }
    ready(anna!, ben!, hand < 5 ? cleo! : dan);
    last = playHand();
  }
  const shares = last.tSeats!.flatMap(({ seats }) => seats!);
  const won = (name: string) => shares.reduce((sum, share) => sum + (share.name === name ? share.changeScore! : 0), 0);
  expect(Object.fromEntries(last.endSeats!.map(({ name, score }) => [name, score]))).toEqual(
    Object.fromEntries(['anna', 'ben', 'cleo', 'dan'].map((name) => [name, won(name)])),
  );
  expect(shares.filter(({ name }) => name === 'cleo')).toHaveLength(4);
});

// Between two hands a refused vote may be repeated at once, since the block applies while a hand
// is running. The clock stands still here, so the three refusals are recent: the third brings 7
// after the usual result, and the fourth request frees the seat without a vote.
test('limits the waiting time between two hands', () => {
  begin();
  playHand();
  for (let times = 1; times <= 3; times++) {
    vote(cleo!);
    for (const guest of [anna!, ben!]) vote(guest, 2);
  }
  expect(cleo!.last('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT')).toEqual({ retCode: 7 });
  vote(cleo!);
  expect(tableOf(server, cleo!.uid)).toBeUndefined();
});

test("the next hand can't be delayed by leaving and returning", () => {
  const number = begin();
  playHand();
  ready(anna!, ben!);
  const { state } = tableOf(server, anna!.uid)!;
  // Cleo uses up the refusals, leaves, enters again and starts over. At 0.3 seconds a round, 850
  // rounds are 255 seconds, and the hand must begin within that time.
  for (let times = 0; times < 850 && state.phase !== 'hand'; times++) {
    if (tableOf(server, cleo!.uid)) vote(cleo!);
    else enter(cleo!, number);
    for (const guest of [anna!, ben!]) vote(guest, 2);
    pass(0.3);
  }
  expect(state.phase).toBe('hand');
});

test("keeps the player's seat elsewhere if the entered room is full", () => {
  const number = open();
  for (const guest of [ben!, cleo!]) enter(guest, number);
  const dan = new Guest(server, 'dan');
  dan.send('roomCard', 'C2S_CREATE_ROOM', TERMS);
  const { verifyCode } = dan.last('nuvoRoom', 'S2C_CREATE_ROOM_RESULT')!;
  expect([enter(dan, number), tableOf(server, dan.uid)?.number]).toEqual([2, verifyCode]);
});

test('limits the number of wrong room numbers', () => {
  const number = open();
  const tries = Array.from({ length: 20 }, (_, index) => enter(ben!, index + 1));
  expect([new Set(tries), enter(ben!, number)]).toEqual([new Set([1]), 1]);
  pass(10);
  expect(enter(ben!, number)).toBe(0);
});

test('keeps the seat of a friend who is away before the first hand for 20 seconds, then gives it to another friend', () => {
  const number = open();
  enter(ben!, number);
  ben!.leave();
  ready(anna!);
  pass(19);
  expect(tableOf(server, anna!.uid)!.state.sitters.filter(Boolean)).toHaveLength(2);
  const dan = new Guest(server, 'dan');
  expect([enter(cleo!, number), enter(dan, number)]).toEqual([0, 2]);
  pass(1);
  expect(enter(dan, number)).toBe(0);
});

test('keeps the seat through a short disconnect before the series, and reports its loss after a long one', () => {
  const number = open();
  const dan = new Guest(server, 'dan');
  enter(ben!, number);
  clock.advance(10_000);
  // Ben's page sleeps, which the others see, then comes back. Nobody is ready.
  enter(cleo!, number);
  const isBenHere = (): unknown => anna!.last('common', 'S2C_SOMEONE_AUTO')?.act;
  expect(isBenHere()).toBe(0);
  pass(40);
  expect(isBenHere()).toBe(1);
  expect([enter(dan, number), tableOf(server, ben!.uid)?.number]).toEqual([2, number]);
  // Advancing the clock directly sends no heartbeats, so ben goes silent without a call of leave.
  // Anna and cleo report back right afterwards and keep their seats, while ben's goes to dan and
  // ben is told of the loss.
  clock.advance(40_000);
  for (const guest of [anna!, cleo!]) guest.send('qecom', 'C2S_SysHeartBeat', {});
  ready(cleo!);
  clock.advance(1000);
  ben!.forget();
  expect([enter(dan, number), ben!.names]).toEqual([0, ['nuvocom S2C_QUITROOM']]);
});

test('tells a player at the login where the friends have started the next series, as long as they play', () => {
  const number = begin({ ...TERMS, pCount: 1 });
  playHand();
  cleo!.leave();
  ready(anna!, ben!);
  pass(34);
  const waiting = (): unknown => (cleo!.enter(), cleo!.last('nuvocom', 'S2C_ROOM_ID'));
  expect(waiting()).toEqual({ rid: number, state: 0 });
  playHand();
  for (const guest of [anna!, ben!]) guest.send('nuvocom', 'C2S_QUIT_ROOM', {});
  expect(waiting()).toEqual({ rid: 0, state: 0 });
});

test('tells a player who has lost the seat where the friends are, until the player declines', () => {
  const number = open();
  enter(ben!, number);
  enter(cleo!, number);
  ben!.leave();
  pass(31);
  expect(enter(new Guest(server, 'dan'), number)).toBe(0);
  const waiting = (): unknown => (ben!.enter(), ben!.last('nuvocom', 'S2C_ROOM_ID')!.rid);
  expect([waiting(), waiting()]).toEqual([number, number]);
  ben!.send('nuvocom', 'C2S_QUIT_ROOM', {});
  expect(waiting()).toBe(0);
});

// The new server gets the same clock and database, so what survives has been stored. The hands
// played and the seats do; the running hand and the vote don't. The lost hand is reported once and
// not counted, so the next result has two hands, the first of them unchanged.
test('continues a series after a restart of the server, and reports the lost hand', () => {
  const number = begin();
  const [first] = playHand().tSeats!;
  ready(anna!, ben!, cleo!);
  pass(4);
  ben!.send('nuvoRoom', 'C2S_VOTE_CLOSE_ROOM', { state: 0 });
  server.close();
  server = openServer({ clock, database, random: seeded(2) });
  [anna, ben, cleo] = ['anna', 'ben', 'cleo'].map((name) => new Guest(server, name));
  expect(anna!.last('nuvocom', 'S2C_ROOM_ID')).toEqual({ rid: number, state: 1 });
  expect(anna!.last('roomCard', 'S2C_ENTER_ROOMCARD')).toMatchObject({ isResume: 0, isStartGame: 1, curCount: 1 });
  expect(anna!.last('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT')).toEqual({ retCode: 6 }); // clears a vote that the client may still show
  const lost = () => anna!.last('roomCard', 'S2C_ENTER_ROOMCARD')!.isBroken;
  expect(lost()).toBe(1);
  anna!.enter();
  expect(lost()).toBe(0);
  ready(anna!, ben!, cleo!);
  const { tSeats } = playHand();
  expect([tSeats!.length, tSeats![0]]).toEqual([2, first]);
});

test.each(['an error', 'a full disk'])(
  '%s breaks off a hand: friends keep seats and points, and play it again',
  (cause) => {
    const number = open();
    for (const guest of [ben!, cleo!]) enter(guest, number);
    ready(anna!, ben!, cleo!);
    const before = playHand().tSeats;
    anna!.forget();
    ready(anna!, ben!, cleo!);
    while (!anna!.last('nuvocom', 'S2C_WHO_FIRST')) pass(0.1);
    const table = tableOf(server, anna!.uid)!;
    // The error strikes a single time, after which the original method works again. The failing
    // transaction lasts until the mocks are restored, so the room has to tell the friends about
    // the broken hand while nothing can be stored.
    if (cause === 'an error') vi.spyOn(table.turns, 'update').mockImplementationOnce(() => expect.fail(cause));
    else vi.spyOn(database, 'transaction').mockImplementation(() => expect.fail(cause));
    anna!.forget();
    for (let waited = 0; waited < 600 && !anna!.last('roomCard', 'S2C_ENTER_ROOMCARD'); waited++) pass(1);
    expect(anna!.names).not.toContain('nuvocom S2C_QUITROOM');
    expect(anna!.last('roomCard', 'S2C_ENTER_ROOMCARD')).toMatchObject({ isBroken: 1, isStartGame: 1, curCount: 1 });
    vi.restoreAllMocks();
    pass(10);
    expect(table.state.phase).not.toBe('hand');
    ready(anna!, ben!, cleo!);
    const { tSeats } = playHand();
    expect([tSeats!.length, tSeats![0]]).toEqual([2, before![0]]);
  },
);

test('closes rooms that were abandoned before a restart', () => {
  begin();
  playHand();
  server.close();
  clock.advance(20 * 3_600_000);
  server = openServer({ clock, database, random: seeded(2) });
  anna = new Guest(server, 'anna');
  expect([anna.last('nuvocom', 'S2C_ROOM_ID')!.rid, tableOf(server, anna.uid)]).toEqual([0, undefined]);
  expect(open()).toBeGreaterThan(99_999);
});

test('uses the props for friend rooms there, and keeps the others', () => {
  const owned = () => server.run(() => [52, 109].map((id) => countOf(anna!.player, id)));
  server.run(() =>
    award(
      anna!.player,
      [52, 109].map((id) => ({ id, num: 2 })),
    ),
  );
  // Cleo is the last to bid, and has not yet chosen whether to double.
  stack(server, GamePattern.CLASSIC, LOSES);
  open();
  ready(anna!);
  const stage = () => tableOf(server, anna!.uid)?.hand?.state.stage;
  while (stage() !== 'double') pass(0.1);
  anna!.send('common', 'C2S_MULTIPLE', { multiple: 1, type: 1 });
  expect(anna!.last('common', 'S2C_MULTIPLE')!.type).toBe(2);
  expect(owned()).toEqual([2, 1]);
});

// The loop waits until the hand has used up both props. Anna and cleo then reach two agreements
// without ben. Whoever agreed gets nothing back, so ben has 1 again and cleo stays at 0.
test('refunds the props of a hand that the friends have ended without the player', () => {
  const counters = () => server.run(() => [ben!, cleo!].map(({ player }) => countOf(player, 105)));
  for (const { player } of [ben!, cleo!]) server.run(() => award(player, [{ id: 105, num: 1 }]));
  begin();
  while (counters().includes(1)) pass(0.1);
  for (const guest of [anna!, cleo!]) vote(guest);
  expect([tableOf(server, ben!.uid), counters()]).toEqual([undefined, [1, 0]]);
});

// Both props are used up in a hand for which ben is present. In the next hand ben is away, so both
// remain until the play stage. On the return 105 is used after all and the remembered cards are
// shown, while 113 stays.
test('uses up no props of a friend who is away', () => {
  const props = () => server.run(() => [105, 113].map((id) => countOf(ben!.player, id)));
  server.run(() =>
    award(
      ben!.player,
      [105, 113].map((id) => ({ id, num: 1 })),
    ),
  );
  const number = begin();
  playHand();
  expect(props()).toEqual([0, 0]);
  server.run(() =>
    award(
      ben!.player,
      [105, 113].map((id) => ({ id, num: 1 })),
    ),
  );
  ben!.leave();
  ready(anna!, cleo!);
  const stage = () => tableOf(server, anna!.uid)?.hand?.state.stage;
  while (stage() !== 'play') pass(0.1);
  expect(props()).toEqual([1, 1]);
  ben!.enter();
  enter(ben!, number);
  expect(props()).toEqual([0, 1]);
  expect(ben!.last('common', 'S2C_REMEMBERCARD_INFO')!.isShow).toBe(1);
});

test('refuses a bid that is too low, and shows the last one', () => {
  const number = open({ ...TERMS, callDZMode: 2 });
  for (const guest of [ben!, cleo!]) enter(guest, number);
  ready(anna!, ben!, cleo!);
  const table = tableOf(server, anna!.uid)!;
  const next = () => [anna!, ben!, cleo!].find(({ uid }) => table.seatOf(uid) === table.hand?.state.turn);
  // The clock is advanced directly because pass would also bid for the player whose turn it is.
  // After the bid of 2, a bid of 1 must leave both the points and the turn as they are, and the
  // late bidder gets the state of the table again.
  while (!next()) clock.advance(100);
  next()!.send('common', 'C2S_JDZ_SCORE', { score: 2 });
  const late = next()!;
  late.send('common', 'C2S_JDZ_SCORE', { score: 1 });
  expect([table.hand!.state.points, next()]).toEqual([2, late]);
  expect(late.last('roomCard', 'S2C_ROOM_RECOVERGAME')).toMatchObject({ stage: 2, nowMaxScore: 2 });
});

test("shows a friend's cheering figure to later players, even after a restart, until the friend leaves", () => {
  const number = open();
  enter(ben!, number);
  ben!.send('common', 'C2S_BUY_ZHUWEI', { id: 3, buyNum: 1 });
  // Lets cleo enter again and returns the players whose seat shows figure 3. Ben's purchase must
  // outlast the restart, but not ben's leaving: after quitting and entering again the seat has no
  // figure.
  const cheered = () => {
    enter(cleo!, number);
    const { seats } = cleo!.last('roomCard', 'S2C_ENTER_ROOMCARD')!;
    return seats.filter(({ cheer }) => cheer === 3).map(({ uid }) => uid);
  };
  expect(cheered()).toEqual([ben!.uid]);
  server.close();
  server = openServer({ clock, database, random: seeded(2) });
  [anna, ben, cleo] = ['anna', 'ben', 'cleo'].map((name) => new Guest(server, name));
  expect(cheered()).toEqual([ben!.uid]);
  ben!.send('nuvocom', 'C2S_QUIT_ROOM', { gameType: 100 });
  enter(ben!, number);
  expect(cheered()).toEqual([]);
});

test('a room plays by its own rules', () => {
  open({ ...TERMS, noThreeToFive: 1, callDZMode: 2, shuffleCards: 1 });
  ready(anna!);
  for (let waited = 0; !anna!.names.includes('common S2C_JDZ_SCORE') && waited < 400; waited++) pass(0.5);
  const { options } = tableOf(server, anna!.uid)!.hand!;
  expect(anna!.last('common', 'S2C_START_GAME')!.cards).toHaveLength(13);
  expect(anna!.last('common', 'S2C_START_GAME')!.cards.every((card) => card > 60)).toBe(true);
  expect(options.house).toMatchObject({ points: 3, isGathered: false });
  expect(playHand().tSeats).toHaveLength(1);
  // The one hand was played with shuffleCards 1. The log finds it under shuffle 2 and 1, but not
  // under 0, and not under room type 0 either.
  const logged = [
    { roomType: 1, gameType: 100, shuffle: 2 },
    { roomType: 1, gameType: 100, shuffle: 1 },
    { roomType: 1, gameType: 100, shuffle: 0 },
    { roomType: 0, gameType: 0 },
  ].map((wanted) => {
    anna!.send('common', 'C2S_GET_PLAYLOG', wanted);
    const { todayInfo, playInfo } = anna!.last('common', 'S2C_GET_PLAYLOG')!;
    return [todayInfo!.total, playInfo!.length];
  });
  expect(logged).toEqual([
    [1, 1],
    [1, 1],
    [0, 0],
    [0, 0],
  ]);
});
