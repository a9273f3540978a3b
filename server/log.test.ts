import { expect, test, vi } from 'vitest';
import { consoleLog } from './log.ts';

test('nobody fills a disk with lines, or gives orders to the terminal that shows them', () => {
  const lines: string[] = [];
  vi.spyOn(console, 'log').mockImplementation((line: string) => void lines.push(line));
  for (let i = 0; i < 5000; i++) consoleLog.info(`nobody answers \u001b[2J${'x'.repeat(10_000)}`);
  expect(lines.length).toBeGreaterThan(500);
  expect(lines.join('').length).toBeLessThan(3_000_000);
  expect(lines[0]).toMatch(/^nobody answers {2}\[2Jx/);
});
