import type { HandState, Seat } from './hand.ts';

export const NOBODY = -1;
/** The place of a seat that gave up without money. */
export const BROKE = 4;

/** The seat's current multiple. The landlord's is the sum of the peasants' multiples. */
export function multipleOf(state: HandState, seat: Seat): number {
  const { open, bid, bottom, bomb, spring } = state.factors;
  const common = state.baseMultiple * open * bid * bottom * bomb * spring;
  const top = state.house?.topMultiple || Infinity;
  const doubled = (one: Seat): number => 2 ** Math.max(0, state.doubling[one]!);
  if (state.stage === 'deal' || state.stage === 'bid') return Math.min(top, common);
  if (state.landlord === NOBODY) return Math.min(top, common * doubled(seat));
  const peasants = state.hands.map((_, one) => one).filter((one) => one !== state.landlord);
  const shares = peasants.map((peasant) => common * doubled(state.landlord) * doubled(peasant));
  const all = shares.reduce((sum, share) => sum + share, 0);
  // The peasants share the limit for the landlord.
  const capped = shares.map((share) => (all > top ? Math.round((share * top) / all) : share));
  return capped[peasants.indexOf(seat)] ?? capped.reduce((sum, share) => sum + share, 0);
}
