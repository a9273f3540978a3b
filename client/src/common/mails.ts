import { calculateDaysToExpiration } from '#client/framework/shared/utils/times.ts';
import type { Mail } from '#protocol/webApi.ts';

/** Something that is still to be claimed. */
export const hasReward = ({ isreward, reward }: Mail): boolean => Number(isreward) === 0 && reward.length > 0;

export const isPending = (mail: Mail): boolean => Number(mail.read) === 0 || hasReward(mail);

/** When a mail was sent, seen from a moment in milliseconds. */
export function ageOf({ time }: Mail, now: number): string {
  const days = calculateDaysToExpiration(Number(time), now);
  return days > 0 ? `${days}天前` : '今天';
}
