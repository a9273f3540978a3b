// A hand as its seed and its moves. Replaying them gives the same hand.

import type { MessageFields } from '#protocol/messages.ts';
import { ReplayMove } from '#protocol/numbers.ts';
import { Hand, type Happening, type HandOptions, type Move, type Seat } from './hand.ts';
import { multipleOf } from './multiple.ts';

/**
 * Moves are not just bids and plays: the end of the deal and changes of a purse are moves too, and
 * a replay needs them in their order.
 */
export interface HandRecord {
  options: HandOptions;
  moves: Move[];
}

/**
 * The deep copy detaches the record from a hand that may still be running, so later moves don't
 * reach it.
 */
export const recordOf = ({ options, moves }: Hand): HandRecord => structuredClone({ options, moves });

/** Replays a recorded hand. Throws if a move is against the rules. */
export function replay({ options, moves }: HandRecord, onMove?: (hand: Hand, happenings: Happening[]) => void): Hand {
  const hand = new Hand(options);
  for (const move of moves) {
    const happenings = hand.apply(move);
    // Skipping a refused move would replay all later ones on a different state.
    if (!happenings) throw new Error(`a recorded move is against the rules: ${JSON.stringify(move)}`);
    onMove?.(hand, happenings);
  }
  return hand;
}

type Playback = MessageFields<'common', 'S2C_PLAYBACK_INFO'>;
type Step = NonNullable<Playback['outInfo']>[number];

/** `grows`: the factor of the whole move. */
function stepOf(happening: Happening, grows: number): Step | null {
  switch (happening.what) {
    case 'open':
      return { state: ReplayMove.Open, openDeal: 1 };
    case 'bid':
      return { state: ReplayMove.Bid, act: happening.bid };
    case 'double':
      // Level 1 gives 2 and level 2 gives 4, while level 0 stays 0 instead of becoming 2 ** 0 = 1.
      return { state: ReplayMove.Double, changeCoef: happening.level && 2 ** happening.level };
    case 'play':
      return { state: ReplayMove.Play, tzz: happening.play.tzz, cards: happening.play.cards, changeCoef: grows };
    default:
      return null;
  }
}

/** The hand in the form of the client's replay, from the last deal on. `uids`: the players by seat. */
export function playback(record: HandRecord, uids: readonly number[], own: Seat): Playback {
  let steps: Step[] = [];
  let plays = 0;
  // Copied, so that cards leaving the hands during the replay can't change the deal shown in
  // `seatsInfo`.
  let dealt = new Hand(record.options).state.hands.map((cards) => [...cards]);
  // This runs after the whole move is applied, so multiples and hand cards in its steps are those
  // after the move.
  const hand = replay(record, ({ state }, happenings) => {
    const multiples = state.hands.map((_, seat) => multipleOf(state, seat));
    // Rotated to begin with the own seat: with `own` = 1, [a, b, c] becomes [b, c, a].
    const ownFirst = [...multiples.slice(own), ...multiples.slice(0, own)];
    // Several factors in one move multiply: 2 and 3 for the own seat give 6. Without a factor it
    // is 1.
    const grows = happenings.reduce((all, one) => (one.what === 'factor' ? all * one.changes[own]! : all), 1);
    for (const happening of happenings) {
      if (happening.what === 'dealt') {
        // Steps before a new deal belong to cards that are gone, so the list and its index start
        // again.
        steps = [];
        dealt = state.hands.map((cards) => [...cards]);
      }
      const step = stepOf(happening, grows);
      if (!step) continue;
      // The cast relies on `stepOf`: happenings without a step were skipped above. A new kind of
      // step needs a `seat` too.
      const seat = happening.what === 'play' ? happening.play.seat : (happening as { seat: Seat }).seat;
      steps.push({
        ...step,
        index: steps.length + 1,
        outIndex: happening.what === 'play' ? ++plays : 0,
        uid: uids[seat],
        sid: seat + 1,
        handCards: [...state.hands[seat]!],
        coef: multiples[own],
        szCoef: ownFirst,
      });
    }
  });
  const { bet, baseMultiple, bottom, wild, landlord, open } = hand.state;
  return {
    baseScore: bet,
    baseMultiple,
    totalIndex: plays,
    pubCards: bottom,
    laizi: wild[0],
    dLaizi: wild[1],
    seatsInfo: dealt.map((cards, seat) => ({
      uid: uids[seat],
      sid: seat + 1,
      preCoin: record.options.purses[seat],
      isDZ: seat === landlord ? 1 : 0,
      openDeal: open[seat] ? 1 : 0,
      cards,
    })),
    outInfo: steps,
  };
}
