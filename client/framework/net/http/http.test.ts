import { expect, test, vi } from 'vitest';
import { http } from './http-manager.ts';
import { httpUtils } from './HttpConfig.ts';
import { TovrakHttp } from './tovrak-http.ts';

type Answer = string | number | Error | null;

/** Answers the requests in turn: a text, a status, an Error for a broken connection, or null for a timeout. */
function serve(...answers: Answer[]) {
  vi.useFakeTimers();
  vi.setSystemTime(1234);
  vi.spyOn(console, 'error').mockImplementation(() => {});
  vi.spyOn(httpUtils, 'getCommonDoMainUrl').mockReturnValue('http://h/api.php');
  vi.spyOn(httpUtils, 'createDoMainParams').mockReturnValue({ uid: null, lang: 0 } as never);
  return vi.spyOn(globalThis, 'fetch').mockImplementation(async (_, init) => {
    const answer = answers.shift()!;
    if (answer instanceof Error) throw answer;
    if (answer !== null) return new Response(String(answer), { status: typeof answer === 'number' ? answer : 200 });
    return new Promise((_resolve, reject) => {
      init!.signal!.addEventListener('abort', () => reject(new Error('aborted')));
    });
  });
}

const NOTHING = { status: -1, msg: '', res: null };

test("sends the common parameters and the call's own in the format of the web API", async () => {
  const fetched = serve('{"code":1,"msg":"ok","data":{"a":5},"more":2}');
  const reply = await TovrakHttp.send('ma', { m: 'x y', lang: 7 }, { param: ['a b', 1], none: [] });
  expect(reply).toEqual({ code: 200, dt: { code: 1, status: 1, msg: 'ok', data: { a: 5 }, res: { a: 5 }, more: 2 } });
  const [url, init] = fetched.mock.lastCall!;
  expect(url).toBe('http://h/api.php?m=x%20y&lang=0&uid=null&time=1234');
  expect(init).toMatchObject({ method: 'POST', body: 'param=["a%20b","1"]&none=[]' });
  expect(http.createParams({ a: '&' }, 'post')).toBe('a=&');
});

test('reads codes as numbers, also when a service writes them as text', async () => {
  serve('{"status":"101","data":{"code":"1005","name":"0123"}}');
  const { dt } = await TovrakHttp.send('ma', {});
  expect(dt).toMatchObject({ status: 101, res: { code: 1005, name: '0123' } });
});

test.each<[what: string, answers: Answer[], retry: number, body: object, tries: number]>([
  ['a server in trouble', [500, 500, 500], 3, {}, 3],
  ['silence', [null], 0, {}, 1],
  ['a broken connection', [new Error('offline')], 1, {}, 1],
  ['a page', ['<html>'], 0, {}, 1],
  ['nothing', ['null'], 0, {}, 1],
  ['half a character', [], 0, { name: '😀'[0] }, 0],
])('answers with code 404 after %s, and sends the next call', async (_, answers, retry, body, tries) => {
  const fetched = serve(...answers, '{"status":0}');
  const options = { block: 'enterInit', retry };
  const first = TovrakHttp.send('request', {}, body, options);
  if (tries > 0) expect(await TovrakHttp.send('request', {}, {}, options)).toEqual({ code: 303, dt: NOTHING });
  await vi.advanceTimersByTimeAsync(4000);
  expect(await first).toEqual({ code: 404, dt: NOTHING });
  expect(fetched).toHaveBeenCalledTimes(tries);
  expect(await TovrakHttp.send('request', {}, {}, options)).toMatchObject({ code: 200, dt: { status: 0 } });
  expect(vi.getTimerCount()).toBe(0);
});

test('retries an unanswered payment with the same id, unless something else was ordered in between', async () => {
  const offline = new Error('offline');
  const fetched = serve(
    offline,
    offline,
    '{"status":1}',
    '{"status":1}',
    offline,
    offline,
    '{"status":1}',
    '{"status":1}',
  );
  const buy = async (goods: number): Promise<string> => {
    const bought = TovrakHttp.send('ma', {}, { goods }, { patience: 400 });
    await vi.advanceTimersByTimeAsync(1000);
    await bought;
    return fetched.mock.lastCall![0] as string;
  };
  const [lost, again, another] = [await buy(1), await buy(1), await buy(1)];
  expect([again === lost, another === lost]).toEqual([true, false]);
  const left = await buy(1);
  await buy(2);
  expect(await buy(1)).not.toBe(left);
});

test('sends a heartbeat for the login at once and every two minutes', () => {
  vi.useFakeTimers();
  const beat = vi.fn();
  TovrakHttp.session = { beat, end() {} };
  TovrakHttp.heart();
  TovrakHttp.heart();
  vi.advanceTimersByTime(240_000);
  expect(beat).toHaveBeenCalledTimes(4);
  TovrakHttp.heart(true);
  vi.advanceTimersByTime(240_000);
  expect(beat).toHaveBeenCalledTimes(4);
});
