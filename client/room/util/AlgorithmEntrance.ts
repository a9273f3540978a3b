import type { RoomSettings, Rules } from './rules.ts';
import { NO_RULES, rulesFor } from './rules.ts';

/** Through this the card room reaches the rules of its current game. */
export class AlgorithmEntrance {
  /** One object for the program's life; entering a room changes its operations. */
  static readonly Algorithm: Rules = { ...NO_RULES };

  /** The types of the bomb and joker plays, weakest first. */
  static readonly bombTzzHead: readonly number[] = [41, 51, 61, 71, 81, 91, 101, 111, 121, 131, 141, 151];

  /** Binds the rules of a room; the client hands in its room model, once the game pattern stands in it. */
  static refreshEnter(room: RoomSettings): void {
    Object.assign(AlgorithmEntrance.Algorithm, rulesFor(room));
  }
}
