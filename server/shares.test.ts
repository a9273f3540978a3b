import { setTimeout as rest } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { Shares } from './shares.ts';

const work = (ms: number): void => {
  for (const end = performance.now() + ms; performance.now() < end;);
};

test('handles the requests of a busy client after those of the others', async () => {
  const shares = new Shares();
  const served: string[] = [];
  const ask = (who: string, ms: number): Promise<void> =>
    new Promise((done) => {
      shares.add(who, () => {
        work(ms);
        served.push(who);
        done();
      });
    });
  const greedy = Array.from({ length: 200 }, (_, i) => ask(`greedy ${i % 3}`, 0.5));
  for (let times = 1; times <= 5; times++) {
    await new Promise(setImmediate);
    const before = served.length;
    await ask('anna', 0.1);
    // Only the clients that were being served, none of the many that wait.
    expect(served.length - before).toBeLessThan(20);
  }
  await Promise.all(greedy);
  expect(served).toHaveLength(205);
});

test('hundreds of accounts at one address do not delay players elsewhere', async () => {
  const shares = new Shares();
  let served = 0;
  let isOver = false;
  const askOn = (who: number): void => {
    const begin = (): void => {
      work(0.5);
      served++;
      if (!isOver) askOn(who);
    };
    shares.add(who, begin, 'there');
  };
  for (let who = 0; who < 400; who++) askOn(who);
  for (let times = 1; times <= 5; times++) {
    await rest(50);
    const before = served;
    await new Promise<void>((done) => {
      const begin = (): void => {
        work(0.3);
        done();
      };
      shares.add('anna', begin, 'here');
    });
    expect(served - before).toBeLessThan(20);
  }
  isOver = true;
});
