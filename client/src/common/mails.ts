import { calculateDaysToExpiration } from '#client/framework/shared/utils/times.ts';
import type { Mail } from '#protocol/webApi.ts';

/** Whether the mail has a reward that isn't claimed yet. */
export const hasReward = ({ isreward, reward }: Mail): boolean => Number(isreward) === 0 && reward.length > 0;

export const isPending = (mail: Mail): boolean => Number(mail.read) === 0 || hasReward(mail);

/** Age of a mail at a time in ms. */
export function ageOf({ time }: Mail, now: number): string {
  const days = calculateDaysToExpiration(Number(time), now);
  return days > 0 ? `${days}天前` : '今天';
}
