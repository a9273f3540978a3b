// Events that the push handlers emit, mostly named like the message. Seats are counted from the player: 0 is the player, 1
// plays next, -1 isn't at the table. The models are up to date when listeners run.

import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';

type Seat = number;

declare global {
  interface HubEvents {
    // Matchmaking and seats

    /** The answer to a match request, which may be a refusal, and its game type. */
    S2C_ENTER_MATCH: [data: Message<'common', 'S2C_ENTER_MATCH'>, gameType: number];
    S2C_SOMEONE_MATCH: [Seat];
    S2C_SOMEONE_ENTERROOM: [Seat];
    S2C_SOMEONE_QUIT: [Seat];
    S2C_QUITROOM: [];
    S2C_CANCEL_MATCH: [];
    S2C_VIZ_PREPARE: [uid: number];
    /** The table is ready for the next hand. */
    NEXT_GAME: [];
    HIDE_RESULTPANEL: [];

    // Deal, bidding and doubling

    /** 0: a new hand. Otherwise the cards are dealt again. */
    S2C_START_GAME: [isFirst: number];
    S2C_WHO_FIRST: [];
    /** Undefined for a bid by points. */
    S2C_JDZ: [data?: Message<'common', 'S2C_JDZ'>];
    S2C_OVER_JDZ: [];
    /** Nobody has called for landlord, so the cards are dealt again. */
    AGAIN_POST: [];
    S2C_OPEN_DEAL: [];
    S2C_MULTIPLE: [Seat];
    /** The player's own multiple has changed. */
    S2C_UPDATE_COEF: [];
    S2C_MULTIPLE_INFO: [];
    S2C_REMEMBERCARD_INFO: [];

    // Plays

    S2C_FIRST_OUTCARDS: [];
    S2C_CARDS_OUT: [data: Message<'common', 'S2C_CARDS_OUT'>];
    /** The player's own play was refused or got lost: the cards go back into the hand. */
    S2C_CARDS_OUT_FAIL: [];
    /** The next turn has begun. */
    NEXT: [];
    /** In blood mode, replaces `NEXT` once a single player is left. */
    BLOOD_THELASTOUT: [];
    /** A play with an animation. */
    OUTCARD_ANIM: [Seat, tzz: FeatureValue, cards: CardCode[]];
    /** Selects exactly these cards in the hand. */
    PICK_POKER: [cards: readonly CardCode[]];
    S2C_SOMEONE_AUTO: [Seat];
    /** Kind of the chat message. */
    S2C_CHAT: [type: number];
    S2C_AUTHORIZE: [Seat];
    S2C_ALL_PLAY_USE_SKIN: [];
    S2C_EMOTICON_INFO: [];
    S2C_GENERAL_USESKILL: [Seat, cid: number, skill: number];
    S2C_GROUP_SKILL_INFO: [Seat, gid: number];
    HIDE_PLAYER_CARDCOUNT: [Seat];

    // End of a hand

    /** True: in a friend room. */
    S2C_END_GAME: [isFriendRoom?: true];
    REFLASH_PROP: [];
    HIDE_REMEBER: [];
    S2C_TITLE_SCORE: [];
    S2C_UPDATE_SCORE: [];
    S2C_TITLE_INFO: [];
    S2C_EY_MODE_UPDATE_SCORE: [];
    S2C_EY_ENDGAME_INFO: [];
    S2C_TASK_INFO_TIPS: [];

    /** The running hand has been restored after a reconnect. */
    S2C_RECOVER_GAME: [];

    // Friend rooms

    NO_MONEY_CREATE_ROOM: [];
    S2C_ENTER_ROOMCARD: [errCode: number];
    S2C_VOTE_CLOSE_ROOM: [];
    S2C_VOTE_CLOSE_ROOM_RESULT: [];
    S2C_RECORD_INFO: [];
    FRIENDROOM_SHOW_CHEER: [id: number, uid: number];

    // Blood mode

    S2C_CHANGE_MOMEY: [data: Message<'xl', 'S2C_CHANGE_MONEY'>];
    S2C_FLOWINGWATER: [];
    S2C_BANKRUPTCY: [];
    S2C_GIVEUP: [];
    S2C_ONE_END_GAME: [Seat];
    S2C_GAME_RECOVERY: [];

    // Props, money and offers

    S2C_PUSH_PROP_INFO: [data: Message<'common', 'S2C_PUSH_PROP_INFO'>];
    S2C_PROP_USE_INFO: [type: number];
    S2C_ROOM_CANBUY_PROP_INFO: [];
    S2C_REDPACKET: [];
    S2C_SHOW_LUCKY_REWARD: [];
    S2C_GET_LUCKY_REWARD: [data: Message<'common', 'S2C_GET_LUCKY_REWARD'>];
    S2C_BANKRUPT_INFO: [];
    /**
     * Money of any player at the table, by seat (the message has the player's id instead). For the player's own money, use
     * `purse.ts`.
     */
    S2C_UPDATE_MONEY: [Seat, type: number, change: number];
    S2C_GET_PROP: [data: Message<'common', 'S2C_GET_PROP'>];
    S2C_ADD_REWARD: [data: Message<'common', 'S2C_ADD_REWARD'>];

    // Account and lobby

    S2C_USERINFO: [data: Message<'common', 'S2C_USER_INFO'>];
    S2C_ROOM_ID: [data: Message<'nuvocom', 'S2C_ROOM_ID'>];
    FLESH_TITLE: [];
    /** A new day has begun: daily gifts and counters start again. */
    NEW_DAY: [];
    S2C_NOTIFY_CLIENT_RESTART: [data: Message<'common', 'S2C_NOTIFY_CLIENT_RESTART'>];
    /** Goods were paid for through the web API. */
    S2C_PHP_INFO: [toolid: number];
    S2C_EMAIL_NOTICE: [];
    S2C_QUICK_ALLINFO: [true];
    S2C_UNLOCK_INFO: [];
    NAME_COLOR: [];
    S2C_CHANGE_NAME: [];
    S2C_CHANGE_SEX: [];
    S2C_CHANGE_SKIN: [];

    // Stamina challenge and activities

    S2C_ENERGY_INFO: [];
    S2C_REQUEST_START_CHALLENGE: [data: Message<'energy', 'S2C_REQUEST_START_CHALLENGE'>];
    S2C_EY_MATCH_REQUEST: [data: Message<'energy', 'S2C_EY_MATCH_REQUEST'>];
    S2C_CONFIRM_CHALLENGE: [data: Message<'energy', 'S2C_CONFIRM_CHALLENGE'>];
    S2C_EY_EASTER_RESULT: [data: Message<'energy', 'S2C_EY_EASTER_RESULT'>];
    S2C_EYSHOP_BUY: [data: Message<'energy', 'S2C_EYSHOP_BUY'>];
    S2C_END_TITLE_INFO: [data: Message<'energy', 'S2C_END_TITLE_INFO'>];
    S2C_ACTIV_REDDOT_TIP: [];
    UPDATE_SKY_WILD_POKER_DATA: [data: Message<'dayActivity', 'S2C_TDLZ_ACT_PROGRESS'>];
    S2C_YJG_HOME_INFO: [data: Message<'dayActivity', 'S2C_YJG_HOME_INFO'>];
    S2C_ACTIVITY_REWARD: [data: Message<'dayActivity', 'S2C_RECHARGE_REWARD'>];
    S2C_ACTIV_RECHARGE_REWARD: [data: Message<'dayActivity', 'S2C_ACTIV_RECHARGE_REWARD'>];
    S2C_DAY_RECHARGE_REWARD: [data: Message<'dayActivity', 'S2C_DAY_RECHARGE_REWARD'>];
    S2C_ACTIV_CONSUME_REWARD: [data: Message<'dayActivity', 'S2C_ACTIV_CONSUME_REWARD'>];
    S2C_EXCHANGE_INFO: [data: Message<'exchange', 'S2C_EXCHANGE_INFO'>];
    S2C_SCORE_EXCHANGE_INFO: [data: Message<'exchange', 'S2C_SCORE_EXCHANGE_INFO'>];
    S2C_USE_KNAPSACK: [data: Message<'knapsack', 'S2C_USE_KNAPSACK'>];
    S2C_DO_WIN_LOTTERY: [];
  }
}
