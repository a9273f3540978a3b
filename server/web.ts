// The web API: form-encoded requests in, JSON out. Retried claims are idempotent: their first answer is repeated.

import { NO_SESSION, SUCCESS } from '#protocol/numbers.ts';
import type { WebParam, WebPayload, WebRoute } from '#protocol/webApi.ts';
import { SITE } from './messages.ts';
import type { Player } from './player.ts';
import type { GameServer } from './server.ts';

export interface WebRequest {
  /** Path and query. */
  url: string;
  /** The form-encoded body. */
  body: string;
  /** Host and port by which the client reached the server, for addresses in the answer. */
  host: string;
  /** The client's IP address, if it came over a network. */
  from?: string | undefined;
}

/** Adds the product's name for Apple's store, made from its number. */
function nameForApple(this: { id?: number; toolId?: number }, key: string, value: unknown): unknown {
  const number = this.id ?? this.toolId;
  return key === 'applecfg' && !value && number ? `goods.${number}` : value;
}

/** A refused call. The client shows the text to the player. */
export class Refusal {
  constructor(
    readonly message: string,
    readonly code = 400,
    /** What the player can do instead. */
    readonly data?: unknown,
  ) {}
}
export const refuse = (message: string, code?: number, data?: unknown): Refusal => new Refusal(message, code, data);

type Form = Record<string, string | (string | undefined)[] | undefined>;
export interface WebCall {
  query: Record<string, string | undefined>;
  /** Fields of the form, or the list `param`. */
  body: Form;
  host: string;
  from: string | undefined;
  /** The caller; null without a valid session key. */
  player: Player | null;
}

type WebHandlers = {
  [R in WebRoute]?: (player: Player, param: WebParam<R>) => WebPayload<R> | Refusal;
};
type Answer = Record<string, unknown>;

const NO_LOGIN = '登录信息失效，请重新登录';
const LOGGED_OUT: Answer = { code: 0, msg: '', data: { code: NO_SESSION, message: NO_LOGIN } };
/** The same for calls that answer with a status. */
export const STATUS_LOGGED_OUT = { status: NO_SESSION, msg: NO_LOGIN };
const UNKNOWN: Answer = { code: 0, msg: '', data: { code: 404, message: '敬请期待' } };

declare global {
  interface AccountSections {
    /** The latest claims with their answers, to repeat them for retries. */
    calls: { given: [name: string, answer: string][] };
  }
}
const KEPT_ANSWERS = 5;
/** In characters, as ids are stored with the answers. */
const MAX_ID_LENGTH = 50;

export class WebApi {
  private readonly handlers = new Map<string, (player: Player, param: never) => unknown>();
  private readonly plain = new Map<string, (call: WebCall) => Answer>();

  constructor(private readonly server: GameServer) {}

  /** The names of all calls, for tests. */
  get routes(): string[] {
    return [...this.handlers.keys(), ...this.plain.keys()];
  }

  /** Adds calls that return their payload or a `Refusal`. `param` is the list of arguments after the step's name. */
  on(handlers: WebHandlers): void {
    for (const [route, handler] of Object.entries(handlers)) this.add(this.handlers, route, handler);
  }

  /** Adds calls whose answer has its own form. Some work without a session. */
  onPlain(handlers: Record<string, (call: WebCall) => Answer>): void {
    for (const [route, handler] of Object.entries(handlers)) this.add(this.plain, route, handler);
  }

  private add<H>(handlers: Map<string, H>, route: string, handler: H): void {
    if (handlers.has(route)) throw new Error(`${route} has two handlers`);
    handlers.set(route, handler);
  }

  /** The answer as JSON; null for an invalid call. */
  answer(request: WebRequest): string | null {
    let call: WebCall;
    try {
      call = this.read(request);
    } catch {
      return null;
    }
    try {
      return this.server.run(() => this.once(call)).replaceAll(SITE, () => call.host);
    } catch (error) {
      this.server.log.error(`${routeOf(call.query)} failed`, error);
      return null;
    }
  }

  /**
   * Makes claims idempotent: a retry with the same id gets the first answer again and grants nothing. Refused calls run
   * again, as the reason may be gone.
   */
  private once(call: WebCall): string {
    const { uid, mkey, time, once } = call.query;
    call.player = this.server.playerOfSession(Number(uid), mkey);
    if (!call.player || !once) return JSON.stringify(this.find(call), nameForApple);
    const { given } = call.player.data('calls');
    const name = `${time} ${once}`;
    const earlier = given.find(([other]) => other === name);
    if (earlier) return earlier[1];
    const reply = this.find(call);
    const answer = JSON.stringify(reply, nameForApple);
    if (isRefused(reply)) return answer;
    given.push([name, answer]);
    if (given.length > KEPT_ANSWERS) given.shift();
    return answer;
  }

  /** Whether the claim with this id arrived and was not refused. */
  hasGranted(player: Player, id?: string): boolean {
    return player.data('calls').given.some(([name]) => name === id);
  }

  private read({ url, body, host, from }: WebRequest): WebCall {
    const query: WebCall['query'] = Object.fromEntries(new URL(url, 'http://local').searchParams);
    const { time = '', once = '' } = query;
    if (time.length + once.length > MAX_ID_LENGTH) throw new Error('the id of the call is too long');
    return { query, body: readForm(body), host, from, player: null };
  }

  private find(call: WebCall): Answer {
    const route = routeOf(call.query);
    const plain = this.plain.get(route);
    if (plain) return plain(call);
    if (!call.player) return LOGGED_OUT;
    const [step, ...rest] = Array.isArray(call.body.param) ? call.body.param : [];
    const stepped = this.handlers.get(`${route} ${step}`);
    if (stepped) return wrap(stepped(call.player, rest as never));
    const whole = this.handlers.get(route);
    if (whole) return wrap(whole(call.player, [step, ...rest] as never));
    this.server.log.info(`unknown call ${route} ${step ?? ''}`);
    return UNKNOWN;
  }
}

/** Answers with a form of their own have a `status` instead of a code. */
const isRefused = ({ status, data }: Answer): boolean => {
  const { code = SUCCESS } = (data ?? {}) as { code?: unknown };
  return status === 0 || code !== SUCCESS;
};

const wrap = (result: unknown): Answer =>
  result instanceof Refusal
    ? { code: 0, msg: '', data: { code: result.code, message: result.message, data: result.data } }
    : { code: 0, msg: '', data: { code: SUCCESS, message: '', data: result } };

/** Class and method, or module and action. The default module is left out. */
function routeOf({ request, m, a }: WebCall['query']): string {
  if (request) return request;
  return m === 'mobileuser' ? `${a}` : `${m}/${a}`;
}

function readForm(text: string): Form {
  const fields = text.split('&').filter(Boolean);
  return Object.fromEntries(
    fields.map((field) => {
      const at = field.indexOf('=');
      const value = field.slice(at + 1);
      return [
        decodeURIComponent(field.slice(0, at)),
        value.startsWith('[') ? readList(value) : decodeURIComponent(value),
      ];
    }),
  );
}

/**
 * Decodes a list such as ["newReward","3"], whose elements are URI-encoded. An argument that the client left out arrives as
 * the text "undefined".
 */
const readList = (text: string): (string | undefined)[] =>
  text.split('"').flatMap((element, at, all) => {
    const isInside = at % 2 === 1 && at < all.length - 1;
    return isInside ? [element === 'undefined' ? undefined : decodeURIComponent(element)] : [];
  });
