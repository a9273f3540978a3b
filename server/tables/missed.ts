// The end of a hand, for a player whose line was gone or whose page begins anew: he hears it when he comes back, until he
// goes on or closes the result. A page that has heard it drops it; a new one hears it as it stands now, with the offers that
// are left.

import { PUSH_GROUP } from '../../client/protocol/numbers.ts';
import { answering, type Outgoing } from '../messages.ts';
import type { Player } from '../player.ts';
import { tellMoney } from '../purse.ts';
import { mayRevive } from './challenge.ts';
import { tellProps } from './tableProps.ts';

interface End {
  /** How the player came to the table: whoever missed the end may have missed that. */
  entry: readonly Outgoing[];
  tell: () => void;
  /** Of a round of the challenge: it waits as long as the last heart may come back. */
  isOfRound: boolean;
  /** What the last page was told. */
  messages: readonly Outgoing[];
  /** When that was, in milliseconds since 1970. */
  at: number;
  /** Of that page. */
  session: string;
}

/** A client that has heard the end says something within this time. A line may be dead long before the server knows. */
const SIGN_OF_LIFE = 5_000;

/** A result that was read waits so long for a page that begins anew. */
const PATIENCE = 5 * 60_000;

const ends = new WeakMap<Player, End>();

function note(player: Player, end: Omit<End, 'at' | 'session'>): void {
  const { key: session } = player.data('session');
  const noted = { ...end, at: player.server.clock.now(), session };
  player.server.whenKept(() => ends.set(player, noted));
}

/** The messages are numbered from here on. */
const newNumber = ({ server }: Player): number => -server.clock.now() * PUSH_GROUP;

/** Tells it, and keeps it. `tell` goes by what the player has taken since, and changes nothing. */
export function tellAndKeep(player: Player, end: Pick<End, 'entry' | 'tell' | 'isOfRound'>): void {
  const { entry, tell } = end;
  const first = newNumber(player);
  const unsaid = entry.map((message, i) => answering(first - i, message));
  const messages = [...unsaid, ...player.noteDown(first - entry.length, tell)];
  note(player, { ...end, messages });
}

const isSamePage = (player: Player, { session }: End): boolean => session === player.data('session').key;

export function hasMissedEnd(player: Player): boolean {
  const end = ends.get(player);
  if (!end) return false;
  if (isSamePage(player, end) || player.heardAt < end.at + SIGN_OF_LIFE) return true;
  return (end.isOfRound && mayRevive(player)) || player.server.clock.now() < end.at + PATIENCE;
}

function tellNewPage(player: Player, { entry, tell }: End): Outgoing[] {
  return player.noteDown(newNumber(player), () => {
    for (const message of entry) player.send(message);
    tell();
  });
}

export function tellMissedEnd(player: Player): void {
  if (!hasMissedEnd(player)) return;
  const end = ends.get(player)!;
  const isNew = !isSamePage(player, end);
  const messages = isNew ? tellNewPage(player, end) : end.messages;
  if (!isNew) for (const message of messages) player.send(message);
  // The result counts them, and a card may save the streak.
  tellProps(player, undefined);
  // The seat shows what it had then, and the result the title of a season that may have ended since.
  tellMoney(player, 'beans');
  player.server.tellGreetings(player, ['common S2C_DEFER_INFO']);
  note(player, { ...end, messages });
}

export const forgetEnd = (player: Player): void => void ends.delete(player);
