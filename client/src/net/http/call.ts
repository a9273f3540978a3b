// Calls the web API by route and step. The types of parameters and reply are shared with the server.

import type { HttpOptions } from '#client/framework/net/http/HttpConfig.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import type { WebCalls, WebReply, WebRoute } from '#protocol/webApi.ts';

/** Options of claims: calls that pay or grant something. Retried with the same id until answered, across reconnects. */
export const CLAIM: HttpOptions = { patience: 15_000 };

export function call<R extends WebRoute>(
  route: R,
  values: WebCalls[R]['send'],
  options?: HttpOptions,
): Promise<WebReply<R>> {
  const [name, ...step] = route.split(' ') as [string, ...string[]];
  const [kind, query] = name.includes('.')
    ? (['request', { request: name }] as const)
    : (['ma', { m: 'mobileuser', a: name }] as const);
  return TovrakHttp.send(kind, query, { param: [...step, ...values] }, options);
}

/** Sends a claim: a call that pays or grants something. */
export const claim = <R extends WebRoute>(
  route: R,
  values: WebCalls[R]['send'],
  options?: HttpOptions,
): Promise<WebReply<R>> => call(route, values, { ...CLAIM, ...options });
