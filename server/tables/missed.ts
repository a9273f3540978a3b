// The end of a hand, for a player whose line was gone or whose page begins anew: he hears it when he comes back, until he
// goes on. A page that has heard it drops it.

import { PUSH_GROUP } from '../../client/protocol/numbers.ts';
import type { Outgoing } from '../messages.ts';
import type { Player } from '../player.ts';
import { tellMoney } from '../purse.ts';
import { mayRevive } from './challenge.ts';
import { tellProps } from './tableProps.ts';

interface End {
  messages: readonly Outgoing[];
  /** When the player was told last, in milliseconds since 1970. */
  at: number;
  /** Of the page that was told. */
  session: string;
  offered: string;
}

/** A client that has heard the end says something within this time. A line may be dead long before the server knows. */
const SIGN_OF_LIFE = 5_000;

/** A result that was read waits so long for a page that begins anew. */
const PATIENCE = 5 * 60_000;

/** From here on the messages of an end are numbered. */
export const newNumber = ({ server }: Player): number => -server.clock.now() * PUSH_GROUP;

const ends = new WeakMap<Player, End>();

/** What the result still offers, but for the prizes of a title, which come by a message of their own. */
function offeredTo(player: Player): string {
  const { reward, streak, grade, title, draw } = player.data('offer');
  return [reward, streak, Boolean(grade), Boolean(title), draw, mayRevive(player)].join();
}

export function noteEnd(player: Player, messages: readonly Outgoing[]): void {
  const { key: session } = player.data('session');
  const end = { messages, at: player.server.clock.now(), session, offered: offeredTo(player) };
  player.server.whenKept(() => ends.set(player, end));
}

export function hasMissedEnd(player: Player): boolean {
  const end = ends.get(player);
  // Who has taken what the result offered has seen it. Shown anew, it would offer that again.
  if (!end || end.offered !== offeredTo(player)) return false;
  const isSamePage = end.session === player.data('session').key;
  if (isSamePage || player.heardAt < end.at + SIGN_OF_LIFE) return true;
  return player.server.clock.now() < end.at + PATIENCE;
}

export function tellMissedEnd(player: Player): void {
  if (!hasMissedEnd(player)) return;
  const { messages } = ends.get(player)!;
  const isPrizeTaken = player.data('offer').prize === 0;
  for (const message of messages) {
    if (!isPrizeTaken || message.name !== 'common S2C_TITLE_REWARD') player.send(message);
  }
  // The result counts them, and a card may save the streak.
  tellProps(player, undefined);
  // The seat shows what it had then.
  tellMoney(player, 'beans');
  noteEnd(player, messages);
}

export const forgetEnd = (player: Player): void => void ends.delete(player);
