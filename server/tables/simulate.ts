// Hands that bots play among themselves, for tests and long simulations.

import { deckOf } from '#client/forServer/cards.ts';
import { GamePattern, type CardCode } from '#protocol/cards.ts';
import { LOBBY_GAMES } from '#protocol/games.ts';
import { chances, seatsOf } from './deal.ts';
import { Hand, type Happening, type HandOptions, type Move, type Seat } from './hand.ts';
import * as mind from './mind.ts';
import { NOBODY } from './multiple.ts';
import { viewOf } from './view.ts';
import { isBomb } from './worth.ts';

export const PATTERNS = [GamePattern.RANK, ...LOBBY_GAMES];

/** From nothing to very much, so that every limit is reached at times. */
const PURSES = [0, 40, 900, 6_000, 50_000, 3_000_000];
/**
 * Turns a hand that never ends into an error instead of an endless loop.
 */
const MOST_MOVES = 600;

function nextMove(hand: Hand, tempers: mind.Temper[], chance: (below: number) => number): Move {
  const { stage, broke } = hand.state;
  if (stage === 'deal') return { seat: NOBODY, act: { kind: 'dealt' } };
  // If several seats may act, the first one moves and the others follow in later calls.
  const [seat] = hand.acting as [Seat];
  // Half of the broke seats' turns buy money, the rest go on without. The act carries the new
  // total, not an addition.
  if (broke === seat && chance(2)) return { seat, act: { kind: 'purse', money: 1_000 } };
  return { seat, act: mind.decide(hand, seat, tempers[seat]!) };
}

/** Plays the hand of this seed and calls `onMove` after each move. Throws if the hand does not end. */
export function simulate(
  pattern: number,
  seed: string,
  onMove?: (hand: Hand, happenings: readonly Happening[]) => void,
): Hand {
  // All choices here come from this one generator, so the same pattern and seed repeat the same
  // hand. An extra draw anywhere shifts all later ones.
  const chance = chances(`simulate ${pattern} ${seed}`);
  const each = <T>(make: () => T): T[] => Array.from({ length: seatsOf(pattern) }, make);
  // The cap is 0 or 20,000, and the settlement treats 0 as no limit.
  const options: HandOptions = {
    pattern,
    seed,
    bet: 60,
    baseMultiple: 3,
    fee: 30,
    cap: chance(2) * 20_000,
    purses: each(() => PURSES[chance(PURSES.length)]!),
  };
  // Daring runs from -1 to 1 and thrift from 0 to 1, both in steps of 0.01: a draw of 150 gives a
  // daring of 0.5.
  const tempers = each(() => ({
    daring: chance(201) / 100 - 1,
    thrift: chance(101) / 100,
    pace: 1,
    insight: [0, 1, mind.LEARNED][chance(3)]!,
  }));
  const hand = new Hand(options);
  while (hand.state.stage !== 'over') {
    const move = nextMove(hand, tempers, chance);
    const happenings = hand.apply(move);
    if (!happenings) throw new Error(`refused: ${JSON.stringify(move)}`);
    if (hand.moves.length > MOST_MOVES) throw new Error('the hand does not end');
    onMove?.(hand, happenings);
  }
  return hand;
}

const sum = (amounts: readonly number[]): number => amounts.reduce((all, amount) => all + amount, 0);
const sorted = (cards: readonly CardCode[]): CardCode[] => [...cards].sort((a, b) => a - b);

/** Finds mistakes that no peasant should make: a bomb against the partner, or a spring that one card would prevent. */
export function findFolly(hand: Hand, happenings: readonly Happening[]): string | null {
  // The state is already the one after the move, so the hand of the seat that played lacks the
  // cards of `play`.
  const { landlord, hands, played, lastPlay, wild } = hand.state;
  const move = happenings.find((happening) => happening.what === 'play');
  if (!move || landlord === NOBODY || move.play.seat === landlord) return null;
  const { beaten, play } = move;
  const { cards: rest, rules } = viewOf(hand, play.seat);
  if (play.tzz === 0) {
    // Once any peasant has played, a spring is no longer possible and passing is harmless.
    if (played.some((times, seat) => seat !== landlord && times > 0)) return null;
    const plays = rules.getAllHintCards(rest, lastPlay!.tzz, false, wild);
    // Holding back a bomb is accepted. Only a pass despite a play that spends none counts as
    // folly.
    const couldPlay = plays.some((one) => !mind.spendsBomb(rest, wild, one));
    return couldPlay ? 'a peasant risks a spring' : null;
  }
  if (!beaten || beaten.seat === landlord || !isBomb(play.tzz)) return null;
  const isNext = (play.seat + 1) % hands.length === landlord;
  // The landlord, next in turn, could go out on a play of this size: if the partner played one
  // card and the landlord has one left, the bomb is justified.
  const stopsLandlord = isNext && hands[landlord]!.length === beaten.cards.length;
  const isWon = rest.length === 0 || rules.getFeature([...rest]) > 0;
  return stopsLandlord || isWon ? null : 'a peasant bombs the partner';
}

/** What is wrong with the hand of this seed, or null. */
export function findFault(pattern: number, seed: string): string | null {
  const played: CardCode[] = [];
  const deck = sorted(deckOf(pattern).cards).join();
  let fault: string | null = null;
  let bought = 0;
  try {
    const hand = simulate(pattern, seed, (present, happenings) => {
      const { state, moves } = present;
      const { seat, act } = moves.at(-1)!;
      // `??=` keeps the first fault, as later ones may only follow from it.
      fault ??= findFolly(present, happenings);
      if (act.kind === 'play') played.push(...act.cards);
      // Adding the total is right because a broke purse is at 0 when it is filled, so 1,000 is
      // also the amount that came in.
      if (act.kind === 'purse') bought += act.money;
      const isPlaying = state.stage === 'play';
      // Until the landlord takes the bottom cards they are in no hand, so they must be added to
      // complete the deck.
      const undealt = state.landlord === NOBODY || state.stage === 'bid' ? state.bottom : [];
      // The cards are compared before play and once the hand is over, not after each play.
      const cards = isPlaying ? [] : [...state.hands.flat(), ...played, ...undealt];
      if (!isPlaying && sorted(cards).join() !== deck) fault ??= `wrong cards after ${seat}`;
      if (state.purses.some((purse) => purse < 0)) fault ??= 'a purse below 0 during the hand';
    });
    const { purses, fees, changes } = hand.state.settlement!;
    if (purses.some((purse) => purse < 0 || !Number.isSafeInteger(purse))) fault ??= `purses ${purses.join()}`;
    // The fee is not part of `changes`, so what some win must equal what others lose.
    if (sum(changes) !== 0) fault ??= `changes ${changes.join()}`;
    // With three purses of 900 and nothing bought, fees of 90 must leave 2,610 in all.
    if (sum(purses) + sum(fees) !== sum(hand.options.purses) + bought) fault ??= 'money came or went';
  } catch (error) {
    // An exception replaces a fault found earlier, as it is what stopped the hand.
    fault = String(error);
  }
  // Pattern and seed are enough to run the same hand again.
  return fault && `pattern ${pattern}, seed ${seed}: ${fault}`;
}
