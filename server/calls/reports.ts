// What clients report: moments, errors and analytics events. The log shows errors, and the rest only on request.

import { crc32, DOT_SALT, encodeUtils } from '#client/forServer/signatures.ts';
import type { GameServer, Module } from '../server.ts';
import type { WebCall } from '../web.ts';

const MAX_REPORT_LENGTH = 2000;
const TAKEN = { code: 0 };
const REFUSED = { code: 400, msg: 'sign' };

const line = (kind: string, report: unknown): string => `${kind} ${JSON.stringify(report)}`.slice(0, MAX_REPORT_LENGTH);
/** The lines of a report; null if it is damaged. */
function linesOf(kind: string, text = ''): string[] | null {
  try {
    const records: unknown = JSON.parse(Buffer.from(text, 'base64').toString());
    return Array.isArray(records) ? records.map((record) => line(kind, record)) : null;
  } catch {
    return null;
  }
}
const isSigned = ({ query }: WebCall): boolean => query.sign === encodeUtils.encodeMD5(`${query.num}${DOT_SALT}`);

const reports: Module = (server) => {
  const { log } = server;
  const note = (kind: string, report: unknown): void => log.report(line(kind, report));
  const signed =
    (take: (call: WebCall) => void) =>
    (call: WebCall): typeof TAKEN | typeof REFUSED => {
      if (!isSigned(call)) return REFUSED;
      take(call);
      return TAKEN;
    };

  server.web.onPlain({
    'dot/wxDot': signed(({ body }) => {
      for (const moment of linesOf('moment', body.param?.[0]) ?? []) log.report(moment);
    }),
    'dot/errorDot': signed(({ body }) => log.info(line('failure', body))),
    'dot/channelDot': signed(({ query }) => note('channel', query.channel)),
    'dot/hwActivate': signed(({ query }) => note('activation', query.diceid)),
    'ErrSend.index'({ body }) {
      log.info(line('error', Buffer.from(String(body.data), 'base64').toString()));
      return TAKEN;
    },
  });
};
export default reports;

/**
 * Accepts an upload of analytics events. The last part of the path is the checksum of the body; false if it doesn't match.
 */
export function takeEvents(server: GameServer, path: string, body: string): boolean {
  const events = path.split('/').at(-1) === String(crc32(body)) ? linesOf('event', body) : null;
  for (const event of events ?? []) server.log.report(event);
  return events !== null;
}
