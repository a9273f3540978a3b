import { expect, test } from 'vitest';
import { TestTable } from './testing.ts';

test('a classic hand from the match to its result, over the link', () => {
  const table = new TestTable({ gameType: 10 });
  const end = table.playOut();
  const names = [...new Set(table.heard.map(({ name }) => name.split(' ')[1]))];
  const order = ['S2C_ENTER_MATCH', 'S2C_START_GAME', 'S2C_WHO_FIRST', 'S2C_JDZ', 'S2C_OVER_JDZ', 'S2C_FIRST_OUTCARDS'];
  expect(names.filter((name) => order.includes(name!))).toEqual(order);
  const { seats } = end.data as { seats: { changeCoin: number; cards: number[]; isWin: number }[] };
  expect(seats.reduce((sum, { changeCoin }) => sum + changeCoin, 0)).toBe(0);
  expect(seats.filter(({ cards }) => cards.length === 0)).toHaveLength(1);
});
