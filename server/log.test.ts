import { expect, test, vi } from 'vitest';
import { consoleLog } from './log.ts';

test('limits the number of log lines, and removes control characters', () => {
  const lines: string[] = [];
  const errors: string[] = [];
  vi.spyOn(console, 'log').mockImplementation((line: string) => void lines.push(line));
  vi.spyOn(console, 'error').mockImplementation((line: string) => void errors.push(line));
  const odd = new SyntaxError('\u001b[2J is no JSON');
  for (let i = 0; i < 5000; i++) {
    consoleLog.info(`nobody answers \u001b[2J${'x'.repeat(10_000)}`);
    consoleLog.error('a call failed', odd);
  }
  for (const all of [lines, errors]) {
    expect(all.length).toBeGreaterThan(500);
    expect(all.join('').length).toBeLessThan(3_000_000);
  }
  expect(lines[0]).toMatch(/^nobody answers {2}\[2Jx/);
  expect(errors[0]).toMatch(/^a call failed SyntaxError: {2}\[2J is no JSON\n/);
});
