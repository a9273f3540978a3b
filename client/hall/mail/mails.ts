import type { Mail } from '#client/protocol/webApi.ts';

/** Something that is still to be claimed. */
export const hasReward = ({ isreward, reward }: Mail): boolean => Number(isreward) === 0 && reward.length > 0;

export const isPending = (mail: Mail): boolean => Number(mail.read) === 0 || hasReward(mail);
