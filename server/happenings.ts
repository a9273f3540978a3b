import type { Work } from './effects.ts';
import type { Player } from './player.ts';
import type { Money } from './purse.ts';

interface PlayedHand {
  gameType: number;
  pattern: number;
  wins: boolean;
  multiple: number;
  /** Beans won or lost; absent where another currency is at stake. */
  change: number;
}

/** Events by which modules tell each other what a player has done. Listeners run in the same unit of work. */
export interface Happenings {
  /** Paid yuan for an order made on this day; the confirmation may come after midnight. */
  paid: { yuan: number; day: number };
  /** Diamonds spent. */
  spent: number;
  /** The amount of a currency has changed. */
  money: { money: Money; before: number; after: number };
  /** The amount of an item in the bag has changed. */
  moved: { id: number; by: number };
  /** A time card was activated or prolonged. */
  works: Work;
  /** The new gender: 0 male, 1 female. */
  gender: number;
  /** A request was retried and its reply repeated: the request's id. */
  askedAgain: number;
  /** A new day has begun while the player is online: the day's number. */
  newDay: number;
  /** A win streak was saved that the last hand would have ended. */
  streakSaved: null;
  /** The player logs in again or out: requests of the earlier session no longer count. */
  sessionEnds: null;
  /** Played a hand to the end at a table of the lobby. */
  played: PlayedHand;
  /** Played a hand to the end in a friend room. Tasks that count hands need both events. */
  playedWithFriends: PlayedHand;
}

type Kind = keyof Happenings;
type Listener<K extends Kind> = (player: Player, what: Happenings[K]) => void;

export class HappeningList {
  private readonly listeners = new Map<Kind, Listener<never>[]>();

  on<K extends Kind>(kind: K, listener: Listener<K>): void {
    this.listeners.set(kind, [...(this.listeners.get(kind) ?? []), listener]);
  }

  tell<K extends Kind>(kind: K, player: Player, what: Happenings[K]): void {
    for (const listener of this.listeners.get(kind) ?? []) (listener as Listener<K>)(player, what);
  }
}
