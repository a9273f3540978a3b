import { AudioEnum } from '../audio/audio-events.ts';

type AnyRecord = Record<string, any>;

/** A stored switch; null means on. */
type Switch = '1' | '0' | null;

interface PaidOrder {
  uid: number | null;
  id: number;
  orderId: string;
  /** Price in yuan. */
  use: number;
  /** 0: paid from the host's balance. 1: paid with money. */
  callbackType?: number;
}

/**
 * All settings with their defaults. Each name is also the name of the entry on the player's device, so it can't be changed.
 */
export const storageDefaults = {
  test: 0,
  /** Player id of the last login. */
  UID: '' as string | number,
  sexStorage: '',
  /** Rewarded videos watched today. */
  dayTvCount: { time: '', count: 0 },
  /** The last settings of a friend room that the player created. */
  createRoomKey: null as AnyRecord | null,
  isShowSkyGuide: 0,
  passRewardTips: '',
  powerBannerShow: '',
  isSelectPowerBanner: 0,
  powerBannerCloseCount: 0,
  passShow: '',
  newTask: '',
  hallBagGuide: '',
  offlineTips: null as unknown,
  isFirstSkyWild: 0,
  showPowerHallGuide: 0,
  resultBubble: null as unknown,
  resultPassReward: null as unknown,
  isNewPlayer: 0,
  /** The day on which the dialog was last shown. */
  upPoints: '',
  loaclAppHotUpdateUrl: '',
  appHotUpdateUrl: '',
  hotupdate: {} as AnyRecord,
  KsSplashIndex: null as number | null,
  KsSplashType: null as unknown,
  [AudioEnum.MusicStorage]: null as Switch,
  [AudioEnum.SoundStorage]: null as Switch,
  /** When reports were last sent. */
  DotLastTime: '',
  xiaomi_banner_time: null as number | null,
  iosSplash: null as number | null,
  AniIsShow: null as unknown,
  isEyMode: '',
  PowerLogin: 1,
  isShowPropTips: 0,
  PowerResultWin: null as number | null,
  PowerResultLose: null as number | null,
  iosSplashType: null as number | null,
  iosSplashIndex: null as number | null,
  /** 1 once the player has accepted the service agreement. */
  agree: null as number | null,
  /** Token for a login without a password. */
  fastKey: '',
  /** Paid orders, until the server confirms the delivery. */
  paidOrders: [] as readonly PaidOrder[],
  /** Ids of claims, until the server has answered them. */
  openOrders: [] as readonly { uid: number | null; id: string }[],
  hotUpdateTimes: null as number | null,
  isReportOaid: null as number | null,
  localUid: '',
  /** First use of the customer service, and the messages of each player. */
  onLineServices: { frist_open_online_service: null } as {
    frist_open_online_service: number | null;
    [messages: `ONLINE_SERVICE_MESSAGE_${string}`]: unknown;
  },
  dayBankruptcy: {} as AnyRecord,
  /** Cache of remote documents, by key. */
  remoteJsonObj: {} as AnyRecord,
  luckyContinueAni: false,
  luckyContinuationRedDot: { date: '', isClick: 0 },
  lastGameType: 0,
  localDayChange: { date: '', times: 0 },
  updateTipsForTask: '0',
  /** The last hand that ended, and which parts of its result the player has already seen. */
  seenEnd: { hand: '', parts: [] as readonly string[] },
  /** When the page last reloaded because a script had failed to load. */
  restartedAt: 0,
  /** The player who watched a video to get lost beans back and hasn't claimed them yet, and the game type. */
  earnedBeans: { uid: -1, gameType: 0 },
  /** The farm task whose dialogue was last shown. */
  conversation: { uid: -1, taskId: -1 },
  /** Sound switches of the farm. */
  setting: { music: 1, audio: 1 },
  dayPlayCount: { date: '', times: 0 },
  manorGuide: { uid: -1 } as { uid: number; [more: string]: unknown },
  manorGuideStep: [] as unknown[],
  /** Unlocked buildings and items that each player has been shown. */
  manorUnlockTag: [] as { uid: number; bId: number[]; itemId: number[] }[],
  /** Farm guides that were already shown. */
  manorGuideNum: [0],
  manorGuideNpcNum: [0],
  sevenDay: { uid: -1 } as { uid: number; [more: string]: unknown },
  manorFirstPay: { showUI: false, time: '' },
  kgLocal: { code: '', freeCode: '' },
  manorAddSpeedOrderTips: { date: '', tips: 0 },
  CheerRed: 0,
  nobleDailyRedData: { date: '', show: false },
};

type Defaults = typeof storageDefaults;
export interface StorageData extends Defaults {
  /** Created on first use. */
  'viz-device-id'?: string;
  /** Farm helpers that the player has met. */
  [met: `manorGuideNpcNum${number}`]: number[];
}
