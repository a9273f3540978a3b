// Matchmaking: finds a table for each player, and passes on what players do there.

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

/** Why a match is refused. */
const Refusal = { offSeason: 1, poor: 2, busy: 3, noRoom: 5, rich: 7, closed: 8, told: 10, limit: 12 } as const;
const NO_STAMINA = 2;

/** A player in the stamina challenge stays in it when changing the level. */
const likewise = (room: Room, other: Room): Room => (room.isChallenge ? findChallenge(other.gameType)! : other);

/**
 * Anti-cheat: players at the same IP address don't meet on a shared server, as one person could let one of several accounts
 * win. Friend rooms are exempt, and so are servers that no other machine can reach.
 */
const mayBeOne = ({ server, from }: Player, other: Player): boolean =>
  server.isShared && from !== undefined && from === other.from;

/**
 * Anti-cheat: nobody joins two players who have just met. If they cooperate, they could follow the third player from hand to
 * hand.
 */
const mayGangUp = (players: readonly Player[]): boolean =>
  players.length > 2 &&
  players.some((one) => one.server.isShared && players.some(({ uid }) => metBy(one).includes(String(uid))));

export class Matchmaker {
  private readonly tables = new Set<Table>();
  private readonly seated = new Map<number, Table>();
  /** Players who were away while their friends played on, and the table of the friends. */
  private readonly leftBehind = new Map<number, Table>();
  /** Rooms by game type in which no new hands begin. */
  readonly closed = new Set<number>();

  constructor(private readonly server: GameServer) {}

  tableOf(player: Player): Table | undefined {
    return this.seated.get(player.uid);
  }

  /** The number of players at all tables, friend rooms included. */
  get crowd(): number {
    return this.seated.size;
  }

  isPlaying(player: Player): boolean {
    return this.tableOf(player)?.holds(player) === true;
  }

  /**
   * Whether the player's money is at stake, from the moment the player waits for a hand. It can then neither be put away nor
   * increased.
   */
  isAtStake(player: Player, money: Money): boolean {
    const table = this.tableOf(player);
    const isForMoney = table?.number === 0 && moneyOf(table.room) === money;
    return isForMoney && (table.isPlaying(table.seatOf(player.uid)) || table.isWaiting(player));
  }

  /** Whether the hand waits for this player to get more money. */
  isBroke(player: Player): boolean {
    const table = this.tableOf(player);
    return table?.state.phase === 'hand' && table.hand!.state.broke === table.seatOf(player.uid);
  }

  /** Notes a seat that was taken without matchmaking, as in a friend room. */
  take(player: Player, table: Table): void {
    this.seated.set(player.uid, table);
    this.leftBehind.delete(player.uid);
  }

  leaveBehind(player: Player, table: Table): void {
    this.leftBehind.set(player.uid, table);
  }

  /** Forgets a table without players. */
  forget(table: Table): void {
    for (const [uid, other] of this.leftBehind) if (other === table) this.leftBehind.delete(uid);
  }

  free(uid: number): void {
    this.seated.delete(uid);
  }

  /** Finds a seat in this room. Idempotent: a repeated request while waiting keeps the seat. */
  match(player: Player, room: Room, elsewhere = false): void {
    const present = this.tableOf(player);
    if (present && this.isPlaying(player)) return present.tellSeat(player);
    const isHere = present?.room === room && present.state.phase !== 'hand' && !elsewhere;
    if (isHere && present.isWaiting(player)) return present.tellSeat(player);
    const refusal = this.refusalOf(player, room);
    // A player who has bought beans after the last hand may now be too rich for the room, and moves on to the next suitable
    // one.
    const isRich = refusal?.errCode === Refusal.rich && !room.isChallenge;
    if (isRich && hasMissedEnd(player)) return this.next(player, room, true);
    if (refusal) {
      // A player who is out of a blood game and wants another table stops watching this one.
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

  /** Whether the player can play the next hand at this table. */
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

  /** Whether the player has finished a hand and is not ready for the next one. */
  isDone(player: Player): boolean {
    const table = this.tableOf(player);
    return table !== undefined && table.state.phase !== 'hand' && !table.isWaiting(player);
  }

  /**
   * Finds a seat for the next hand: in the same room or, if the money no longer fits, in another one. After a finished hand
   * the other players change.
   */
  next(player: Player, room: Room, elsewhere = this.isDone(player)): void {
    const mayEnter = this.isPlaying(player) || !this.refusalOf(player, room);
    if (mayEnter || this.closed.has(room.gameType)) return this.match(player, room, elsewhere);
    const other = likewise(room, roomInstead(player, room));
    if (this.refusalOf(player, other)) return this.match(player, other, elsewhere);
    const present = this.tableOf(player);
    present?.leave(player.uid);
    this.seat(player, other, present, other.bet > room.bet ? 2 : 1);
  }

  /** The number of the player's friend room, or of the one where the friends have played on; 0 for none. */
  numberFor(player: Player): number {
    return (this.tableOf(player) ?? this.leftBehind.get(player.uid))?.number ?? 0;
  }

  /** What waits for a player at the login: a seat, or the end of a missed hand. */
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

  /** Leaves the table. False while the player has to finish a hand. */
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
    // Too much or too little money is reported before missing stamina.
    if (matchmaker.refusalOf(player, room)) return matchmaker.match(player, room);
    // The round was refused earlier because of the player's money, which fits now.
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
    // Sent from the lobby, and for the next hand.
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
      // The player has read the result and closed it, but stays at the table.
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
        // The other players did not wait, or the player's money fits another room now.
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
      // The client may have missed the last bid, so it is sent again.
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
      // A duplicate or late play arrives when it is no longer the player's turn, and needs no correction.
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
