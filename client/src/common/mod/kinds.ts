// Numbers and keys shared with the server and the host.

/** Another name for `GamePattern`. @outside */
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

/** The same for the mode selected in the lobby. @outside */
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
  /** Delay in ms before the last cards are played automatically. */
  DrivenOutPokerTime = 1000,
}

/** Daily tasks in reports. */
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

/** Places where the native app shows a rewarded video. @outside */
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

/** Keys of jobs that are spread over several frames. @outside */
export enum framingDoKey {
  shopItem = 'shopItem',
  gameResult = 'gameResult',
  chat = 'chat',
  openRoomDialog = 'openRoomDialog',
}

/** Steps of the start in order, for the host's report. */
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
