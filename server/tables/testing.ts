// Card tables for tests: whole hands over a connection in memory, step by step, with known cards.
//
//   const table = new TestTable({ gameType: 10 });   // one player, bots in the other seats
//   table.until('common S2C_FIRST_OUTCARDS');        // the player bids and doubles like a bot
//   table.guest.send('common', 'C2S_CARDS_OUT', …);  // or acts as the test wants
//   table.playOut();                                 // to the end of the hand
//
// Tests of the client have a server already: `stack` gives its next hand known cards, `adviceFor` says what a bot would do
// in the player's place.

import { deckOf } from '#client/forServer/cards.ts';
import { type CardCode, patternOf } from '#protocol/cards.ts';
import { SteppedClock } from '../clock.ts';
import { AccountsDatabase } from '../database.ts';
import { Guest, type Heard } from '../guest.ts';
import { openServer } from '../open.ts';
import { give } from '../purse.ts';
import { seeded } from '../random.ts';
import { findRoom, moneyOf, REALLY_PLAYED_HANDS } from '../rooms.ts';
import type { GameServer } from '../server.ts';
import { seatsOf } from './deal.ts';
import { without, type Act } from './hand.ts';
import { matchmakers } from './matchmakers.ts';
import * as mind from './mind.ts';
import { NOBODY } from './multiple.ts';
import { decks, type Table } from './table.ts';

export interface Stack {
  /** The hands in playing order, the player's own first. Missing cards are dealt from the rest of the deck. */
  hands?: CardCode[][];
  bottom?: CardCode[];
  wild?: [sky: number, floor: number];
  /** Who bids first, counted from the player's seat. */
  first?: number;
}

const WEAK = [31, 32, 41, 42, 51, 52, 61, 62, 71, 72, 81, 82, 91, 92, 101, 33, 43];
const STRONG = [170, 160, 154, 153, 152, 151, 144, 143, 142, 141, 134, 133, 132, 131, 124, 123, 122];
const TWOS_AND_PAIRS = [33, 34, 43, 63, 64, 73, 74, 93, 94, 103, 123, 124, 133, 134, 151, 152, 160];
const WITHOUT_BOMB = [31, 41, 42, 51, 52, 61, 71, 81, 82, 91, 101, 111, 112, 121, 131, 141, 142];

/** For classic games: the player wins as the landlord and loses against the next player as landlord. */
export const WINS: Stack = { hands: [STRONG] };
export const LOSES: Stack = { hands: [WEAK, STRONG], first: 1 };
/** The player leads as the landlord, with both jokers, all twos and many low cards. No bot grabs. */
export const LEADS: Stack & { hands: CardCode[][] } = {
  hands: [TWOS_AND_PAIRS, WITHOUT_BOMB],
  bottom: [153, 154, 170],
};

/** Gives the server's next hand these cards. */
export function stack(
  server: GameServer,
  pattern: number,
  { hands = [], bottom, wild = [0, 0], first = 0 }: Stack,
): void {
  let rest = without(deckOf(pattern).cards, [...hands.flat(), ...(bottom ?? [])]);
  if (!rest) throw new Error('the deck does not hold these cards');
  const seats = seatsOf(pattern);
  const bottomSize = seats === 4 ? 8 : 3;
  const size = (deckOf(pattern).cards.length - bottomSize) / seats;
  const draw = (count: number): CardCode[] => rest!.splice(0, count);
  const all = Array.from({ length: seats }, (_, seat) => hands[seat] ?? draw(size));
  const cards = { hands: all, bottom: bottom ?? draw(bottomSize), wild, first };
  if (all.some((hand) => hand.length !== size) || rest.length > 0) throw new Error(`a hand has ${size} cards`);
  decks.set(server, [...(decks.get(server) ?? []), cards]);
}

/** The player's table, or undefined. */
export const tableOf = (server: GameServer, uid: number): Table | undefined =>
  matchmakers.get(server)!.tableOf(server.player(uid));

