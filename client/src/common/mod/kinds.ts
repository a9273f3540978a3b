// Numbers and keys on which the lobby, the room, the server and the host agree.

/** `GamePattern` by its other name. @outside */
export enum E_GAME_TYPE {
  RANK = 0,
  CLASSIC = 1,
  WILD = 2,
  BLOOD = 3,
  NEWWILD = 4,
  FOUR = 5,
  RUSH = 6,
  ContinueBomb = 7,
  ROOM = 10,
  Match = 30,
}

/** The same for the mode that is selected in the lobby. @outside */
export enum SelectPattern {
  classic = 1,
  wild = 2,
  four = 5,
  blood = 3,
  rush = 6,
  newWild = 4,
  continueBomb = 7,
}

export enum GameConfig {
  MatchTime = 10_000,
  ShowRepairTime = 8,
  /** Milliseconds before the last cards play themselves. */
  DrivenOutPokerTime = 1000,
}

/** What a report of a daily task names. */
export enum DotDateTask {
  dailysign = 1,
  luckyturn,
  lookcard,
  bankrupt,
  luckybox,
  getticket,
  water,
  ranklist,
  dailyshare,
  dailywatch,
  dailerecharge,
  daileinvitationfriend,
  roomdailyshare,
  continuewin,
  gradeprotect,
  friendplay,
  rankResShare,
  roomfreeCoin,
  nolose,
  windouble,
  maxwin,
  dateTask,
  patchsign,
  freeFuquan,
  shareGetRemeber,
  shareGetSuperDouble,
  dailySignReward,
  friendHelpFuquan,
  millionBean,
  giveBeans,
  sysnthesisGetSpeed,
  sysnthesisGetLuckyUp,
  sysnthesisOffLine,
  sysnthesisLuckyDrawDouble,
  sysnthesisCreate,
  sysnthesisFlyLight,
  sysnthesisBoxTv,
  sysnthesisMallTv,
  sysnthesisSpecialOfferTv,
  theCard,
  newDateTask,
  multiplLottery,
}

/** Where the app shows a rewarded video. @outside */
export enum RewardVideoAPP {
  none,
  dailysign,
  patchsign,
  bounsVideo,
  dailyShareVideo,
  dailyWatchVideo,
  dateTaskVideo,
  luckyBoxVideo,
  freeCoinVideo,
  protectVideo,
  luckyTurnVideo,
  rewardOneVideo,
  rewardTwoVideo,
  rewardThreeVideo,
  rewardFourVideo,
  standAreaVideo,
  bankRuptVideo,
  resultpwVideo,
  resultPanelVideo,
  freeFuquan,
  dailysignDirect,
}

/** Jobs that are cut into frames. @outside */
export enum framingDoKey {
  shopItem = 'shopItem',
  gameResult = 'gameResult',
  chat = 'chat',
  openRoomDialog = 'openRoomDialog',
}

/** Stages of the start-up, in their order, for the host's report. */
export enum WxSceneReport {
  ToMainScene = 1005,
  LoadLoginUi,
  ToLoginUi,
  PhpLoginStart,
  PhpLoginFinish,
  LoadProto,
  LoadFourSrc,
  ServerLoginStart,
  ServerLoginFinish,
  LoadAssets,
  OldPlayer,
  NewPlayer,
  PlayerRecover,
  ToHall,
  ToRoom,
}
