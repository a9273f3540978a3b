// The end of a hand, for a player whose line was gone: he hears it when he comes back.

import type { Outgoing } from '../messages.ts';
import type { Player } from '../player.ts';
import { tellProps } from './tableProps.ts';

interface End {
  messages: readonly Outgoing[];
  /** Milliseconds since 1970. */
  at: number;
}

/** A client that has heard the end says something within this time. A line may be dead long before the server knows. */
const SIGN_OF_LIFE = 5_000;

const ends = new WeakMap<Player, End>();

export function noteEnd(player: Player, messages: readonly Outgoing[]): void {
  const at = player.server.clock.now();
  player.server.whenKept(() => ends.set(player, { messages, at }));
}

export const hasMissedEnd = (player: Player): boolean =>
  player.heardAt < (ends.get(player)?.at ?? Number.NEGATIVE_INFINITY) + SIGN_OF_LIFE;

export function tellMissedEnd(player: Player): void {
  if (hasMissedEnd(player)) {
    for (const message of ends.get(player)!.messages) player.send(message);
    // The result counts them, and a card may save the streak.
    tellProps(player, undefined);
  }
  forgetEnd(player);
}

export const forgetEnd = (player: Player): void => void ends.delete(player);
