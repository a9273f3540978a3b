// Sends requests to the servers and reads the replies in one way: from the web API, the socket or a model. Refusals are
// shown to the player.

import { game } from '#client/core/data/GameData.ts';
import { isHere, unlessRunning } from '#client/framework/shared/oneAtATime.ts';
import { type Err, err, ok, type Ok } from '#client/framework/shared/task/result.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import type { Family, Message, MessageFields, MessageName, RequestName } from '#protocol/messages.ts';
import { Scene, SUCCESS } from '#protocol/numbers.ts';
import { READ, mainSocket, CLAIM, type SendOptions } from './websocket/TovrakSocketClient.ts';

/** Texts for the player by error code. Calls of the web API and some messages bring their own. */
export type Refusals = Readonly<Record<number, string | undefined>>;

/** `silence`: shown if there is no reply. `failure`: shown for refusals without a text. Empty: nothing is shown. */
export interface Words {
  silence?: string;
  failure?: string;
}

/** A refused request: `err` is the text for the player, `code` the server's error code. */
export interface Refusal extends Err<string> {
  /** Undefined if there was no reply, or if the client itself refused. */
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

/** The data inside a reply. */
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
/** Results of `request`, `read` and `claim` already contain the texts of their refusals, so none can be passed again. */
type RefusalsOf<R> = [R] extends [{ ok: boolean }] ? Readonly<Record<string, never>> : Refusals;
/** `true` for replies without data. */
type Told<T> = T extends null | undefined | void ? true : T;

export const NO_REPLY = '网络请求错误,请重试';
/** The same call is already under way. */
const UNDER_WAY = 303;

/** Returns the data of a reply, or the refusal. For models, whose screens show it. */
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
  /** The player didn't start this claim, so no waiting view is shown. */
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

/** Sends a message and waits up to four seconds for the reply. Returns the data or the refusal. */
export const request = requestWithin({ timeout: 4000 });

/** The same for data that a page shows. Without a connection, it waits for the reconnect. */
export const read = requestWithin(READ);

/**
 * The same for claims, such as rewards, which are granted once. Retried with the same id until answered, across reconnects.
 */
export const claim = requestWithin(CLAIM);

/** A running request, or a function that sends it. */
type Request<R> = Promise<R> | (() => Promise<R>);

interface Telling extends Words {
  /** Return the reply even if the owner is gone, for example for paid goods. */
  late?: boolean;
}

/**
 * Sends a request for a screen. Returns null if it was refused (the player has been told) or the screen has closed. Pass
 * purchases and claims as a function: it isn't called while another one of the same owner is running, so a double tap pays
 * only once.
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
  // After the session has ended, the login screen gives the reason; show nothing else.
  if (isHere(owner) || game.SCENE !== Scene.Login) toast.show(why);
  return null;
}

/** Attempts while connected, and the pause between them. */
const TRIES = 3;
const RETRY_DELAY_MS = 1000;

/**
 * Loads data of the web API for a page. Retries, and without a connection waits for the reconnect, as long as the page is
 * open. Returns null if it failed (the player has been told) or the page has closed.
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
    do await sleep(RETRY_DELAY_MS);
    while (isHere(owner) && !mainSocket.isOnline);
    if (!isHere(owner)) return null;
  }
}
