import { beforeEach, expect, type MockInstance, test, vi } from 'vitest';
import { game } from '#client/core/data/GameData.ts';
import { err, ok } from '#client/framework/shared/task/result.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Scene } from '#protocol/numbers.ts';
import { answerOf, ask, NO_REPLY, type Refusal } from './ask.ts';

let show: MockInstance;
beforeEach(() => (show = vi.spyOn(toast, 'show').mockImplementation(() => {})));

const web = (code: number, res: object | null) => ({ code, dt: { res } });

test.each([
  ['returns the data of a web call', web(200, { code: 200, message: '', data: [1] }), [1], undefined],
  ['returns true for a web call without data', web(200, { code: 200, message: '', data: null }), true, undefined],
  ['shows why a web call was refused', web(200, { code: 5, message: '已领取', data: null }), null, '已领取'],
  ['says that a web call got no reply', web(404, null), null, NO_REPLY],
  ['shows nothing while the same web call is under way', web(303, null), null, ''],
  ['returns the data of a message', { cmd_number: 7, data: { code: 0, n: 1 } }, { code: 0, n: 1 }, undefined],
  ['returns a message without a separate data field', { errCode: 0 }, { errCode: 0 }, undefined],
  ['shows the text for an error code', { errCode: 2 }, null, '钻石不足'],
  ['shows a general text for other error codes', { errCode: 9 }, null, NO_REPLY],
  ['says that there was no reply', null, null, NO_REPLY],
  ['returns true for a successful result of a model', ok(), true, undefined],
  ['shows the error of a model', err('仓库已满'), null, '仓库已满'],
])('%s', async (_, reply, answer, text) => {
  expect(await ask({}, Promise.resolve(reply), { 2: '钻石不足' })).toEqual(answer);
  expect(show.mock.calls.flat()).toEqual(text === undefined ? [] : [text]);
});

test.each([
  ['a message', { errCode: 2 }, '钻石不足', 2],
  ['a web call', web(200, { code: 5, message: '已领取', data: null }), '已领取', 5],
  ['no reply', null, NO_REPLY, undefined],
])('returns the text and the code of a refusal: %s', (_, reply, err, code) => {
  const { err: text, code: number } = answerOf(reply, { 2: '钻石不足' }) as Refusal;
  expect([text, number]).toEqual([err, code]);
});

test('pays once for a double tap, and drops the answer if the player has left, except for purchases', async () => {
  const owner = { isValid: true };
  const pay = vi.fn(async () => ({ errCode: 0 }));
  const asked = [ask(owner, pay), ask(owner, pay)];
  owner.isValid = false;
  expect(await Promise.all(asked)).toEqual([null, null]);
  expect(pay).toHaveBeenCalledOnce();
  expect(await ask(owner, pay, {}, { late: true })).toEqual({ errCode: 0 });
  expect(await ask(owner, async () => null)).toBeNull();
  // The login screen explains why the session ended.
  game.SCENE = Scene.Login;
  expect(await ask(owner, async () => null, {}, { late: true })).toBeNull();
  expect(show).not.toHaveBeenCalled();
});
