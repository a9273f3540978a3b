/*
 * Runs rooms that a player creates and others join by number. `rooms` finds a table by its number,
 * while the server's matchmaker knows which table a player sits at, so both must be kept in step.
 * Creating a room opens its table and then seats the owner through the same `enter` that guests
 * use. A table reports departures through the callback from `open`, which drops the room once
 * nobody is left. When the server opens, rooms kept in their owners' accounts are rebuilt the same
 * way.
 */
import { FRIEND_ROOM } from '#protocol/cards.ts';
import { say } from '../messages.ts';
import { Pace } from '../pace.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { matchmakers } from '../tables/matchmakers.ts';
import { cheer } from './cheer.ts';
import { FriendTable, isForsaken } from './FriendTable.ts';
import { isOffered, OFFER, type Terms } from './terms.ts';

/**
 * Numbers have six digits: a random value of 0 gives 100000, and one just below 1 gives 999999.
 */
const LOWEST_NUMBER = 100_000;
const NUMBERS = 900_000;
const CreateRefusal = { hasRoom: 1, failed: 2 } as const;
const EnterRefusal = { missing: 1, full: 2 } as const;
/** Rate limit for wrong room numbers, so that nobody can try them all: milliseconds for each, and the size of the burst. */
const [WRONG_NUMBER_MS, WRONG_NUMBERS_BURST] = [10_000, 6];

const friendRooms: Module = (server) => {
  const rooms = new Map<number, FriendTable>();
  const wrong = new Pace<Player>(server.clock, WRONG_NUMBER_MS, WRONG_NUMBERS_BURST);
  cheer(server);

  // A player may sit at another kind of table, which counts here as having no room.
  const roomOf = (player: Player): FriendTable | undefined => {
    const table = matchmakers.get(server)!.tableOf(player);
    return table instanceof FriendTable ? table : undefined;
  };

  // The number is not reserved until `open` stores it, so nothing may come between the two calls.
  function freeNumber(): number {
    for (;;) {
      const number = LOWEST_NUMBER + Math.floor(server.random() * NUMBERS);
      if (!rooms.has(number)) return number;
    }
  }

  // Registers the table but seats nobody. The callback reads `table`, so it must not run before
  // the constructor has returned.
  function open(number: number, ownerUid: number, terms: Terms): FriendTable {
    const table: FriendTable = new FriendTable(server, number, ownerUid, terms, (uid) => {
      const matchmaker = matchmakers.get(server)!;
      matchmaker.free(uid);
      // The room outlives its owner's departure as long as somebody else is seated.
      if (table.players.length > 0) return;
      rooms.delete(number);
      matchmaker.forget(table);
    });
    rooms.set(number, table);
    return table;
  }

  server.keep('friendRoom', () => ({ isOpen: false, room: null }));
  // A closed room yields undefined instead of false, as only the value true is ever looked up
  // here.
  server.accounts.index('friendRoom', { isOpen: ({ isOpen }) => isOpen || undefined });
  server.onOpen(() => {
    for (const uid of server.accounts.find('friendRoom', 'isOpen', true)) {
      const own = server.player(uid).data('friendRoom');
      const { room } = own;
      if (isForsaken(room!, server.clock.now())) {
        Object.assign(own, { isOpen: false, room: null });
        continue;
      }
      const table = open(room!.number, uid, room!.terms);
      // The table gets a deep copy, so its changes do not reach into the stored record.
      table.reopen(structuredClone(room!));
      for (const player of table.players) matchmakers.get(server)!.take(player, table);
    }
  });

  function enter(player: Player, number: number): number {
    const matchmaker = matchmakers.get(server)!;
    const table = rooms.get(number);
    // The player's own room needs no guessing.
    const isHis = table && (table.ownerUid === player.uid || matchmaker.tableOf(player) === table);
    // Once the limit is reached, even a correct number is answered as missing, so the reply gives
    // nothing away.
    if (!isHis && !wrong.mayGoOn(player)) return EnterRefusal.missing;
    if (!table) {
      wrong.count(player);
      return EnterRefusal.missing;
    }
    // Without a free seat the player keeps the seat elsewhere.
    if (!table.hasSeatFor(player)) return EnterRefusal.full;
    // Someone already at this table skips leaving and just enters again. If the other table does
    // not let the player go, nothing has changed yet.
    if (matchmaker.tableOf(player) !== table && !matchmaker.leave(player)) return EnterRefusal.full;
    table.enter(player);
    matchmaker.take(player, table);
    return 0;
  }

  server.greet('roomCard', 'S2C_ROOM_INFO', () => ({ rInfo: [OFFER] }));

  server.on('roomCard', {
    C2S_CREATE_ROOM(player, terms) {
      const refuse = (errCode: number) => say('nuvoRoom', 'S2C_CREATE_ROOM_RESULT', { errCode });
      if (!isOffered(terms)) return refuse(CreateRefusal.failed);
      // Searches by owner, not by seat, because the owner may have left while guests keep the room
      // open.
      const own = [...rooms.values()].find(({ ownerUid }) => ownerUid === player.uid);
      // A second tap returns the same room.
      if (own && own === roomOf(player) && !own.isStarted) {
        return say('nuvoRoom', 'S2C_CREATE_ROOM_RESULT', { verifyCode: own.number });
      }
      if (own || matchmakers.get(server)!.isPlaying(player)) return refuse(CreateRefusal.hasRoom);
      const number = freeNumber();
      open(number, player.uid, terms);
      // The owner passes the limit on wrong numbers because `open` has already stored the table
      // with this uid.
      enter(player, number);
      return say('nuvoRoom', 'S2C_CREATE_ROOM_RESULT', { verifyCode: number });
    },
    C2S_AGAIN_GAME(player) {
      roomOf(player)?.prepare(player, true);
    },
    C2S_RECORD_INFO: (player) => say('roomCard', 'S2C_RECORD_INFO', { tSeats: roomOf(player)?.hands ?? [] }),
  });

  server.on('nuvoRoom', {
    C2S_ENTER_ROOM(player, { verifyCode }) {
      const errCode = enter(player, verifyCode);
      if (errCode !== 0) return say('roomCard', 'S2C_ENTER_ROOMCARD', { errCode, gameType: FRIEND_ROOM });
      // `enter` returned 0, so the matchmaker already has the player at this table.
      roomOf(player)!.tellSeat(player);
    },
    /**
     * Only the owner can close the room, and only before a series. After a series the owner just leaves, as the others may
     * still be reading the ranking.
     */
    C2S_CLOSE_ROOM(player) {
      const table = roomOf(player);
      const mayClose = table !== undefined && table.ownerUid === player.uid && !table.isStarted;
      // Recorded hands in a room that is not started mean that a series has ended.
      if (mayClose && table.hands.length > 0) table.leave(player.uid);
      else if (mayClose) table.dissolve();
      // Having no room counts as success, while a guest or an owner in a running series gets 1.
      return say('nuvoRoom', 'S2C_CLOSE_ROOM_RESULT', { errCode: mayClose || !table ? 0 : 1 });
    },
    C2S_VOTE_CLOSE_ROOM(player, { state }) {
      roomOf(player)?.vote.cast(player, state);
    },
  });
};
export default friendRooms;
