// The settlement: who pays whom. Nobody can lose more than they have or win more than they brought; money received during
// the hand is not at stake.

import { GamePattern } from '#protocol/cards.ts';
import type { HandState, Play, Seat } from './hand.ts';
import { multipleOf } from './multiple.ts';
import { Kind, bombFactor, isBomb, kindOf } from './worth.ts';

export interface Settlement {
  /** Money won or lost in the whole hand, without the fee. */
  changes: number[];
  fees: number[];
  /** What each winner would have got in addition if the others could pay. */
  missing: number[];
  /** Each seat's money after the settlement. */
  purses: number[];
  multiples: number[];
  /** Seats whose result was cut by their own money, and by the room's limit. */
  ownLimit: boolean[];
  roomLimit: boolean[];
  /** In the blood game everybody who gained money wins, whatever the place. */
  wins: boolean[];
}

export function settle(state: HandState): Settlement {
  const { purses, brought, fee, bet, cap } = state;
  const fees = purses.map((purse) => Math.min(fee, purse));
  const rest = purses.map((purse, seat) => purse - fees[seat]!);
  const isBlood = state.pattern === GamePattern.BLOOD;
  const winning = isBlood ? [] : winners(state);
  const multiples = purses.map((_, seat) => multipleOf(state, seat));
  const stakes = isBlood ? purses.map(() => 0) : multiples.map((multiple) => bet * multiple);
  const own = rest.map((money, seat) => Math.min(money, Math.max(0, brought[seat]! - fees[seat]!)));
  const limits = own.map((money) => (cap > 0 ? Math.min(cap, money) : money));
  const moved = isBlood ? payPlaces(state, rest) : payLandlord(state, stakes, limits, winning);
  const solvent = limits.map((money, seat) => (winning[seat] ? money : cap || Infinity));
  const full = isBlood ? moved : payLandlord(state, stakes, solvent, winning);
  const changes = moved.map((change, seat) => change + state.changes[seat]!);
  return {
    changes,
    missing: full.map((money, seat) => (winning[seat] ? Math.max(0, money - moved[seat]!) : 0)),
    fees,
    purses: rest.map((money, seat) => money + moved[seat]!),
    multiples,
    ownLimit: stakes.map((stake, seat) => stake > own[seat]! && limits[seat] === own[seat]),
    roomLimit: stakes.map((stake) => cap > 0 && stake > cap),
    wins: isBlood ? changes.map((change) => change > 0) : winning,
  };
}

function winners({ hands, landlord }: HandState): boolean[] {
  const landlordWins = hands[landlord]!.length === 0;
  return hands.map((_, seat) => (seat === landlord) === landlordWins);
}

/**
 * Splits `money` of one seat among the others according to what is due. Seats that can only take or pay a part come first,
 * so that the others get the rest.
 */
function shared(due: readonly number[], money: number, most = due): number[] {
  const shares = due.map(() => 0);
  const order = [...due.keys()].sort((a, b) => most[a]! * due[b]! - most[b]! * due[a]!);
  let open = due.reduce((sum, one) => sum + one, 0);
  let left = money;
  for (const seat of order) {
    const share = left >= open ? due[seat]! : Math.floor((due[seat]! / open) * left);
    shares[seat] = Math.min(most[seat]!, share);
    left -= shares[seat]!;
    open -= due[seat]!;
  }
  return shares;
}

/** Each peasant settles with the landlord. If the landlord can't pay or win that much, it is shared proportionally. */
function payLandlord({ landlord }: HandState, stakes: number[], limits: number[], wins: boolean[]): number[] {
  const due = stakes.map((stake, seat) => (seat === landlord ? 0 : stake));
  const most = due.map((stake, seat) => Math.min(stake, limits[seat]!));
  const moved = shared(due, limits[landlord]!, most);
  const sign = wins[landlord] ? -1 : 1;
  const changes = moved.map((money) => money * sign || 0);
  changes[landlord] = -changes.reduce((sum, money) => sum + money, 0) || 0;
  return changes;
}

/** Blood game: what the last player pays to the others, in base scores by their place. Players who gave up get nothing. */
const PLACES = [0, 4, 2];

function payPlaces({ bet, places, baseMultiple }: HandState, money: number[]): number[] {
  const last = places.indexOf(0);
  if (last < 0) return money.map(() => 0);
  const due = places.map((place) => bet * baseMultiple * (PLACES[place] ?? 0));
  const changes = shared(due, money[last]!);
  changes[last] = -changes.reduce((sum, paid) => sum + paid, 0) || 0;
  return changes;
}

/** Blood game: the price of a beaten play in base scores. */
function priceOf({ tzz }: Play): number {
  if (isBomb(tzz)) return 2 * bombFactor(tzz);
  return kindOf(tzz) >= Kind.straight ? 2 : 1;
}

/** Pays for a beaten play at once. */
export function payBeaten(state: HandState, play: Play, from: Seat): { money: number; isBroke: boolean } {
  const points = priceOf(play);
  const doubled = 2 ** (state.doubling[from]! + state.doubling[play.seat]!);
  const due = state.bet * state.baseMultiple * points * doubled;
  const money = Math.min(due, state.purses[from]!);
  state.purses[from]! -= money;
  state.purses[play.seat]! += money;
  state.changes[from]! -= money;
  state.changes[play.seat]! += money;
  state.pressure[play.seat]! += points;
  return { money, isBroke: money < due || state.purses[from] === 0 };
}
