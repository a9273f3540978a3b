import { expect, test } from 'vitest';
import { GamePattern } from '../../client/protocol/cards.ts';
import { seatsOf } from './deal.ts';
import { Hand, type Seat } from './hand.ts';
import * as mind from './mind.ts';
import { NOBODY } from './multiple.ts';

const DEALS = 40;
const HABIT: mind.Temper = { ...mind.CALM, insight: 0 };

/** True when the landlord wins. */
function play(pattern: number, seed: string, temperOf: (isLandlord: boolean) => mind.Temper): boolean {
  const purses = Array.from({ length: seatsOf(pattern) }, () => 1_000_000);
  const hand = new Hand({ pattern, seed, bet: 1, baseMultiple: 1, fee: 0, cap: 0, purses });
  const { state } = hand;
  while (state.stage !== 'over') {
    const seat: Seat = hand.acting[0] ?? NOBODY;
    const temper = state.stage === 'play' ? temperOf(seat === state.landlord) : HABIT;
    hand.apply({ seat, act: seat === NOBODY ? { kind: 'dealt' } : mind.decide(hand, seat, temper) });
  }
  return state.hands[state.landlord]!.length === 0;
}

test.each([
  ['classic', GamePattern.classic],
  ['four players', GamePattern.fourPlayers],
  ['continuous bombs', GamePattern.continuousBomb],
])('%s: who thinks ahead wins more with the same cards, alone and with a partner', (_, pattern) => {
  const wins = (thinks: 'landlord' | 'farmers'): number =>
    Array.from({ length: DEALS }, (__, seed) =>
      play(pattern, `deal ${seed}`, (isLandlord) => (isLandlord === (thinks === 'landlord') ? mind.CALM : HABIT)),
    ).filter(Boolean).length;
  expect(wins('landlord') - wins('farmers')).toBeGreaterThan(DEALS / 10);
});
