import { expect, test, vi } from 'vitest';
import { matchmakers } from './matchmakers.ts';
import * as mind from './mind.ts';
import { TestTable } from './testing.ts';

vi.mock('./mind.ts', { spy: true });

test.each([
  ['a few play', 0, 150],
  ['a thousand play', 1000, 15],
])('when %s, bots share the limit for their simulations', (_, others, most) => {
  const table = new TestTable({ gameType: 15 });
  const { server } = table;
  for (let i = 1; i < others; i++) matchmakers.get(server)!.take(server.player(table.guest.uid + i), table.table);
  const start = vi.mocked(mind.decide).mock.calls.length;
  table.playOut();
  const plays = vi.mocked(mind.decide).mock.calls.slice(start);
  // The player gets advice from a bot without this limit.
  const insights = plays.flatMap(([, seat, { insight }]) =>
    seat === table.table.seatOf(table.guest.uid) ? [] : insight,
  );
  expect(Math.max(...insights)).toBe(most);
});
