import { expect, test, vi } from 'vitest';
import { engine } from '#engine';
import { EventHub } from './event-hub.ts';
import { TinyEvent } from './tiny-event.ts';

interface Tags {
  COINS: [amount: number];
}

test('calls the newest listener first, until a removal changes the order', () => {
  const hub = new EventHub<Tags>();
  const calls: string[] = [];
  const [a, b, c, d] = ['a', 'b', 'c', 'd'].map((name) => () => calls.push(name));
  for (const listener of [a!, b!, c!, d!]) hub.on('COINS', listener);
  hub.emit('COINS', 1);
  hub.off('COINS', b!, {}); // another owner
  hub.off('COINS', b!);
  hub.emit('COINS', 1);
  expect(calls.join('')).toBe('dcba' + 'cda');
});

test('lets listeners be added and removed, throw and emit during an event', () => {
  const error = (engine.onError = vi.fn());
  const hub = new EventHub<Tags>();
  const calls: string[] = [];
  const owner = {};
  hub.on('COINS', () => calls.push('removed'), owner);
  hub.on('COINS', () => calls.push('last'));
  hub.once('COINS', (amount) => {
    calls.push(`once ${amount}`);
    hub.emit('COINS', amount + 1);
  });
  hub.on('COINS', (amount) => {
    calls.push(`first ${amount}`);
    hub.offThisArg(owner);
    if (amount === 1) hub.once('COINS', () => calls.push('late'));
    throw new Error('a listener failed');
  });
  hub.emit('COINS', 1);
  expect(calls).toEqual(['first 1', 'once 1', 'late', 'first 2', 'last', 'last']);
  expect(error).toHaveBeenCalledTimes(2);
  calls.length = 0;
  hub.on('COINS', () => {
    hub.offTag('COINS');
    hub.on('COINS', () => calls.push('after'));
  });
  hub.emit('COINS', 3);
  hub.emit('COINS', 4);
  expect(calls).toEqual(['after']);
});

test('wakes one waiter at a time from a queue, by key', () => {
  const replies = new TinyEvent<[text: string]>();
  const calls: string[] = [];
  const first = (text: string) => calls.push(`first ${text}`);
  replies.onQueue(first, '7');
  replies.onQueue((text) => calls.push(`second ${text}`), '7');
  replies.onQueue((text) => calls.push(`other ${text}`), '8');
  replies.emitQueue('9', 'x');
  replies.emitQueue('7', 'a');
  replies.offForQueue(first, '7'); // already woken
  replies.emitQueue('7', 'b');
  replies.emitQueue('7', 'c');
  expect(calls).toEqual(['first a', 'second b']);
});
