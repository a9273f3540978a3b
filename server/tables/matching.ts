// Finds tables for players, and passes on what they do there.

import { gameOf, LOBBY_GAMES } from '#protocol/games.ts';
import { RoomState } from '#protocol/numbers.ts';
import { say, type Outgoing } from '../messages.ts';
import type { Player } from '../player.ts';
import { hasProp, useProp } from '../props.ts';
import type { Money } from '../purse.ts';
import {
  RANKED,
  findChallenge,
  findRoom,
  isTooRich,
  mayMeetOthers,
  moneyOf,
  numbered,
  roomInstead,
  suitableRoom,
  type Room,
} from '../rooms.ts';
import type { GameServer, Module } from '../server.ts';
import { offerHelp } from './aid.ts';
import { titleScore } from './career.ts';
import { begin } from './challenge.ts';
import { talk } from './chat.ts';
import { isOverDayLimit } from './dayLimit.ts';
import { matchmakers } from './matchmakers.ts';
import { forgetEnd, hasMissedEnd, tellMissedEnd } from './missed.ts';
import { metBy } from './persona.ts';
import { Table } from './table.ts';
import { workAt } from './tableProps.ts';
import { multipleInfo } from './tell.ts';

/** Codes of a refused match. */
const Refusal = { offSeason: 1, poor: 2, busy: 3, noRoom: 5, rich: 7, closed: 8, told: 10, limit: 12 } as const;
const NO_STAMINA = 2;

/** Whoever is in the stamina challenge stays in it on another level. */
const likewise = (room: Room, other: Room): Room => (room.isChallenge ? findChallenge(other.gameType)! : other);

/**
 * Whoever plays under several names would let one of them win, up to the last title in a few minutes. Friends have rooms of
 * their own, and on a machine that nobody else reaches everybody plays at the same address.
 */
const mayBeOne = ({ server, from }: Player, other: Player): boolean =>
  server.isShared && from !== undefined && from === other.from;

/**
 * Where two have met lately nobody else sits down: if they know each other, they play against him, and find him again after
 * each hand until he has nothing left.
 */
const mayGangUp = (players: readonly Player[]): boolean =>
  players.length > 2 &&
  players.some((one) => one.server.isShared && players.some(({ uid }) => metBy(one).includes(String(uid))));

export class Matchmaker {
  private readonly tables = new Set<Table>();
  private readonly seated = new Map<number, Table>();
  /** Whose friends have gone on without him, and where. */
  private readonly leftBehind = new Map<number, Table>();
  /** Rooms in which no new hand begins, by game type. */
  readonly closed = new Set<number>();

  constructor(private readonly server: GameServer) {}

  tableOf(player: Player): Table | undefined {
    return this.seated.get(player.uid);
  }

  /** How many players sit at all tables, also those of friends. */
  get crowd(): number {
    return this.seated.size;
  }

  isPlaying(player: Player): boolean {
    return this.tableOf(player)?.holds(player) === true;
  }

  /** What is at stake in a hand can neither be put away nor raised, from the moment on that the player waits for it. */
  isAtStake(player: Player, money: Money): boolean {
    const table = this.tableOf(player);
    const isForMoney = table?.number === 0 && moneyOf(table.room) === money;
    return isForMoney && (table.isPlaying(table.seatOf(player.uid)) || table.isWaiting(player));
  }

  /** The hand waits until he has money again. */
  isBroke(player: Player): boolean {
    const table = this.tableOf(player);
    return table?.state.phase === 'hand' && table.hand!.state.broke === table.seatOf(player.uid);
  }

  /** Somebody takes a seat at a table that was not looked for here. */
  take(player: Player, table: Table): void {
    this.seated.set(player.uid, table);
    this.leftBehind.delete(player.uid);
  }

  leaveBehind(player: Player, table: Table): void {
    this.leftBehind.set(player.uid, table);
  }

  /** Nobody sits there any more. */
  forget(table: Table): void {
    for (const [uid, other] of this.leftBehind) if (other === table) this.leftBehind.delete(uid);
  }

