import { expect, test } from 'vitest';
import { BookPlan } from './BookPlan.ts';

const ENDS = [1000, 5000, 10_000, 100_000, 100_000];
const levelDatas = new Map(ENDS.map((needExp, i) => [i + 1, { needExp }]));
const plan = (lv: number, exp: number, owned: number): BookPlan => new BookPlan({ lv, exp, levelDatas }, owned, 50);

test('thirty books raise a beginner by one level', () => {
  const books = plan(1, 0, 30);
  for (let i = 0; i < 19; i++) books.add();
  expect([books.count, books.gain, books.need]).toEqual([19, 0, 1000]);
  expect(books.addAll()).toBe('道具数量不足');
  expect([books.count, books.left, books.gain, books.experience, books.need]).toEqual([30, 0, 1, 1500, 5000]);
  for (let i = 0; i < 11; i++) books.remove();
  expect([books.count, books.gain]).toEqual([19, 0]);
});

test('books cannot go beyond the highest level', () => {
  const books = plan(4, 99_000, 100);
  expect(books.addAll()).toBe('已达到当前最大等级');
  expect([books.count, books.gain, books.isMaxLv]).toEqual([20, 1, true]);
  books.remove();
  expect([books.count, books.gain, books.isMaxLv]).toEqual([19, 0, false]);
  expect([plan(5, 100_000, 9).add(), plan(1, 0, 0).add()]).toEqual(['已达到当前最大等级', '道具数量不足']);
});

test('at least one book stays selected', () => {
  const books = plan(1, 0, 5);
  books.add();
  books.remove();
  expect([books.count, books.left]).toEqual([1, 4]);
});
