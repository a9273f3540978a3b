// HTTP requests with timeout and retry, and the format of their parameters.

import { game } from '#client/core/data/GameData.ts';
import { logger } from '#engine/log.ts';
import { isArray, isObject } from '../../shared/utils/type-tests.ts';
import { utils } from '../../shared/utils/utils.ts';
import type { HttpOptions } from './HttpConfig.ts';

const log = logger('web api');

export const HttpError = {
  StatusNot200: '[HTTP] 请求返回的数据 status != 200',
  SendError: '[HTTP] 请求抛出错误/超时/被中断',
} as const;

type Method = 'GET' | 'POST';

const RETRY_DELAY_MS = 500;
const TIMEOUT_MS = 4000;
/** Timeout in the app, whatever the caller passes. */
const APP_TIMEOUT_MS = 7000;

const encode = (value: unknown): string => encodeURIComponent(String(value));
const pairs = (record: object, write: (key: string, value: unknown) => string): string =>
  Object.entries(record)
    .map(([key, value]) => write(key, value))
    .join('&');

export const http = {
  commonParams: {} as object,
  commonDoMainParams: {} as object,

  /** @outside */
  setCommonParams(params: object): void {
    http.commonParams = params;
  },

  /** @outside */
  setCommonDoMainParams(params: object): void {
    http.commonDoMainParams = params;
  },

  createUrl: (base: string, query: object): string =>
    `${base}?${pairs(query, (key, value) => `${encode(key)}=${encode(value)}`)}`,

  /** Lists keep their brackets and quotes: param=["reward","5"] */
  createArrayParams: (list: readonly unknown[]): string => `[${list.map((value) => `"${encode(value)}"`).join(',')}]`,

  createParams(body: unknown, kind = 'post'): string {
    if (!body) return '';
    if (kind !== 'post' && kind !== 'post-uri') return JSON.stringify(body);
    if (isArray(body)) return http.createArrayParams(body);
    if (!isObject(body)) return '';
    if (kind === 'post') return pairs(body, (key, value) => `${key}=${String(value)}`);
    return pairs(
      body,
      (key, value) => `${encode(key)}=${isArray(value) ? http.createArrayParams(value) : encode(value)}`,
    );
  },

  /** Whether the connection is down. `patience` starts again once it is back. */
  isCut: (): boolean => false,

  /** Sends a request and retries it. Returns the reply's text, or null if every attempt failed. */
  async send(
    method: Method,
    url: string,
    text: string,
    { retry = 0, patience = 0, timeout }: Pick<HttpOptions, 'retry' | 'patience' | 'timeout'> = {},
  ): Promise<string | null> {
    let end = Date.now() + patience;
    for (let failed = 1; ; failed++) {
      const reply = await http._httpsend(method, url, { params_text: text, timeout });
      if (reply !== null) return reply;
      if (patience > 0 && http.isCut()) end = Date.now() + patience;
      if (retry !== -1 && failed >= retry && Date.now() >= end) return null;
      await utils.sleep(RETRY_DELAY_MS);
    }
  },

  /** Sends a request once. */
  async _httpsend(
    method: Method,
    url: string,
    { params_text = '', timeout = TIMEOUT_MS }: { params_text?: string; timeout?: number | undefined } = {},
  ): Promise<string | null> {
    const abort = new AbortController();
    const timer = setTimeout(() => abort.abort('timeout'), game.ISAPP === 1 ? APP_TIMEOUT_MS : timeout);
    const get = method === 'GET';
    try {
      const reply = await fetch(get && params_text ? `${url}?${params_text}` : url, {
        method,
        signal: abort.signal,
        ...(!get && { body: params_text, headers: { 'Content-Type': 'application/x-www-form-urlencoded' } }),
      });
      const text = await reply.text();
      if (reply.status === 200) return text;
      log.error(HttpError.StatusNot200, ' status:', reply.status, ' response:', text);
    } catch (error) {
      log.error(HttpError.SendError, error);
    } finally {
      clearTimeout(timer);
    }
    return null;
  },
};
