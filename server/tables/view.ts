import type { Rules } from '#client/forServer/cards.ts';
import type { CardCode } from '#protocol/cards.ts';
import { figureOf } from './figures.ts';
import type { Hand, Play, Seat, Stage } from './hand.ts';
import { noteRefusal, type Refusals } from './judge.ts';
import { BROKE, NOBODY } from './multiple.ts';

/** Everything that a player in this seat can see or remember. Bots decide on this alone, so they can't cheat. */
export interface SeatView {
  seat: Seat;
  pattern: number;
  stage: Stage;
  /** Highest card first. */
  cards: CardCode[];
  /** Number of cards by seat; 0 for a seat that has given up. */
  counts: number[];
  /** Number of plays by seat. */
  played: readonly number[];
  landlord: Seat;
  wild: readonly number[];
  toBeat: Play | null;
  bids: readonly number[];
  /** The highest figure in the other players' hands; 0 for none. */
  highest: number;
  /**
   * The figures of the other players' cards. `bottom`: those that the landlord took from the table, which everybody has
   * seen.
   */
  unseen: readonly number[];
  bottom: readonly number[];
  /** The plays that each seat has passed on. */
  refused: readonly Refusals[];
  rules: Rules;
}

function refusalsIn({ moves, state: { hands, landlord } }: Hand): Refusals[] {
  const refused = hands.map((): Refusals => [0, 0]);
  let last = { seat: NOBODY, size: 0, figure: 0 };
  for (const { seat, act } of moves) {
    if (act.kind !== 'play') continue;
    const [card] = act.cards;
    if (card) last = { seat, size: act.cards.length, figure: figureOf(card) };
    else if ((seat === landlord) !== (last.seat === landlord)) noteRefusal(refused[seat]!, last);
  }
  return refused;
}

export function viewOf(hand: Hand, seat: Seat): SeatView {
  const { state, rules } = hand;
  const isBidding = state.stage === 'bid';
  const landlord = isBidding ? NOBODY : state.landlord;
  const unseen: number[] = [];
  const bottom: number[] = [];
  state.hands.forEach((cards, other) => {
    if (other === seat) return;
    for (const card of cards)
      (other === landlord && state.bottom.includes(card) ? bottom : unseen).push(figureOf(card));
  });
  return {
    seat,
    pattern: state.pattern,
    stage: state.stage,
    cards: [...state.hands[seat]!].sort((a, b) => b - a),
    counts: state.hands.map((cards, other) => (state.places[other] === BROKE ? 0 : cards.length)),
    played: state.played,
    landlord,
    wild: state.wild,
    toBeat: state.toBeat,
    bids: state.bids,
    highest: Math.max(0, ...unseen, ...bottom),
    unseen: unseen.sort((a, b) => a - b),
    bottom,
    refused: refusalsIn(hand),
    rules,
  };
}
