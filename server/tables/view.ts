import type { CardCode } from '../../client/protocol/cards.ts';
import type { Rules } from '../../client/room/util/rules.ts';
import { figureOf } from './figures.ts';
import type { Hand, Play, Seat, Stage } from './hand.ts';
import { NOBODY } from './multiple.ts';

/** All that a player at this seat can see or remember. Computer players decide on this alone. */
export interface SeatView {
  seat: Seat;
  pattern: number;
  stage: Stage;
  /** High cards first. */
  cards: CardCode[];
  /** How many cards each seat holds. */
  counts: number[];
  /** How often each seat has played cards. */
  played: readonly number[];
  landlord: Seat;
  wild: readonly number[];
  toBeat: Play | null;
  bids: readonly number[];
  /** The highest figure that somebody else still has; 0 none. */
  highest: number;
  /** The figures of all cards that the others hold, but for these of the landlord, which lay open on the table. */
  unseen: readonly number[];
  bottom: readonly number[];
  rules: Rules;
}

export function viewOf({ state, rules }: Hand, seat: Seat): SeatView {
  const isBidding = state.stage === 'bid';
  const landlord = isBidding ? NOBODY : state.landlord;
  const unseen: number[] = [];
  const bottom: number[] = [];
  state.hands.forEach((hand, other) => {
    if (other === seat) return;
    for (const card of hand) (other === landlord && state.bottom.includes(card) ? bottom : unseen).push(figureOf(card));
  });
  return {
    seat,
    pattern: state.pattern,
    stage: state.stage,
    cards: [...state.hands[seat]!].sort((a, b) => b - a),
    counts: state.hands.map((hand) => hand.length),
    played: state.played,
    landlord,
    wild: state.wild,
    toBeat: state.toBeat,
    bids: state.bids,
    highest: Math.max(0, ...unseen, ...bottom),
    unseen: unseen.sort((a, b) => a - b),
    bottom,
    rules,
  };
}
