/** What the server lets the client show. The login sets most of it; numbers are on when they are 1. */
class Switches {
  /** 1: under review, see `isReviewed`. On until the login says otherwise. */
  varsionShield = 1;
  /** 1: nothing is sold on Apple's devices. Ask `maySell` of `client/src/common/selling.ts`. */
  iosShield = 0;
  redirectMini = 0;
  authorize = 0;
  /** Below 2 the shared red packet may still be opened. */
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
  /** Quick-start type of a newcomer's first game. */
  newerGuideType = 10;
  /** Mode of a new day: 1 sky-and-floor wild, 2 classic, above 2 as it was. */
  dayFastCrl = 1;
  manorOpen = 0;
  xipaiOpen = 0;
  continueBombOpen = 0;
  newIosMiniGamePayOpen: [mode: number, text: string] = [0, ''];
  gameTypeGuide: [gameType: number, tag: number] = [0, 0];
  isFirstToManor = 0;
  hideAllAdvert = false;
  /** "0" drops every tracking point. */
  dotSwitch = '1';

  // By pushes of the game server
  newPlayerAct: boolean | number = false;
  passAcId: number[] = [];
  isShowPowerSupport = false;
  preferenPropOpen = 0;
  dayPropBuyFinish: boolean | number = false;
  luckyContinuation = false;
  winDouOpen = false;
  skyWildPokerOpen = 0;
  skyWildPokerAllFinish = false;

  // By the client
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

  /** Whoever reviews the program sees no offers, events, friend rooms or farm. Before the player is led to pay, ask `maySell`. */
  get isReviewed(): boolean {
    return this.varsionShield === 1;
  }

  /** The discount offers show when one of the three is open. */
  checkPrefernOpen(): void {
    this.preferenOpen = this.preferenPropOpen === 1 || this.invertOpen === 1 || this.luckyContinuation ? 1 : 0;
  }
}

export const SwitchControl = new Switches();
