// What is told to the areas around the cards.

declare global {
  interface HubEvents {
    /** The hand ended in a spring. */
    isSpring: [];
    /** Opens or closes the card counter. */
    CONTROL_REMEBER: [];
    /** The card counter opens (false) or closes (true) over the top cards. */
    CONTROL_BOTTOM_AREA: [show: boolean];
    /** The own things of the box before a hand may move. */
    showTheCardThingAni: [];
    /** A ranked game looks for its next table. */
    NEXT_RANK_MATCH: [];
    /** The player wants to see the ended hand again. */
    S2C_PLAYBACK_INFO: [];
    /** A general's card lights up, and begins to move. */
    THECARD_GUANG: [];
    THECARD_ANI_START: [];

    // A replay, step by step

    /** It begins, and it is over. */
    REP_HIDESOMETHING: [];
    REP_SHOWSOMETHING: [];
    /** A seat has called, doubled or played. */
    REP_UPDATETIPS: [];
    REP_UPDATETHINK: [];
    REP_LASTTIPS: [];
    REP_S2C_UPDATE_COEF: [];
    /** The same, one step back. */
    REP_BACKUPDATE_COEF: [];
  }
}
export {};
