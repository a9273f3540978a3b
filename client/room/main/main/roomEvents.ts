// What is told to the room as a whole.

declare global {
  interface HubEvents {
    /** The hand ended in a spring. */
    isSpring: [];
    /** The player wants to see the ended hand again. */
    S2C_PLAYBACK_INFO: [];
    /** An offer after the hand is closed: the result may come. */
    GET_RESULTREWARD_LATER: [];
    /** Seconds left of the jar of won beans; 0 once it is over. */
    WIN_DOU_LEFT_TIME: [seconds: number];
    /** The scores of a friend room have changed. */
    FRIENDROOM_REFLASH_DATA: [];
    REP_INGAME_WILDPOKER: [];
    REP_HIDESOMETHING: [];
    REP_SHOWSOMETHING: [];
    HIDE_CHAT: [];
    /** A line was sent: the next one may go out after a while. */
    RECOVER_CHAT: [];
    CLOSE_PROP_TIPS: [];
    /** The next hand of the stamina challenge. */
    NEXT_ROUND: [];
  }
}
export {};
