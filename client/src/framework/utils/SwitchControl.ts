/** Feature switches from the server, mostly set by the login. Numbers are on when they are 1. */
class Switches {
  /** 1: the program is under review, see `isReviewed`. On until the login has set it. */
  varsionShield = 1;
  /** 1: purchases are disabled on Apple devices. Use `maySell` of `client/src/common/selling.ts`. */
  iosShield = 0;
  redirectMini = 0;
  authorize = 0;
  /** Below 2 the shared red packet can be opened. */
  skyShareRed = 0;
  firstPayOpen = 0;
  newFirstPayOpen = 0;
  newFirstPayStatus = 0;
  flashSaleOpen = 0;
  firstPayData: unknown = [];
  powerShow = 0;
  powerLevel = 0;
  skyWildGuideShow = 0;
  skyWildActiveShow = 0;
  skyWildPopShow = 0;
  freeGift = 0;
  freeRedpacket = 0;
  lottery = 0;
  returnGift = 0;
  entityOpen = 0;
  newPlayerWelfareOpen = 0;
  customerCloseOpen = 0;
  adverOpen = { adIntervalTime: 0, banner: 0, interstitial: 0, refresh: 0, bannerCd: 0, lattice: 0 };
  distributeOpen = 0;
  vipTips = 0;
  friendsClose = 0;
  matchOpen = 1;
  liveOpen = 0;
  newYearsDayOpen = 0;
  shengguan = 0;
  invertOpen = 0;
  springWelfare = 0;
  /** The game type of a new player's first quick start. */
  newerGuideType = 10;
  /** The mode promoted on a new day: 1 games with two wild cards, 2 classic, above 2 unchanged. */
  dayFastCrl = 1;
  manorOpen = 0;
  xipaiOpen = 0;
  continueBombOpen = 0;
  newIosMiniGamePayOpen: [mode: number, text: string] = [0, ''];
  gameTypeGuide: [gameType: number, tag: number] = [0, 0];
  isFirstToManor = 0;
  hideAllAdvert = false;
  /** "0" disables all tracking points. */
  dotSwitch = '1';

  // Set by pushes of the game server
  newPlayerAct: boolean | number = false;
  passAcId: number[] = [];
  isShowPowerSupport = false;
  preferenPropOpen = 0;
  dayPropBuyFinish: boolean | number = false;
  luckyContinuation = false;
  winDouOpen = false;
  skyWildPokerOpen = 0;
  skyWildPokerAllFinish = false;

  // Set by the client
  preferenOpen = 0;
  adverDistanceTime = 0;
  freeVipSwitch = 0;
  isShowSecondHallGuide = false;
  skyShareRedLoginClick = false;
  isHaveFlower = false;
  kSongAd = true;
  isNewApp = false;
  isStopServer = false;
  isFirstLogin = true;
  quickBtnHand = 0;
  isClosedGuide = false;

  /**
   * True while the program is under review by a store or host: then offers, events, friend rooms and the farm are hidden.
   * Before a purchase, check `maySell`.
   */
  get isReviewed(): boolean {
    return this.varsionShield === 1;
  }

  /** The discount offers are shown if one of the three is open. */
  checkPrefernOpen(): void {
    this.preferenOpen = this.preferenPropOpen === 1 || this.invertOpen === 1 || this.luckyContinuation ? 1 : 0;
  }
}

export const SwitchControl = new Switches();
