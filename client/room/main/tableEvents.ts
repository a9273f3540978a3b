// Events between the parts of the table.

import type { Vec2 } from '#engine';
import type { FeatureValue } from '#protocol/cards.ts';

declare global {
  interface HubEvents {
    // Cards and turns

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

    /** The player goes: the table falls silent. */
    LEAVE_TABLE: [];
    /** The small card of another player, beside the seat. */
    SHOW_PLAYER_CARD: [seat: number, at: Vec2];

    // From one hand to the next

    /** The hand ended in a spring. */
    isSpring: [];
    /** An offer after the hand is closed: the result may come. */
    GET_RESULTREWARD_LATER: [];
    /** On to the next match: the model is clear. */
    GO_NEXT: [];
    /** A ranked game looks for its next table. */
    NEXT_RANK_MATCH: [];
    /** The next hand of the stamina challenge. */
    NEXT_ROUND: [];
    /** The scores of a friend room have changed. */
    FRIENDROOM_REFLASH_DATA: [];

    // Around the cards

    /** Opens or closes the card counter. */
    CONTROL_REMEBER: [];
    /** The card counter opens (false) or closes (true) over the top cards. */
    CONTROL_BOTTOM_AREA: [show: boolean];
    /** The own things of the box before a hand may move. */
    showTheCardThingAni: [];
    /** A general's card lights up, and begins to move. */
    THECARD_GUANG: [];
    THECARD_ANI_START: [];
    /** Seconds left of the jar of won beans; 0 once it is over. */
    WIN_DOU_LEFT_TIME: [seconds: number];
    HIDE_CHAT: [];
    /** A line was sent: the next one may go out after a while. */
    RECOVER_CHAT: [];
    CLOSE_PROP_TIPS: [];

    // A replay, step by step

    /** The player wants to see the ended hand again. */
    S2C_PLAYBACK_INFO: [];
    /** It begins, and it is over. */
    REP_HIDESOMETHING: [];
    REP_SHOWSOMETHING: [];
    REP_S2C_START_GAME: [];
    REP_STOPPOST: [];
    /** A seat has called, doubled or played. */
    REP_UPDATETIPS: [];
    REP_UPDATETHINK: [];
    REP_S2C_UPDATE_COEF: [];
    REP_S2C_OVER_JDZ: [];
    REP_UPDATEPOKER: [];
    REP_INGAME_BOTTOMPOKER: [];
    REP_INGAME_WILDPOKER: [];
    /** A step back: the seats before the one whose play is the latest now, from that one on; -1 none. */
    REP_LASTINFO: [{ index1: number; index2: number; index3: number }];
    REP_LASTTIPS: [];
    REP_BACKUPDATE_COEF: [];
    /** Back at the first play. */
    REP_ONEINDEXUPDATE: [];
    REP_REMOVE_POKER: [];
    /** The ended hand is back on the table. */
    REP_OVERPLAY: [];
    /** The live hand is back on the table. */
    REP_RECOVER_OVERREPLAY: [];
  }
}
