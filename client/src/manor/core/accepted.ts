import { toast } from '#client/framework/toast/toast-module.ts';

const CLOSED = -1;

/** What a reply says, if it says yes; else the player hears why not. `refusals` begin with code 1. */
export function accepted<T extends { errCode: number }>(
  reply: { data: T } | null,
  refusals: readonly string[],
  silence?: string,
): T | null {
  if (reply?.data.errCode === 0) return reply.data;
  const code = reply?.data.errCode;
  const why = code === undefined ? silence : code === CLOSED ? '功能未开启!' : refusals[code - 1];
  if (why) toast.show(why);
  return null;
}
