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
    /** The bidding cut the deal short: the hand shows all its cards. */
    ROOM_ON_GAEM_SHOW: [];
    /** The landlord is known in a wild game: show its wild figures. */
    SHOW_WILD: [];
    /** The sky wild is shown: deal. */
    WILDSKY_TO_POST: [];
    /** Both wild figures are shown. */
    WILDANI_LASTOVER: [];
    /** The seats' played cards go off the table. */
    CLEAR_OUT: [];

    // A replay, step by step

    REP_S2C_START_GAME: [];
    REP_S2C_OVER_JDZ: [];
    REP_STOPPOST: [];
    REP_UPDATEPOKER: [];
    /** A step back: the seat whose play is the latest now, and those after it; -1 none. */
    REP_LASTINFO: [{ index1: number; index2: number; index3: number }];
    REP_ONEINDEXUPDATE: [];
    REP_REMOVE_POKER: [];
    REP_INGAME_BOTTOMPOKER: [];
    REP_OVERPLAY: [];
    /** The live table is back. */
    REP_RECOVER_OVERREPLAY: [];
  }
}
