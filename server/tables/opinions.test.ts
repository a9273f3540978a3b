import { expect, test } from 'vitest';
import { GamePattern } from '../../client/protocol/cards.ts';
import { opinionsOf } from './opinions.ts';
import { simulate } from './simulate.ts';
import { viewOf } from './view.ts';

test('the judges weigh every kind of play that the player would be offered', () => {
  const missed: string[] = [];
  for (let seed = 0; seed < 100; seed++) {
    simulate(GamePattern.CLASSIC, `opinions ${seed}`, (hand) => {
      if (hand.state.stage !== 'play') return;
      const view = viewOf(hand, hand.state.turn);
      const { toBeat, rules, cards } = view;
      const weighed = opinionsOf(view).map(({ play }) => play?.[1]);
      for (const [offered, tzz] of rules.getAllHintCards(cards, toBeat?.tzz ?? 0, !toBeat)) {
        if (!weighed.includes(tzz)) missed.push(`${cards.join()}: ${offered.join()}`);
      }
    });
  }
  expect(missed).toEqual([]);
});
