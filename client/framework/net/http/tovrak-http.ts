// Calls to the web API. Every call is a POST with the common parameters and always returns a reply record.

import { logger } from '#engine/log.ts';
import { apc } from '../../apc.ts';
import { utils } from '../../shared/utils/utils.ts';
import { orders } from '../orders.ts';
import { http } from './http-manager.ts';
import { type HttpOptions, type HttpReply, httpUtils, type UrlKind } from './HttpConfig.ts';

const log = logger('web api');

/** Interval of the heartbeat that keeps the login valid. */
const HEARTBEAT_MS = 120_000;

class _TovrakHttp {
  /** `block` keys of the calls under way. */
  private readonly blocked = new Set<string>();
  private count = 0;
  /** `beat` checks whether the login is still valid; `end` stops checking. */
  session = { beat(): void {}, end(): void {} };
  private timer: ReturnType<typeof setInterval> | undefined;

  /** Never rejects. A second call with the same `block` key is refused with code 303 while the first is under way. */
  async send(kind: UrlKind, query: object, body?: object, options: HttpOptions = {}): Promise<HttpReply> {
    const { block = '', urlInfo = 'com', retry = 0, patience = 0 } = options;
    if (this.blocked.has(block)) return failed(303);
    if (block) this.blocked.add(block);
    try {
      const mayComeAgain = retry > 1 || retry === -1 || patience > 0;
      const text = http.createParams(body, 'post-uri');
      // The parameter `once` makes retries idempotent: the server executes the call only once.
      const fresh = (): string => `${Date.now()} ${mayComeAgain ? ++this.count : ''}`;
      const attempt = (id: string): Promise<string | null> => {
        const [time, once] = id.split(' ');
        const common = { ...httpUtils.createDoMainParams(), time, ...(once && { once }) };
        const url = http.createUrl(httpUtils.getCommonDoMainUrl(kind, urlInfo), { ...query, ...common });
        return http.send('POST', url, text, options);
      };
      const order = JSON.stringify([query, options.order ?? text]);
      const answer = await (patience > 0 ? orders.claim(order, fresh, attempt, options.silent) : attempt(fresh()));
      return read(answer);
    } catch (error) {
      log.error(error);
      return failed(404);
    } finally {
      this.blocked.delete(block);
    }
  }

  /** Starts or stops the heartbeat that keeps the login valid. */
  heart(stop = false): void {
    clearInterval(this.timer);
    if (stop) return this.session.end();
    this.timer = setInterval(this.session.beat, HEARTBEAT_MS);
    this.session.beat();
  }
}

export const TovrakHttp = new _TovrakHttp();

function failed(code: 303 | 404): HttpReply {
  return { code, dt: { status: -1, msg: '', res: null } };
}

function read(text: string | null): HttpReply {
  const body: unknown = text === null ? null : JSON.parse(text);
  if (body === null) return failed(404);
  const { code, status, msg, data } = body as Record<'code' | 'status', unknown> & { msg?: string; data?: unknown };
  const dt = {};
  utils.copyProp(body as object, dt, 'join');
  return { code: 200, dt: { ...dt, status: Number(code ?? status ?? -1), msg, res: withNumber(data) } };
}

/** Some services write their codes as text. */
function withNumber(data: unknown): unknown {
  const { code } = (data ?? {}) as { code?: unknown };
  return typeof code === 'string' && String(Number(code)) === code ? { ...(data as object), code: Number(code) } : data;
}

declare global {
  interface ApcMembers {
    newHttp: Pick<_TovrakHttp, 'send' | 'heart'>;
  }
}
apc.defineVar('newHttp', TovrakHttp);
