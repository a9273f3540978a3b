import { expect, test } from 'vitest';
import { GamePattern } from '#protocol/cards.ts';
import { countsOf } from './figures.ts';
import { opinionsOf } from './opinions.ts';
import { playsOf } from './plays.ts';
import { simulate } from './simulate.ts';
import { viewOf } from './view.ts';

test('the judges rate every kind of play that the hints offer', () => {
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

test('chooses the most expendable wings: no joker while pairs are left', () => {
  const hand = countsOf([170, 160, 133, 132, 131, 124, 123, 122, 93, 92, 72]);
  const [airplane] = playsOf(hand, { size: 3, length: 2, figure: 5, wing: 1 });
  expect(airplane).toMatchObject({ figure: 12, wings: [7, 9] });
});
