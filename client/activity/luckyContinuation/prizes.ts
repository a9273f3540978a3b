import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import type { Message } from '#protocol/messages.ts';
import { GoodKind } from '#protocol/numbers.ts';

export type Prize = Message<'dayActivity', 'S2C_HYLL_ACTIVITY_INFO'>['rewadPool'][number];

const FIRST_PACK = 400_100;
const LAST_PACK = 400_600;

export const kindOf = ({ type }: { type: number }): number => type || GoodKind.Item;
/** A hero's pack of expressions. */
export const isPack = ({ id }: { id: number }): boolean => id >= FIRST_PACK && id <= LAST_PACK;

export function captionOf(prize: Pick<Prize, 'id' | 'type' | 'cnt' | 'days'>): string {
  const { name } = ConfigMgr.getConfigInfo(kindOf(prize), prize.id, 'headUrl');
  if (!isPack(prize)) return `${name}x${calcValueZh(prize.cnt)}`;
  return `${name}表情包${prize.days > 0 ? `${prize.days}天` : '(永久)'}`;
}
