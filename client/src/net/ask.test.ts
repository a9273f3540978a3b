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
  ['a web call', web(200, { code: 200, message: '', data: [1] }), [1], undefined],
  ['one whose code says all', web(200, { code: 200, message: '', data: null }), true, undefined],
  ['one that is refused', web(200, { code: 5, message: '已领取', data: null }), null, '已领取'],
  ['one that never came', web(404, null), null, NO_REPLY],
  ['one that is under way already', web(303, null), null, ''],
  ['a message with its record', { cmd_number: 7, data: { code: 0, n: 1 } }, { code: 0, n: 1 }, undefined],
  ['a message', { errCode: 0 }, { errCode: 0 }, undefined],
  ['a refusal with a text of its own', { errCode: 2 }, null, '钻石不足'],
  ['any other refusal', { errCode: 9 }, null, NO_REPLY],
  ['silence', null, null, NO_REPLY],
  ['what a model got', ok(), true, undefined],
  ['what a model did not get', err('仓库已满'), null, '仓库已满'],
])('%s', async (_, reply, answer, text) => {
  expect(await ask({}, Promise.resolve(reply), { 2: '钻石不足' })).toEqual(answer);
  expect(show.mock.calls.flat()).toEqual(text === undefined ? [] : [text]);
});

test.each([
  ['a message', { errCode: 2 }, '钻石不足', 2],
  ['a web call', web(200, { code: 5, message: '已领取', data: null }), '已领取', 5],
  ['silence', null, NO_REPLY, undefined],
])('why not, for the player and for the program: %s', (_, reply, err, code) => {
  const { err: text, code: number } = answerOf(reply, { 2: '钻石不足' }) as Refusal;
  expect([text, number]).toEqual([err, code]);
});

test('two quick taps pay once; who has left hears nothing, but what he paid for still comes', async () => {
  const owner = { isValid: true };
  const pay = vi.fn(async () => ({ errCode: 0 }));
  const asked = [ask(owner, pay), ask(owner, pay)];
  owner.isValid = false;
  expect(await Promise.all(asked)).toEqual([null, null]);
  expect(pay).toHaveBeenCalledOnce();
  expect(await ask(owner, pay, {}, { late: true })).toEqual({ errCode: 0 });
  expect(await ask(owner, async () => null)).toBeNull();
  // Back at the login screen, which says why.
  game.SCENE = Scene.Login;
  expect(await ask(owner, async () => null, {}, { late: true })).toBeNull();
  expect(show).not.toHaveBeenCalled();
});
