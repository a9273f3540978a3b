import { serverNow, today } from '#client/core/data/serverTime.ts';
import { apc } from '#client/framework/apc.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { react } from '#client/framework/reactive/react-index.ts';
import {
  isHuaweiRuntime,
  isOppoRuntime,
  isQQGame,
  isWebDeveloper,
  isWebKsong,
  isWebQQGame,
  isWechatGame,
  isXiaomiRuntime,
} from '#client/src/framework/sdk/base/utils/guard.ts';
import type { Message } from '#protocol/messages.ts';
import type { HallData, Vip } from '#protocol/webApi.ts';

declare global {
  interface ApcMembers {
    user: WxUserData;
  }
}

/** A record with 0 for each name. */
const zeros = <K extends string>(...names: K[]) =>
  Object.fromEntries(names.map((name) => [name, 0])) as Record<K, number>;
const amounts = () => zeros('coin', 'fuquan', 'redpacket', 'diamond', 'bloodCoin');

const ORIGINS: readonly (readonly [() => boolean, string])[] = [
  [isWebDeveloper, 'web'],
  [isWechatGame, 'wxmini'],
  [isQQGame, 'qqmini'],
  [isOppoRuntime, 'oppomini'],
  [isHuaweiRuntime, 'hwFast'],
  [isXiaomiRuntime, 'oppoFast'],
  [isWebQQGame, 'qqGameWeb'],
  [isWebKsong, 'ksong'],
];

/** The player who is logged in. */
export class WxUserData {
  uid: number | null = null;
  uname = '';
  /** 1: male. */
  usex = 0;
  uface = '';
  oldface: string | null = null;
  openId = '';
  puid = '';
  session = '';
  token = '';
  openkey = '';
  pf = '';
  wxId = '';
  loginOrigin = '';
  channel?: string;
  isauth = false;

  certification = 1;
  experience = { status: 0, surplus: 0, realTime: 0 };
  /** 0: minor. */
  grow = 1;
  otime = 0;
  iosNewAge = -1;
  needStop = 0;
  noticeMsg = '';

  /** Amounts as the server last reported them, and as the money bars show them. */
  @react updateNewRich = amounts();
  @react userAssetsUi = amounts();

  uvip: Vip['vlevel'] = -1;
  /** In ms since 1970. */
  uvipExpire = 0;
  PrivilegeCardLv = 0;
  grade = { grade: 1, grade_sub: 1, star: 1 };
  titleLevel = 0;
  titlePrint = 0;
  titleSeason = 1;
  /** 1: the season's result still has to be shown. 2: no result. 3: already shown. */
  seasonEnd = 2;

  @react redPointStatus = zeros(
    'turnplate',
    'dailySign',
    'dateTask',
    'mail',
    'hallWelfare',
    'regSign',
    'dailyInvite',
    'vipReward',
    'synTips',
    'ponitRaceTips',
    'pointRaceMyRecord',
    'laiziTaskCount',
    'bounsLottery',
    'returnGift',
    'newPlayerActState',
    'firstPay',
    'newFirstPay',
    'invert',
    'winDou',
    'newSignRed',
    'nobleRed',
    'nobleDailyRed',
    'gameCircle',
    'ripeFields',
  );
  dayFirstShowState = zeros(
    'newplayerGift',
    'dailySign',
    'luckyTurn',
    'redEnvelopCenter',
    'authReward',
    'skyRedPacket',
    'beanscollect',
    'passBanner',
    'gameTask',
    'passRewardTips',
    'powerBanner',
    'qun',
    'returnGift',
    'freeGift',
    'invite',
    'skyWildAct',
    'flashSale',
    'vip',
    'funpack',
  );
  popControl = { luckyTurn: 0, invite: 0 };
  broadcastNotice: string[] = [];
  moreGame: HallData['moreGame'] = [];
  /** In seconds since 1970. */
  returnGiftTime = 0;
  newPlayerActEndTime = 0;
  dayLoginTimes = 0;
  changeToHallTimes = 0;
  dayChangeToHallTimes = 0;
  sceneNum = 0;
  welfare: Record<1 | 2 | 3, number> = { 1: 0, 2: 0, 3: 0 };
  phpSubscrite: { template: string; status: number }[] = [];
  needShareCount: { num: number }[] = [];
  vwSign = { status: 1, res: { appid: '', gameid: 0, icon: '', img: '', path: '' } };
  /** Total paid, in yuan. */
  pamt = 0;
  rewardGetType = 0;
  curFastBtnType = 0;
  quickInfo: Message<'common', 'S2C_QUICK_ALL_INFO'>['qAllInfo'] = [];
  /** `islock`: 0 hidden, 1 shown, 2 unlocked. Id 8 is the blood mode, 9 the new wild mode. */
  unlockQueue = [
    { id: 1, index: 6, lockCount: 1, islock: 0 },
    { id: 2, index: 0, lockCount: 2, islock: 0 },
    { id: 3, index: 0, lockCount: 3, islock: 0 },
    { id: 4, index: 2, lockCount: 4, islock: 0 },
    { id: 5, index: 4, lockCount: 4, islock: 0 },
    { id: 6, index: 2, lockCount: 4, islock: 0 },
    { id: 7, index: 2, lockCount: 8, islock: 0 },
    { id: 8, index: 2, lockCount: 8, islock: 2 },
    { id: 9, index: 2, lockCount: 8, islock: 2 },
  ];

