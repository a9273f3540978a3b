// The web API: one POST for each call, with the common query, and a reply record whatever happens.

import { logger } from '#engine/log.ts';
import { apc } from '../../apc.ts';
import { utils } from '../../shared/utils/utils.ts';
import { orders } from '../orders.ts';
import { http } from './http-manager.ts';
import { type HttpOptions, type HttpReply, httpUtils, type UrlKind } from './HttpConfig.ts';

const log = logger('web api');

/** Milliseconds between two keep-alive calls. */
const HEARTBEAT = 120_000;

class _TovrakHttp {
  /** Keys of the requests under way. */
  private readonly blocked = new Set<string>();
  private count = 0;
  /** Who asks whether the login still holds, and gives up asking. */
  session = { beat(): void {}, end(): void {} };
  private timer: ReturnType<typeof setInterval> | undefined;

  /** Never fails. While a request with the same `block` key is under way, it is refused with code 303. */
  async send(kind: UrlKind, query: object, body?: object, options: HttpOptions = {}): Promise<HttpReply> {
    const { block = '', urlInfo = 'com', retry = 0, patience = 0 } = options;
    if (this.blocked.has(block)) return failed(303);
    if (block) this.blocked.add(block);
    try {
      const mayComeAgain = retry > 1 || retry === -1 || patience > 0;
      const text = http.createParams(body, 'post-uri');
      // With `once` the server grants it once, however often it comes.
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

  /** Keeps the login alive, from now on. */
  heart(stop = false): void {
    clearInterval(this.timer);
    if (stop) return this.session.end();
    this.timer = setInterval(this.session.beat, HEARTBEAT);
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
