// What the parts of the table tell each other.
import type { FeatureValue } from '#client/protocol/cards.ts';

declare global {
  interface HubEvents {
    /** On to the next match: the model is clear. */
    GO_NEXT: [];
    /** The raised cards have changed. */
    TOUCH_POKER: [];
    /** What the raised cards are worth as a play, 0 none. */
    CHECK_POKER_EFFECT: [tzz: FeatureValue];
    /** The own play or pass is shown before the server has answered: 1 a play, 0 a pass. */
    INITIACIVE_OUT_MYOUT: [round: number];
    /** The own cards have flown out of the hand: draw them on the table. */
    IS_TO_SHOWOUT: [];
    /** The bottom cards have turned over. */
    OVER_JDZ_ANI_UPDATE: [];
    /** The player has opened the hand with the first play. */
    INGAME_OPENDEAL: [];
  }
}