  free(uid: number): void {
    this.seated.delete(uid);
  }

  /** Finds a seat in this room. Whoever asks again while waiting keeps the one that there is. */
  match(player: Player, room: Room, elsewhere = false): void {
    const present = this.tableOf(player);
    if (present && this.isPlaying(player)) return present.tellSeat(player);
    const isHere = present?.room === room && present.state.phase !== 'hand' && !elsewhere;
    if (isHere && present.isWaiting(player)) return present.tellSeat(player);
    const refusal = this.refusalOf(player, room);
    // Who has got beans at the table after his last hand goes on as from its result, in the next room that takes him.
    const isRich = refusal?.errCode === Refusal.rich && !room.isChallenge;
    if (isRich && hasMissedEnd(player)) return this.next(player, room, true);
    if (refusal) {
      // Who is out of a blood game and wants another table doesn't go on watching this one.
      if (elsewhere && present?.state.phase === 'hand') present.leave(player.uid);
      player.push('common', 'S2C_ENTER_MATCH', refusal);
      if (refusal.errCode === Refusal.poor) offerHelp(player, room);
      return;
    }
    if (isHere) {
      forgetEnd(player);
      present.stay(player);
      return present.tellSeat(player);
    }
    present?.leave(player.uid);
    this.seat(player, room, present);
  }

  /** For the next hand: one that runs is played to its end. */
  mayStay(player: Player, table: Table): boolean {
    return table.state.phase !== 'hand' && this.refusalOf(player, table.room) === null;
  }

  refusalOf(player: Player, room: Room): { errCode: number; gameType: number; isEyMode: number } | null {
    if (this.closed.has(room.gameType)) {
      return { errCode: room === RANKED ? Refusal.offSeason : Refusal.closed, ...numbered(room) };
    }
    const money = player.data('purse')[moneyOf(room)];
    if (moneyOf(room) === 'beans' && isOverDayLimit(player)) return { errCode: Refusal.limit, ...numbered(room) };
    if (money < room.min) return { errCode: Refusal.poor, ...numbered(room) };
    if (!isTooRich(player, room)) return null;
    return { errCode: Refusal.rich, ...numbered(likewise(room, roomInstead(player, room))) };
  }

  private seat(player: Player, room: Room, except?: Table, isTransition = 0): void {
    forgetEnd(player);
    const waiting = [...this.tables].find(
      (table) =>
        table !== except &&
        table.room === room &&
        table.hasRoom &&
        [player, ...table.players].every((one) => mayMeetOthers(one, room)) &&
        !table.players.some((other) => mayBeOne(player, other)) &&
        !mayGangUp([player, ...table.players]),
    );
    const table = waiting ?? this.open(room);
    table.join(player);
    this.take(player, table);
    table.tellSeat(player, isTransition);
  }

  private open(room: Room): Table {
    const table: Table = new Table(this.server, room, (uid) => {
      if (this.seated.get(uid) === table) this.seated.delete(uid);
      if (table.players.length === 0) this.tables.delete(table);
    });
    this.tables.add(table);
    return table;
  }

  /** He has played a hand there, and has not got ready for another one, whoever of the others has. */
  isDone(player: Player): boolean {
    const table = this.tableOf(player);
    return table !== undefined && table.state.phase !== 'hand' && !table.isWaiting(player);
  }

  /** The next hand: in the same room, or in one that the money allows, and after a hand with other company. */
  next(player: Player, room: Room, elsewhere = this.isDone(player)): void {
    const mayEnter = this.isPlaying(player) || !this.refusalOf(player, room);
    if (mayEnter || this.closed.has(room.gameType)) return this.match(player, room, elsewhere);
    const other = likewise(room, roomInstead(player, room));
    if (this.refusalOf(player, other)) return this.match(player, other, elsewhere);
    const present = this.tableOf(player);
    present?.leave(player.uid);
    this.seat(player, other, present, other.bet > room.bet ? 2 : 1);
  }

