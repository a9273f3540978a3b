import type { Gain, Item } from '#protocol/webApi.ts';

/** Some web calls name beans, coupons and table props by numbers of their own. */
const KINDS: Readonly<Record<number, Pick<Gain, 'rtp' | 'tid'>>> = {
  1: { rtp: 1 },
  50: { rtp: 1 },
  2: { rtp: 2 },
  51: { rtp: 3, tid: 1 },
  53: { rtp: 3, tid: 5 },
  52: { rtp: 3, tid: 6 },
};

export function gainOf({ id, num }: Item): Gain {
  const kind = KINDS[id];
  if (!kind) throw new Error(`item ${id} has no number in web calls`);
  return { ...kind, num };
}