/** What a bot would do now in the player's place; null if it is not the player's turn. */
export function adviceFor(server: GameServer, uid: number): Act | null {
  const table = tableOf(server, uid);
  const seat = table?.seatOf(uid) ?? NOBODY;
  return table?.hand?.acting.includes(seat) ? mind.decide(table.hand, seat, mind.CALM) : null;
}

export function sendAct(guest: Guest, act: Act): void {
  if (act.kind === 'bid') guest.send('common', 'C2S_JDZ', { act: act.yes ? 0 : 1 });
  else if (act.kind === 'double') guest.send('common', 'C2S_MULTIPLE', { multiple: act.level > 0 ? 1 : 0 });
  else if (act.kind === 'play') guest.send('common', 'C2S_CARDS_OUT', { cards: act.cards, tzz: act.tzz });
  else if (act.kind === 'giveUp') guest.send('xl', 'C2S_GIVEUP', {});
}

export interface TestTableOptions {
  gameType?: number;
  seed?: number;
  cards?: Stack;
  /** A round of the stamina challenge. */
  isChallenge?: boolean;
  /** The number of players with accounts; bots take the other seats. */
  players?: number;
  database?: AccountsDatabase;
}

const STEP = 100;
const BEAT = 60_000;
const LONGEST_HAND = 30 * 60_000;

export class TestTable {
  readonly clock = new SteppedClock();
  readonly server: GameServer;
  readonly guests: Guest[];
  /** The messages that the first player has received since the start, oldest first. */
  readonly heard: Heard[] = [];
  private lastBeat = 0;

  constructor({
    gameType = 10,
    seed = 1,
    cards,
    isChallenge,
    players = 1,
    database = new AccountsDatabase(),
  }: TestTableOptions = {}) {
    this.server = openServer({ clock: this.clock, database, random: seeded(seed) });
    if (cards) stack(this.server, patternOf(gameType), cards);
    this.guests = Array.from({ length: players }, (_, i) => new Guest(this.server, `player ${i}`));
    const room = findRoom(gameType)!;
    for (const guest of this.guests) {
      this.server.run(() => {
        const short = room.min * 2 - guest.player.data('purse')[moneyOf(room)];
        if (short > 0) give(guest.player, { [moneyOf(room)]: short });
        if (players > 1) guest.player.data('career').games = REALLY_PLAYED_HANDS;
      });
      guest.forget();
      if (isChallenge) guest.send('energy', 'C2S_REQUEST_START_CHALLENGE', { gameType });
      if (isChallenge) guest.send('energy', 'C2S_EY_MATCH_REQUEST', { gameType });
      else guest.send('nuvoRank', 'C2S_MATCH', { type: gameType });
    }
  }

  get guest(): Guest {
    return this.guests[0]!;
  }

  get table(): Table {
    return tableOf(this.server, this.guest.uid)!;
  }

  /** Lets time pass until the first player gets a message, and answers it like a bot. */
  step(): Heard[] {
    for (let passed = 0; passed <= LONGEST_HAND; passed += STEP) {
      const news = this.guest.heard.filter(({ name }) => name !== 'qecom S2C_SysHeartBeat');
      this.guest.forget();
      this.heard.push(...news);
      if (news.length > 0) return news;
      this.pass(STEP);
    }
    throw new Error('nothing happens any more');
  }

  private pass(ms: number): void {
    this.clock.advance(ms);
    if (this.clock.now() - this.lastBeat < BEAT) return;
    this.lastBeat = this.clock.now();
    for (const guest of this.guests) guest.send('qecom', 'C2S_SysHeartBeat', {});
  }

  /** Steps until this message arrives, and answers it. All players act like bots. */
  until(name: string): Heard {
    for (;;) {
      const found = this.step().findLast((heard) => heard.name === name);
      if (found) return found;
      this.actAll();
    }
  }

  private actAll(): void {
    for (const guest of this.guests) {
      const act = adviceFor(this.server, guest.uid);
      if (act) sendAct(guest, act);
    }
  }

  /** Plays to the end of the hand and returns the message that ends it. */
  playOut(): Heard {
    for (;;) {
      const end = this.step().find(({ name }) => /S2C_END_[A-Z]+_GAME$/.test(name));
      if (end) return end;
      this.actAll();
    }
  }
}
