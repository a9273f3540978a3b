import type { CardCode } from '../../client/protocol/cards.ts';
import type { Rules } from '../../client/room/util/rules.ts';
import { NOBODY, type Hand, type Play, type Seat, type Stage } from './hand.ts';

/** All that a player at this seat can see or remember. Computer players decide on this alone. */
export interface SeatView {
  seat: Seat;
  pattern: number;
  stage: Stage;
  /** High cards first. */
  cards: CardCode[];
  /** How many cards each seat holds. */
  counts: number[];
  landlord: Seat;
  wild: readonly number[];
  toBeat: Play | null;
  bids: readonly number[];
  /** Cards that are in other hands, whoever has them, in any order. */
  unseen: CardCode[];
  rules: Rules;
}

export function viewOf({ state, rules }: Hand, seat: Seat): SeatView {
  const others = state.hands.flatMap((hand, other) => (other === seat ? [] : hand));
  const hidden = state.landlord === NOBODY || state.stage === 'bid' ? state.bottom : [];
  return {
    seat,
    pattern: state.pattern,
    stage: state.stage,
    cards: [...state.hands[seat]!].sort((a, b) => b - a),
    counts: state.hands.map((hand) => hand.length),
    landlord: state.stage === 'bid' ? NOBODY : state.landlord,
    wild: state.wild,
    toBeat: state.toBeat,
    bids: state.bids,
    unseen: hidden.length > 0 ? [...others, ...hidden] : others,
    rules,
  };
}
