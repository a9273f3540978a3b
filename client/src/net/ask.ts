// One way to ask the servers and to hear the answer, whatever brings it: a call of the web API, a message of the socket,
// or a model that has asked already.

import { game } from '#client/core/data/GameData.ts';
import { isHere, unlessRunning } from '#client/framework/shared/oneAtATime.ts';
import { type Err, err, ok, type Ok } from '#client/framework/shared/task/result.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import type { Family, Message, MessageFields, MessageName, RequestName } from '#protocol/messages.ts';
import { Scene, SUCCESS } from '#protocol/numbers.ts';
import { READ, mainSocket, CLAIM, type SendOptions } from './websocket/TovrakSocketClient.ts';

/** What the player hears, by the code of the answer. Web calls and some messages bring their own text. */
export type Refusals = Readonly<Record<number, string | undefined>>;

/** What the player hears when nothing comes, and after any other refusal. Empty: nothing. */
export interface Words {
  silence?: string;
  failure?: string;
}

/** Why something was not granted: `err` are the words for the player, `code` the number for the program. */
export interface Refusal extends Err<string> {
  /** Nothing where no answer came, or where the client itself had a reason. */
  readonly code?: number;
}
export type Granted<T = void> = Ok<T> | Refusal;

interface WebBody {
  code: number;
  message: string;
  data: unknown;
}
interface WebAnswer {
  code: number;
  dt: { res: WebBody | null };
}

/** What an answer holds, without its wrapping. */
export type Answer<R> = R extends { dt: { res: infer Body } }
  ? NonNullable<Body> extends { data: infer Data }
    ? Data
    : never
  : R extends { ok: boolean }
    ? R extends Ok<infer Value>
      ? Value
      : never
    : R extends { data: infer Data }
      ? Data
      : R;
/** What was sent by `request`, `read` or `claim` knows its refusals already: they go there. */
type RefusalsOf<R> = [R] extends [{ ok: boolean }] ? Readonly<Record<string, never>> : Refusals;
/** True where the code says all. */
type Told<T> = T extends null | undefined | void ? true : T;

export const NO_REPLY = '网络请求错误,请重试';
/** The same call is under way, and will bring the answer. */
const UNDER_WAY = 303;

/** The answer, or why there is none: for models, whose screens show it. */
export function answerOf<R>(
  reply: R,
  refusals: Refusals = {},
  { silence = NO_REPLY, failure = silence }: Words = {},
): Granted<Answer<NonNullable<R>>> {
  type Value = Answer<NonNullable<R>>;
  if (!reply) return err(silence);
  if (typeof reply !== 'object') return ok(reply as Value);
  if ('dt' in reply) {
    const { code, dt } = reply as unknown as WebAnswer;
    if (code !== SUCCESS || !dt.res) return err(code === UNDER_WAY ? '' : silence);
    const { code: refusal, message, data } = dt.res;
    return refusal === SUCCESS ? ok(data as Value) : refuse(refusal, message || failure);
  }
  if ('ok' in reply) return reply as unknown as Granted<Value>;
  const data = ('data' in reply ? reply.data : reply) as Value;
  const { errCode, code = 0, errMsg } = data as { errCode?: number; code?: number; errMsg?: string };
  const refusal = errCode ?? code;
  return refusal === 0 ? ok(data) : refuse(refusal, refusals[refusal] ?? (errMsg || failure));
}

export const refuse = (code: number, text: string): Refusal => ({ ...err(text), code });

interface Manner extends Words {
  /** Nobody tapped for this claim, so the player doesn't see that it is under way. */
  silent?: boolean;
}

const COMMON: Refusals = { [-1]: '功能未开启' };

const requestWithin =
  (within: SendOptions) =>
  async <F extends Family, S extends RequestName<F>, G extends MessageName<F>>(
    family: F,
    [name, answer]: readonly [S, G],
    fields: MessageFields<F, S> | null,
    refusals?: Refusals,
    { silent, ...words }: Manner = {},
  ): Promise<Granted<Message<F, G>>> => {
    const options = { ...within, ...(silent && { silent }) };
    const reply = await mainSocket.sendSync([family, name], fields, [family, answer], options);
    return answerOf(reply, { ...COMMON, ...refusals }, words) as Granted<Message<F, G>>;
  };

/** Sends a message and reads its answer: for a door, which stays shut when nothing comes. The player hears why. */
export const request = requestWithin({ timeout: 4000 });

/** The same for what a page shows: without a line it comes as soon as that is back. */
export const read = requestWithin(READ);

/** The same for what is granted once and shown then, such as a reward: its answer comes also after a cut line. */
export const claim = requestWithin(CLAIM);

/** What a screen asks for. */
type Request<R> = Promise<R> | (() => Promise<R>);

interface Telling extends Words {
  /** The answer counts also when the owner has gone, such as goods that were paid for. */
  late?: boolean;
}

/**
 * What a screen asked for; null when there is nothing to go on with: the player has heard why, or has left.
 *
 * What pays, spends or claims comes as a function. It is not called while another one of the same owner runs, so that two
 * quick taps pay once.
 */
export async function ask<R>(
  owner: object,
  asked: Request<R>,
  refusals?: RefusalsOf<NonNullable<R>>,
  { late = false, ...words }: Telling = {},
): Promise<Told<Answer<NonNullable<R>>> | null> {
  const reply = typeof asked === 'function' ? unlessRunning(owner, ask, asked) : asked;
  if (!reply) return null;
  return unwrap(owner, answerOf(await reply, refusals, words), late);
}

function unwrap<T>(owner: object, { ok: isGranted, value, err: why }: Granted<T>, late = false): Told<T> | null {
  if (!late && !isHere(owner)) return null;
  if (isGranted) return (value ?? true) as Told<T>;
  // Whose login has ended reads why on the login screen, and nothing beside it.
  if (isHere(owner) || game.SCENE !== Scene.Login) toast.show(why);
  return null;
}

/** Tries on an open line, and the milliseconds between two. */
const TRIES = 3;
const PAUSE = 1000;

/**
 * What a page shows of the web API. Without a line it comes as soon as that is back, as long as the page is open; null when
 * the player has heard why it doesn't come, or has left.
 */
export async function readWeb<R>(
  owner: object,
  request: () => Promise<R>,
  refusals?: Refusals,
  words?: Words,
): Promise<Told<Answer<NonNullable<R>>> | null> {
  for (let tries = 1; ;) {
    const answer = answerOf(await request(), refusals, words);
    const isAnswered = answer.ok || answer.code !== undefined;
    if (isAnswered || tries === TRIES) return unwrap(owner, answer);
    if (mainSocket.isOnline) tries++;
    do await sleep(PAUSE);
    while (isHere(owner) && !mainSocket.isOnline);
    if (!isHere(owner)) return null;
  }
}
