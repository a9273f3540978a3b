import type { FriendRecord } from '../core/friend/ManorFriend.ts';

type Order = (a: FriendRecord, b: FriendRecord) => number;

const level = ({ uInfo }: FriendRecord): number => uInfo?.manorLevel ?? 0;
/** 0 while the player is here. */
const left = ({ uInfo }: FriendRecord): number => Number(uInfo?.offTime ?? 0);

export const byLevel: Order = (a, b) => level(b) - level(a) || left(b) - left(a);

/** Who is here, then the player, then the others. */
export const byLastLogin =
  (isOwn: (record: FriendRecord) => boolean): Order =>
  (a, b) => {
    const group = (record: FriendRecord): number => (isOwn(record) ? 1 : left(record) === 0 ? 0 : 2);
    return group(a) - group(b) || left(b) - left(a) || level(b) - level(a);
  };