  /** The number of the friends' room in which he sits, or would sit had he been there in time. */
  numberFor(player: Player): number {
    return (this.tableOf(player) ?? this.leftBehind.get(player.uid))?.number ?? 0;
  }

  /** What waits for a player who logs in: his seat, or the end of a hand that he missed. */
  stateOf(player: Player): number {
    if (this.tableOf(player)?.awaits(player)) return RoomState.Running;
    return hasMissedEnd(player) ? RoomState.Ended : RoomState.None;
  }

  welcome(player: Player): void {
    const table = this.tableOf(player);
    if (table?.awaits(player)) return table.tellSeat(player);
    table?.leave(player.uid);
    tellMissedEnd(player);
  }

  /** False while the player has to finish a hand. Whose friends have gone on without him doesn't want to follow them. */
  leave(player: Player): boolean {
    forgetEnd(player);
    this.leftBehind.delete(player.uid);
    return this.tableOf(player)?.leave(player.uid) ?? true;
  }
}

export const matching: Module = (server) => {
  const matchmaker = new Matchmaker(server);
  matchmakers.set(server, matchmaker);

  const enter = (player: Player, gameType: number, how: 'match' | 'next', elsewhere?: boolean): void => {
    const room = findRoom(gameType);
    if (!room) return player.push('common', 'S2C_ENTER_MATCH', { errCode: Refusal.noRoom, gameType });
    matchmaker[how](player, room, elsewhere);
  };

  const challenge = (player: Player, gameType: number, how: 'match' | 'next'): void => {
    const room = findChallenge(gameType);
    if (!room) return enter(player, -1, how);
    const { round } = player.data('challenge');
    const mayPlay = (round !== null && round.hearts > 0) || matchmaker.isPlaying(player);
    if (mayPlay) return matchmaker[how](player, room);
    // Too much or too little money comes before the want of stamina.
    if (matchmaker.refusalOf(player, room)) return matchmaker.match(player, room);
    // He was refused a new round for his money, and that fits now.
    if (round === null && begin(player)) return matchmaker[how](player, room);
    player.push('energy', 'S2C_EY_MATCH_REQUEST', { errCode: NO_STAMINA });
    player.push('common', 'S2C_ENTER_MATCH', { errCode: Refusal.told, ...numbered(room) });
  };
  server.on('energy', {
    C2S_EY_MATCH_REQUEST: (player, { gameType }) => challenge(player, gameType, 'match'),
  });

  server.greet('nuvocom', 'S2C_ROOM_ID', (player) => ({
    rid: matchmaker.numberFor(player),
    state: matchmaker.stateOf(player),
  }));
  server.onEnter((player) => matchmaker.welcome(player));
  server.onLeave((player) => matchmaker.tableOf(player)?.onAway(player));
  server.happened.on('money', (player, change) => matchmaker.tableOf(player)?.tellMoney(player.uid, change));

  server.on('nuvoRank', {
    C2S_MATCH: (player, { type }) => enter(player, type, 'match'),
    C2S_CANCEL_MATCH: (player) => say('nuvoRank', 'S2C_CANCEL_MATCH', { errCode: matchmaker.leave(player) ? 0 : 1 }),
  });

  server.on('nuvocom', {
    C2S_CHAT(player, request) {
      const table = matchmaker.tableOf(player);
      return table && talk(table, player, request);
    },
    C2S_QUIT_ROOM: (player) => say('nuvocom', 'S2C_QUITROOM', { errCode: matchmaker.leave(player) ? 0 : 1 }),
  });

  server.on('common', {
    C2S_QUICK_START(player, { type, changeRoom }) {
      const pattern = LOBBY_GAMES.find((game) => gameOf(game).quick === type);
      if (pattern === undefined) return enter(player, -1, 'match');
      matchmaker.match(player, suitableRoom(player, pattern), changeRoom === 1);
    },
    // From the lobby, and on to the next hand.
    C2S_RANK_MATCH: (player) => matchmaker.match(player, RANKED, matchmaker.isDone(player)),
    C2S_NEXT_MATCH(player, { gameType, isEyMode }) {
      if (isEyMode === 1) challenge(player, gameType, 'next');
      else enter(player, gameType, 'next');
    },
    C2S_CHANGE_ROOM: (player, { gameType }) => enter(player, gameType, 'next', true),
    C2S_VIZ_PREPARE(player, { type, gameType }): Outgoing | void {
      const table = matchmaker.tableOf(player);
      if (table?.prepare(player, type === 1)) return;
      const ready = say('common', 'S2C_VIZ_PREPARE', { uid: player.uid, type });
      // He has closed the result, and may still go on.
      if (type === 0 && table?.state.phase !== 'hand') {
        forgetEnd(player);
        return ready;
      }
      const room = table?.room ?? findRoom(gameType);
      if (!room || type !== 1) return say('common', 'S2C_VIZ_PREPARE', { errCode: 1, uid: player.uid, type });
      if (table && matchmaker.mayStay(player, table)) {
        for (const other of table.players) other.send(ready);
        forgetEnd(player);
        table.stay(player);
      } else {
        // The others did not wait, or the money is for another room now.
        player.send(ready);
        matchmaker.next(player, room);
      }
    },

    C2S_JDZ(player, { act }) {
      matchmaker.tableOf(player)?.act(player.uid, { kind: 'bid', yes: act === 0 });
    },
    C2S_JDZ_SCORE(player, { score }) {
      const table = matchmaker.tableOf(player);
      const isDone = table?.act(player.uid, { kind: 'bid', yes: score > 0, points: score });
      // Who did not know of the last bid sees it now, and bids again.
      if (table?.hand && !isDone && table.hand.state.turn === table.seatOf(player.uid)) table.tellHand(player);
    },
    C2S_MULTIPLE(player, { multiple, type }) {
      const table = matchmaker.tableOf(player);
      const work = workAt(table, 'superDouble');
      const isSuper = multiple === 1 && type === 1 && hasProp(player, work);
      const level = isSuper ? 2 : multiple === 1 ? 1 : 0;
      if (table?.act(player.uid, { kind: 'double', level }) && isSuper) useProp(player, work);
    },
    C2S_OPEN_DEAL(player, { sid }) {
      const isOpen = matchmaker.tableOf(player)?.act(player.uid, { kind: 'open' });
      return isOpen ? undefined : say('common', 'S2C_OPEN_DEAL', { errCode: 1, sid });
    },
    C2S_CARDS_OUT(player, { cards, tzz }) {
      const table = matchmaker.tableOf(player);
      if (!table || table.act(player.uid, { kind: 'play', cards, tzz })) return;
      // A play that comes twice, or after its time, is not the player's turn any more: nothing to take back.
      const seat = table.seatOf(player.uid);
      return table.hand?.state.turn === seat ? say('common', 'S2C_CARDS_OUT', { sid: seat + 1, tzz: -1 }) : undefined;
    },
    C2S_SOMEONE_AUTO(player, { act }) {
      const table = matchmaker.tableOf(player);
      if (act === 1) table?.setAuto(table.seatOf(player.uid), false);
    },
    C2S_TITLE_SCORE(player) {
      const table = matchmaker.tableOf(player);
      return say('common', 'S2C_TITLE_SCORE', titleScore(table?.state.points[table.seatOf(player.uid)] ?? []));
    },
    C2S_MULTIPLE_INFO(player) {
      const table = matchmaker.tableOf(player);
      return table?.hand ? multipleInfo(table, player) : say('common', 'S2C_MULTIPLE_INFO', { errCode: 1 });
    },
  });

  server.on('xl', {
    C2S_GIVEUP(player) {
      matchmaker.tableOf(player)?.act(player.uid, { kind: 'giveUp' });
      return say('xl', 'S2C_GIVEUP', {});
    },
  });
};
