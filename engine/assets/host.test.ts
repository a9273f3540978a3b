import { afterEach, expect, test, vi } from 'vitest';
import { pageHost } from './host.ts';

/** Files of three bytes, with the seconds that each byte takes. */
const FILES: Readonly<Record<string, number>> = { dead: 3600, slow: 15, behind: 40, tune: 3, table: 1 };

async function send({ pathname }: URL, { signal }: RequestInit = {}): Promise<Response> {
  let left = 3;
  const body = new ReadableStream<Uint8Array>({
    start(line) {
      const sending = setInterval(
        () => {
          line.enqueue(new Uint8Array(1));
          if (--left > 0) return;
          clearInterval(sending);
          line.close();
        },
        FILES[pathname.slice(1)]! * 1000,
      );
      signal?.addEventListener('abort', () => {
        clearInterval(sending);
        line.error(signal.reason);
      });
    },
  });
  return new Response(body);
}

afterEach(() => vi.unstubAllGlobals());

test('a download on a dead connection times out and can be retried, one on a slow connection completes', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('document', { baseURI: 'http://village/' });
  vi.stubGlobal('fetch', send);
  const ends: string[] = [];
  const read = (name: string): Promise<unknown> =>
    pageHost.read(name).then(
      ({ byteLength }) => ends.push(`${name}: ${byteLength}`),
      ({ missing }: { missing?: boolean }) => ends.push(`${name}: missing ${missing}`),
    );

  void read('dead');
  await vi.advanceTimersByTimeAsync(30_000);
  expect(ends).toEqual(['dead: missing false']);

  void read('slow');
  void read('behind');
  await vi.advanceTimersByTimeAsync(46_000);
  expect(ends.slice(1)).toEqual(['slow: 3']);
  await vi.advanceTimersByTimeAsync(30_000);
  expect(ends.slice(2)).toEqual(['behind: missing false']);
});

test('pauses preloading for urgent files on a slow connection', async () => {
  vi.useFakeTimers();
  vi.stubGlobal('document', { baseURI: 'http://village/' });
  const asked: string[] = [];
  vi.stubGlobal('fetch', (address: URL, options: RequestInit) => {
    asked.push(address.pathname.slice(1));
    return send(address, options);
  });
  const ends: string[] = [];
  void pageHost.warm('tune').then(() => ends.push('tune'));
  await vi.advanceTimersByTimeAsync(2000);
  void pageHost.read('table').then(() => ends.push('table'));
  await vi.advanceTimersByTimeAsync(1500);
  void pageHost.warm('tune').then(() => ends.push('another tune'));
  await vi.advanceTimersByTimeAsync(1600);
  expect(ends).toEqual(['table']);
  expect(asked).toEqual(['tune', 'table']);
  // A preloaded file is cancelled only once, since it might otherwise never finish.
  await vi.advanceTimersByTimeAsync(2000);
  void pageHost.read('table');
  await vi.advanceTimersByTimeAsync(15_000);
  expect(ends).toEqual(['table', 'tune', 'another tune']);
  expect(asked.filter((name) => name === 'tune')).toHaveLength(4);
});
