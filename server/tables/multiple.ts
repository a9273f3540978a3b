import type { HandState, Seat } from './hand.ts';

export const NOBODY = -1;
/** The place of a seat that went out without money. */
export const BROKE = 4;

/** What the seat's stake is multiplied by now: for the landlord the sum over the farmers, as soon as there is one. */
export function multipleOf(state: HandState, seat: Seat): number {
  const { open, bid, bottom, bomb, spring } = state.factors;
  const common = state.baseMultiple * open * bid * bottom * bomb * spring;
  const doubled = (one: Seat): number => 2 ** Math.max(0, state.doubling[one]!);
  if (state.stage === 'deal' || state.stage === 'bid') return common;
  if (state.landlord === NOBODY) return common * doubled(seat);
  const farmers = state.hands.map((_, one) => one).filter((one) => one !== state.landlord);
  const own = seat === state.landlord ? farmers.reduce((sum, one) => sum + doubled(one), 0) : doubled(seat);
  return common * doubled(state.landlord) * own;
}
