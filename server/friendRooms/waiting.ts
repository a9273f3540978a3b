// Waiting times between two hands of a friend room: how long the table waits for each friend before it leaves the friend
// behind, lets a bot sit down, or deals.

/** For a friend who is away, who was slow before the last hand, or who may still take the free seat. */
export const SHORT_WAIT_MS = 20_000;
/** For a friend who is connected but not ready. */
const LONG_WAIT_MS = 60_000;
/** For a single friend, who may have just sent the room's number to the others. */
const ALONE_WAIT_MS = 3 * 60_000;
/** The limit for all waiting, however many friends come and go. */
const LONGEST_WAIT_MS = ALONE_WAIT_MS + LONG_WAIT_MS;

/** What the table knows of each friend. Times are in milliseconds since 1970. */
export interface Friend {
  readonly uid: number;
  /** Null until the friend is ready. */
  readyAt: number | null;
  /** Start of the waiting time for this friend: the arrival or the end of the last hand. */
  waitsSince: number;
  /** Null while the friend is connected. */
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

/** The owner of a new room may be in another app, sharing its number, and keeps the seat. */
const mayBeSharing = ({ uid }: Friend, { isStarted, ownerUid }: WaitingRoom): boolean => !isStarted && uid === ownerUid;

/**
 * When the time limit for the other friends starts. During a series one ready friend is enough. For a new series it takes
 * the owner or two friends, so that a single guest can't send the others away.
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
  // Friends who missed the end of a series have a little longer to come back, as their client still shows the ranking.
  return Math.min(until, (room.isStarted ? awaySince : Math.max(since, awaySince)) + SHORT_WAIT_MS);
}

/** Whether the limit for all waiting is over. Then no further friend can postpone the next hand. */
export const isOverdue = (friends: readonly Friend[], room: WaitingRoom, now: number): boolean =>
  now - hurriesSince(friends, room) >= LONGEST_WAIT_MS;

/**
 * Until when a free seat waits for another friend. Before a series one bot is enough to stop waiting, as bots make room for
 * friends.
 */
function seatWaitsUntil(friends: readonly Friend[], { isStarted, hasBot }: WaitingRoom): number {
  if (isStarted || hasBot) return 0;
  const lastReady = Math.max(...friends.map(({ readyAt }) => readyAt ?? 0));
  return lastReady + (friends.length > 1 ? SHORT_WAIT_MS : ALONE_WAIT_MS);
}

/** The next step at a table between two hands. */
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
