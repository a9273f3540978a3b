// The final ranking of a series in a friend room. The server computes it after the last hand, the client after a vote.

import type { Message } from './messages.ts';
import { FIRST_BOT } from './numbers.ts';

/** One player's result of a hand. */
interface Share {
  readonly uid?: number | null;
  readonly name?: string | null;
  readonly head?: string | null;
  readonly changeScore?: number | null;
  readonly isWin?: number | null;
}

type Total = Message<'roomCard', 'S2C_ROOM_ENDGAMEM'>['endSeats'][number];

/** A player's total so far. Friends who join during a series begin at 0. */
export const scoreOf = (uid: number, hands: readonly (readonly Share[])[]): number =>
  hands.flat().reduce((sum, share) => sum + (share.uid === uid ? (share.changeScore ?? 0) : 0), 0);

/**
 * The players of the last hand, and friends who left earlier. With equal points, players who have won more hands come first.
 */
export function totalsOf(hands: readonly (readonly Share[])[]): Total[] {
  const last = hands.at(-1) ?? [];
  const gone = hands.flat().filter(({ uid }) => (uid ?? 0) < FIRST_BOT && !last.some((share) => share.uid === uid));
  const players = new Map([...gone, ...last].map((share) => [share.uid ?? 0, share]));
  const totals = [...players].map(([uid, { name, head }]) => ({
    name: name ?? '',
    head: head ?? '',
    score: scoreOf(uid, hands),
    winCount: hands.flat().filter((share) => share.uid === uid && share.isWin).length,
  }));
  return totals.sort((one, other) => other.winCount - one.winCount);
}
