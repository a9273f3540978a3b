// The end of a hand, for a player whose line was gone or whose page begins anew: he hears it when he comes back, until he
// goes on or closes the result. A page that has heard it drops it; a new one hears it as it stands now, with the offers that
// are left. The server may have begun anew as well.

import { PUSH_GROUP } from '#protocol/numbers.ts';
import type { Player } from '../player.ts';
import { tellMoney } from '../purse.ts';
import type { Module } from '../server.ts';
import { mayRevive } from './challenge.ts';
import { read, type Result, tellResult, type Written } from './result.ts';
import { tellProps } from './tableProps.ts';

interface End {
  /** How the player came to the table: whoever missed the end may have missed that. */
  entry: readonly Written[];
  result: Result;
  /** Of a round of the challenge: it waits as long as the last heart may come back. */
  isOfRound: boolean;
  /** The number of its first message: a page knows by it what it has heard. */
  number: number;
  /** When it was told last, in milliseconds since 1970. */
  at: number;
  /** The page that was told. */
  session: string;
  /** Nobody was there to hear it. */
  isUnheard: boolean;
}

declare global {
  interface AccountSections {
    /** Null: the player has gone on. */
    lastEnd: { end: End | null };
  }
}

/** A client that has heard the end says something within this time. A line may be dead long before the server knows. */
const SIGN_OF_LIFE = 5_000;

/** A result that was read waits so long for a page that begins anew. */
const PATIENCE = 5 * 60_000;

/** The messages are numbered from here on. */
const newNumber = ({ server }: Player): number => -server.clock.now() * PUSH_GROUP;

function note(player: Player, end: Pick<End, 'entry' | 'result' | 'isOfRound' | 'number'>): void {
  const { key: session } = player.data('session');
  const at = player.server.clock.now();
  // The table goes on with what it has handed over.
  player.data('lastEnd').end = structuredClone({ ...end, at, session, isUnheard: !player.online });
}

/** Tells it, and keeps it. */
export function tellAndKeep(player: Player, end: Pick<End, 'entry' | 'result' | 'isOfRound'>): void {
  const number = newNumber(player);
  player.numberFrom(number - end.entry.length, () => tellResult(player, end.result));
  note(player, { ...end, number });
}

const isSamePage = (player: Player, { session }: End): boolean => session === player.data('session').key;

/** Whether he has said something since. A server that has begun anew can't know. */
const isSilent = ({ heardAt }: Player, { at }: End): boolean => heardAt > 0 && heardAt < at + SIGN_OF_LIFE;

export function hasMissedEnd(player: Player): boolean {
  const { end } = player.data('lastEnd');
  if (!end) return false;
  if (isSamePage(player, end) || end.isUnheard || isSilent(player, end)) return true;
  return (end.isOfRound && mayRevive(player)) || player.server.clock.now() < end.at + PATIENCE;
}

export function tellMissedEnd(player: Player): void {
  const { end } = player.data('lastEnd');
  if (!end || !hasMissedEnd(player)) return;
  const number = isSamePage(player, end) ? end.number : newNumber(player);
  player.numberFrom(number, () => {
    for (const message of end.entry) player.send(read(message));
    tellResult(player, end.result);
  });
  // The result counts them, and a card may save the streak.
  tellProps(player, undefined);
  // The seat shows what it had then, and the result the title of a season that may have ended since.
  tellMoney(player, 'beans');
  player.server.tellGreetings(player, ['common S2C_DEFER_INFO']);
  note(player, { ...end, number });
}

export function forgetEnd(player: Player): void {
  player.data('lastEnd').end = null;
}

export const missed: Module = (server) => server.keep('lastEnd', () => ({ end: null }));