  @react allRechState = 0;
  @react rechWelState = 0;
  @react dayCousumeState = 0;
  @react scoreExchState = 0;
  thingsLevelState = 0;
  thingsTaskState = 0;
  resultRedState = 0;
  multipleLotteryDrawState = false;

  videoAdConfig = [0, 1];
  bannerAdConfig = [0, 1];
  splashAdConfig = [0, 2];
  videoAdIndex = 0;
  bannerAdIndex = 0;
  videoAdType = 0;
  dayTvCount = 1;
  /** How many analytics events are sent together. */
  dotLength = 30;

  verifyCode: number | string = 0;
  roomcloseType = 0;
  borderId = 0;
  bubbleId = 0;
  clockId = 0;
  theCardList: Message<'common', 'S2C_DEFER_INFO'>['gInfo'] = [];
  /** Prices of the emoji packs. */
  emoticonConf: Record<number, Message<'common', 'S2C_CONFIG_PUSH'>['conf'][number]> = {};
  dayPlayCount = 0;

  isNewPlayer: boolean | number = false;
  isNewPlayerNovice: boolean | number = false;
  isCompeleteFirstTask = false;
  kSongRetry = false;
  ksongSPlayer = 0;
  iosClickRecharge = false;

  /** VIP level, or -1 once it has expired. */
  get uvipp(): number {
    return serverNow() >= this.uvipExpire ? -1 : this.uvip;
  }

  getLoginOrigin(): string {
    this.loginOrigin ||= ORIGINS.find(([holds]) => holds())?.[1] ?? 'web';
    return this.loginOrigin;
  }

  /** Kind 3: blood coins. Any other kind: beans. */
  getFinalShowCoin(kind = 1): number {
    return kind === 3 ? this.updateNewRich.bloodCoin : this.updateNewRich.coin;
  }

  get manorGuideNpckey(): `manorGuideNpcNum${number}` {
    return `manorGuideNpcNum${this.uid!}`;
  }

  setDayChangeToHallTimes(): void {
    storage.set('localDayChange', { date: today(), times: this.dayChangeToHallTimes });
  }

  getDayChangeToHallTimes(): number {
    const times = timesToday('localDayChange');
    if (times === null) return 1;
    this.dayChangeToHallTimes = times;
    return times;
  }

  setDayPlayCount(): void {
    storage.set('dayPlayCount', { date: today(), times: this.dayPlayCount });
  }

  /** @outside */
  getDayPlayCount(): void {
    this.dayPlayCount = timesToday('dayPlayCount') ?? 0;
  }
}

/** Today's count, or null if the stored one is from another day. */
function timesToday(key: 'localDayChange' | 'dayPlayCount'): number | null {
  const stored = storage.get(key);
  return stored?.date === today() ? stored.times : null;
}

export let user = new WxUserData();

apc.define('user', { get: () => user, set: (value) => (user = value) });
