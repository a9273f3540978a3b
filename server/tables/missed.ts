// Keeps the end of a hand for players who may have missed it, and repeats it after a reconnect or reload until they go on or
// close the result. The same session drops what it has already received; a new one gets the current state with the offers
// that are left. It also survives a restart of the server.

import { PUSH_GROUP } from '#protocol/numbers.ts';
import type { Player } from '../player.ts';
import { tellMoney } from '../purse.ts';
import type { Module } from '../server.ts';
import { mayRevive } from './challenge.ts';
import { read, type Result, tellResult, type Written } from './result.ts';
import { tellProps } from './tableProps.ts';

interface End {
  /** The messages for entering the table, which the player may have missed as well. */
  entry: readonly Written[];
  result: Result;
  /** The end belongs to a round of the stamina challenge. It waits as long as a heart can be bought back. */
  isOfRound: boolean;
  /** The id of its first message, by which a client recognises what it has already received. */
  number: number;
  /** When it was last sent, in milliseconds since 1970. */
  at: number;
  /** The session that it was sent to. */
  session: string;
  /** The player was offline. */
  isUnheard: boolean;
}

declare global {
  interface AccountSections {
    /** Null after the player has gone on. */
    lastEnd: { end: End | null };
  }
}

/**
 * A client that has received the end sends a frame within this time. A connection can be dead long before the server
 * notices.
 */
const HEARTBEAT_MS = 5_000;

/** How long a result that was read is repeated after a reload. */
const REPEATED_FOR_MS = 5 * 60_000;

/** First id for the messages that end a hand. */
const newNumber = ({ server }: Player): number => -server.clock.now() * PUSH_GROUP;

function note(player: Player, end: Pick<End, 'entry' | 'result' | 'isOfRound' | 'number'>): void {
  const { key: session } = player.data('session');
  const at = player.server.clock.now();
  // Copied, as the table goes on using its objects.
  player.data('lastEnd').end = structuredClone({ ...end, at, session, isUnheard: !player.online });
}

/** Sends the end of a hand and keeps it. */
export function tellAndKeep(player: Player, end: Pick<End, 'entry' | 'result' | 'isOfRound'>): void {
  const number = newNumber(player);
  player.numberFrom(number - end.entry.length, () => tellResult(player, end.result));
  note(player, { ...end, number });
}

const isSamePage = (player: Player, { session }: End): boolean => session === player.data('session').key;

/** Whether nothing has come from the client since the end was sent. Unknown after a restart of the server. */
const isSilent = ({ heardAt }: Player, { at }: End): boolean => heardAt > 0 && heardAt < at + HEARTBEAT_MS;

export function hasMissedEnd(player: Player): boolean {
  const { end } = player.data('lastEnd');
  if (!end) return false;
  if (isSamePage(player, end) || end.isUnheard || isSilent(player, end)) return true;
  return (end.isOfRound && mayRevive(player)) || player.server.clock.now() < end.at + REPEATED_FOR_MS;
}

export function tellMissedEnd(player: Player): void {
  const { end } = player.data('lastEnd');
  if (!end || !hasMissedEnd(player)) return;
  const number = isSamePage(player, end) ? end.number : newNumber(player);
  player.numberFrom(number, () => {
    for (const message of end.entry) player.send(read(message));
    tellResult(player, end.result);
  });
  // The result screen needs the number of props; a card may save the win streak.
  tellProps(player, undefined);
  // The messages contain the money of that time, and the title of a season that may have ended since.
  tellMoney(player, 'beans');
  player.server.tellGreetings(player, ['common S2C_DEFER_INFO']);
  note(player, { ...end, number });
}

export function forgetEnd(player: Player): void {
  player.data('lastEnd').end = null;
}

export const missed: Module = (server) => server.keep('lastEnd', () => ({ end: null }));
