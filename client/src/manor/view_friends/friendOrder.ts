import type { FriendRecord } from '../core/friend/ManorFriend.ts';

type Order = (a: FriendRecord, b: FriendRecord) => number;

const level = ({ uInfo }: FriendRecord): number => uInfo?.manorLevel ?? 0;
/** Last logout; 0 while the friend is online. */
const left = ({ uInfo }: FriendRecord): number => Number(uInfo?.offTime ?? 0);

export const byLevel: Order = (a, b) => level(b) - level(a) || left(b) - left(a);

/** Order: friends who are online, the player, then the others by their last logout. */
export const byLastLogin =
  (isOwn: (record: FriendRecord) => boolean): Order =>
  (a, b) => {
    const group = (record: FriendRecord): number => (isOwn(record) ? 1 : left(record) === 0 ? 0 : 2);
    return group(a) - group(b) || left(b) - left(a) || level(b) - level(a);
  };
