// Events between the parts of the table.

import type { Vec2 } from '#engine';
import type { FeatureValue } from '#protocol/cards.ts';

declare global {
  interface HubEvents {
    // Cards and turns

    /** The raised cards have changed. */
    TOUCH_POKER: [];
    /** Value of the raised cards as a play; 0 when they are none. */
    CHECK_POKER_EFFECT: [tzz: FeatureValue];
    /** The player's own play (1) or pass (0) shows before the server has replied. */
    INITIACIVE_OUT_MYOUT: [round: number];
    /** The player's cards have left the hand: the table draws them. */
    IS_TO_SHOWOUT: [];
    /** The bottom cards have turned over. */
    OVER_JDZ_ANI_UPDATE: [];
    /** The player has opened the hand with the first play. */
    INGAME_OPENDEAL: [];
    /** The bidding has cut the deal short: the hand shows all its cards. */
    ROOM_ON_GAEM_SHOW: [];
    /** A wild game has a landlord: its wild figures show. */
    SHOW_WILD: [];
    /** The sky wild figure has been shown: the deal begins. */
    WILDSKY_TO_POST: [];
    /** Both wild figures have been shown. */
    WILDANI_LASTOVER: [];
    /** Removes all played cards from the table. */
    CLEAR_OUT: [];

    /** The player leaves, and the table's sounds stop. */
    LEAVE_TABLE: [];
    /** Opens the small card of another player beside the seat. */
    SHOW_PLAYER_CARD: [seat: number, at: Vec2];

    // From one hand to the next

    /** The hand ended in a spring. */
    isSpring: [];
    /** An offer after the hand has closed: the result may show. */
    GET_RESULTREWARD_LATER: [];
    /** The next match begins. The model has been cleared. */
    GO_NEXT: [];
    /** A ranked game looks for its next table. */
    NEXT_RANK_MATCH: [];
    /** The next hand of the stamina challenge begins. */
    NEXT_ROUND: [];
    /** The scores of a friend room have changed. */
    FRIENDROOM_REFLASH_DATA: [];

    // Around the cards

    /** Opens or closes the card counter. */
    CONTROL_REMEBER: [];
    /** The top cards hide (false) while the card counter is open, and return (true) when it closes. */
    CONTROL_BOTTOM_AREA: [show: boolean];
    /** A hand begins, and the player's hero has something new. */
    showTheCardThingAni: [];
    /** The player's hero has counted up the multiple: the table shows it again. */
    THECARD_GUANG: [];
    /** The player's hero appears: the table hides its multiple. */
    THECARD_ANI_START: [];
    /** Seconds left to open the jar of won beans; 0 when the time is over. */
    WIN_DOU_LEFT_TIME: [seconds: number];
    HIDE_CHAT: [];
    /** A chat message was sent. The next one may follow after a pause. */
    RECOVER_CHAT: [];
    CLOSE_PROP_TIPS: [];

    // A replay, step by step

    /** The player wants to watch the last hand again. */
    S2C_PLAYBACK_INFO: [];
    /** The replay begins, and ends. */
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
    /** A step back. The seats that played before the current one, latest first; -1 for none. */
    REP_LASTINFO: [{ index1: number; index2: number; index3: number }];
    REP_LASTTIPS: [];
    REP_BACKUPDATE_COEF: [];
    /** The replay is back at its first play. */
    REP_ONEINDEXUPDATE: [];
    REP_REMOVE_POKER: [];
    /** The replay is over: the table shows the ended hand again. */
    REP_OVERPLAY: [];
    /** The replay is over: the table shows the live hand again. */
    REP_RECOVER_OVERREPLAY: [];
  }
}
