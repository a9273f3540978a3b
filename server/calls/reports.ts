// What clients tell of themselves: moments, failures, events. The log shows failures, and the others to who asks for them.

import { encodeUtils } from '../../client/framework/shared/utils/encode-utils.ts';
import { crc32 } from '../../client/src/framework/BI_report/crc32.ts';
import { DOT_SALT } from '../../client/src/net/http/signatures.ts';
import type { GameServer, Module } from '../server.ts';
import type { WebCall } from '../web.ts';

/** The longest line of one report. */
const LONGEST = 2000;
const TAKEN = { code: 0 };
const REFUSED = { code: 400, msg: 'sign' };

const decode = (text: string): unknown => JSON.parse(Buffer.from(text, 'base64').toString());
const isSigned = ({ query }: WebCall): boolean => query.sign === encodeUtils.encodeMD5(`${query.num}${DOT_SALT}`);

const reports: Module = (server) => {
  const { log } = server;
  const line = (kind: string, report: unknown): string => `${kind} ${JSON.stringify(report)}`.slice(0, LONGEST);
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
      const records = decode(body.param?.[0] ?? '');
      if (Array.isArray(records)) for (const record of records) note('moment', record);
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

/** An upload of analytics events: the last part of the path is the checksum of the body. False when it is damaged. */
export function takeEvents(server: GameServer, path: string, body: string): boolean {
  if (path.split('/').at(-1) !== String(crc32(body))) return false;
  try {
    const records = decode(body);
    if (!Array.isArray(records)) return false;
    for (const record of records) server.log.report(`event ${JSON.stringify(record)}`.slice(0, LONGEST));
    return true;
  } catch {
    return false;
  }
}
