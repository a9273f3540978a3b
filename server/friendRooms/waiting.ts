// Who waits for whom between two hands of a friend room, and for how long.

/** Wait for a friend who is away, who was slow before the last hand, or who may take the free seat. */
export const SHORT_WAIT_MS = 20_000;
/** Wait for a friend who is here and not ready. */
const LONG_WAIT_MS = 60_000;
/** A friend who is alone may just have sent the room's number to the others. */
const ALONE_WAIT_MS = 3 * 60_000;
/** No wait is longer, however many friends come and go. */
const LONGEST_WAIT_MS = ALONE_WAIT_MS + LONG_WAIT_MS;

/** What the table knows of each friend who sits there. Times are in milliseconds since 1970. */
export interface Friend {
  readonly uid: number;
  /** Null until the friend is ready. */
  readyAt: number | null;
  /** Since when the others wait for this friend: the arrival, or the end of the last hand. */
  waitsSince: number;
  /** Null for a friend who is here. */
  awaySince: number | null;
  wasSlow: boolean;
}

export interface WaitingRoom {
  readonly isStarted: boolean;
  readonly ownerUid: number;
  readonly hasFreeSeat: boolean;
  readonly hasBot: boolean;
}

export type Step =
  | { what: 'wait'; until: number }
  | { what: 'leave behind'; uid: number }
  | { what: 'bot' }
  | { what: 'hand' };

/** The owner shares the room's number in another app meanwhile, and keeps the room. */
const mayBeSharing = ({ uid }: Friend, { isStarted, ownerUid }: WaitingRoom): boolean => !isStarted && uid === ownerUid;

/**
 * Since when the others have to hurry. In a series that is so once one friend is ready. A new series takes its owner, or two
 * friends: one guest sends nobody home.
 */
function hurriesSince(friends: readonly Friend[], room: WaitingRoom): number {
  const ready = friends.flatMap(({ readyAt, awaySince }) => (readyAt === null || awaySince !== null ? [] : readyAt));
  const [first = Infinity, second = Infinity] = ready.toSorted((a, b) => a - b);
  if (room.isStarted) return first;
  const owner = friends.find(({ uid }) => uid === room.ownerUid);
  const decidesAt = owner?.readyAt ?? (owner?.awaySince ?? Infinity) + LONGEST_WAIT_MS;
  return Math.min(second, Math.max(first, decidesAt));
}

function waitsUntil(friend: Friend, room: WaitingRoom, since: number): number {
  const { waitsSince, awaySince, wasSlow } = friend;
  const until = Math.max(since, waitsSince) + (room.isStarted && wasSlow ? SHORT_WAIT_MS : LONG_WAIT_MS);
  if (awaySince === null || mayBeSharing(friend, room)) return until;
  // Friends who missed the end of a series find their seat, and who has won, a little longer.
  return Math.min(until, (room.isStarted ? awaySince : Math.max(since, awaySince)) + SHORT_WAIT_MS);
}

/** Nobody who comes puts off the next hand any more. */
export const isOverdue = (friends: readonly Friend[], room: WaitingRoom, now: number): boolean =>
  now - hurriesSince(friends, room) >= LONGEST_WAIT_MS;

/** Bots make room for friends who come later, so they take a free seat soon. */
function seatWaitsUntil(friends: readonly Friend[], { isStarted, hasBot }: WaitingRoom): number {
  if (isStarted || hasBot) return 0;
  const lastReady = Math.max(...friends.map(({ readyAt }) => readyAt ?? 0));
  return lastReady + (friends.length > 1 ? SHORT_WAIT_MS : ALONE_WAIT_MS);
}

/** What comes next at a table without a running hand. */
export function nextStep(friends: readonly Friend[], room: WaitingRoom, now: number): Step {
  const since = hurriesSince(friends, room);
  const longest = since + LONGEST_WAIT_MS;
  const late = friends.filter(({ readyAt }) => readyAt === null);
  const sharing = friends.filter((friend) => friend.awaySince !== null && mayBeSharing(friend, room));
  const ends = [...late, ...sharing].map((friend) => waitsUntil(friend, room, since));
  const until = Math.min(longest, Math.max(since, ...ends));
  if (now < until) return { what: 'wait', until };
  if (late.length > 0 && !room.isStarted) return { what: 'leave behind', uid: late[0]!.uid };
  if (!room.hasFreeSeat) return { what: 'hand' };
  const free = Math.min(longest, seatWaitsUntil(friends, room));
  return now < free ? { what: 'wait', until: free } : { what: 'bot' };
}
