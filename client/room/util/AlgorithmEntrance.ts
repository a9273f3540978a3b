import type { RoomSettings, Rules } from './rules.ts';
import { NO_RULES, rulesFor } from './rules.ts';

/** Gives the card room the rules of its current game. */
export class AlgorithmEntrance {
  /** One object for the program's life. Entering a room replaces its functions. */
  static readonly Algorithm: Rules = { ...NO_RULES };

  /** Types of bombs and joker plays, weakest first. */
  static readonly bombTzzHead: readonly number[] = [41, 51, 61, 71, 81, 91, 101, 111, 121, 131, 141, 151];

  /** Takes over the rules of a room. The client passes its room model, whose game pattern must be known. */
  static refreshEnter(room: RoomSettings): void {
    Object.assign(AlgorithmEntrance.Algorithm, rulesFor(room));
  }
}
