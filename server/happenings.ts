import type { Work } from './effects.ts';
import type { Player } from './player.ts';
import type { Money } from './purse.ts';

interface PlayedHand {
  gameType: number;
  pattern: number;
  wins: boolean;
  multiple: number;
  /** Beans won or lost, nothing where other money was played for. */
  change: number;
}

/** What some modules tell and others count, all in the same unit of work. */
export interface Happenings {
  /** Paid for something that was ordered on that day: the word of it may come later. */
  paid: { yuan: number; day: number };
  /** Spent so many diamonds. */
  spent: number;
  /** Has more or less money than before. */
  money: { money: Money; before: number; after: number };
  /** Has more or fewer of an item in the bag. */
  moved: { id: number; by: number };
  /** A card works for the player, or longer than before. */
  works: Work;
  /** Has changed his gender: 0 male, 1 female. */
  gender: number;
  /** Gets the answer to a request once more: its number. */
  askedAgain: number;
  /** Is here while a new day begins: its number. */
  newDay: number;
  /** Has saved the wins in a row that the last hand would have ended. */
  streakSaved: null;
  /** Logs in anew, or out: nothing that still comes by the old session is his. */
  sessionEnds: null;
  /** Played a hand to its end at a table of the lobby. */
  played: PlayedHand;
  /** And in a friend room. Tasks ask for both. */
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
