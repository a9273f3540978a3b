import { AudioEnum } from '../audio/audio-events.ts';

type AnyRecord = Record<string, any>;

/** A yes or no of the settings; absent means yes. */
type Switch = '1' | '0' | null;

interface PaidOrder {
  uid: number | null;
  id: number;
  orderId: string;
  /** Yuan. */
  use: number;
  /** 0 the host's balance covered it, 1 paid. */
  callbackType?: number;
}

/** Every setting with its default. The names are those of the entries on the players' devices. */
export const storageDefaults = {
  test: 0,
  /** The user of the last login. */
  UID: '' as string | number,
  sexStorage: '',
  /** Rewarded videos watched on a day. */
  dayTvCount: { time: '', count: 0 },
  /** The last choices for a room of friends. */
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
  /** The day on which the dialog was shown last. */
  upPoints: '',
  loaclAppHotUpdateUrl: '',
  appHotUpdateUrl: '',
  hotupdate: {} as AnyRecord,
  KsSplashIndex: null as number | null,
  KsSplashType: null as unknown,
  [AudioEnum.MusicStorage]: null as Switch,
  [AudioEnum.SoundStorage]: null as Switch,
  /** When reports were sent last. */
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
  /** 1 once the service agreement was accepted. */
  agree: null as number | null,
  /** Logs in without a password. */
  fastKey: '',
  /** Orders that were paid, until the server has said that their goods are there. */
  paidOrders: [] as readonly PaidOrder[],
  /** What is granted once, until there is an answer. */
  openOrders: [] as readonly { uid: number | null; id: string }[],
  hotUpdateTimes: null as number | null,
  isReportOaid: null as number | null,
  localUid: '',
  /** When customer service was opened first, and each user's messages. */
  onLineServices: { frist_open_online_service: null } as {
    frist_open_online_service: number | null;
    [messages: `ONLINE_SERVICE_MESSAGE_${string}`]: unknown;
  },
  dayBankruptcy: {} as AnyRecord,
  /** Remote documents by their key. */
  remoteJsonObj: {} as AnyRecord,
  luckyContinueAni: false,
  luckyContinuationRedDot: { date: '', isClick: 0 },
  lastGameType: 0,
  localDayChange: { date: '', times: 0 },
  updateTipsForTask: '0',
  /** A hand, by its plays, and what the player has seen of its end. */
  seenEnd: { hand: '', parts: [] as readonly string[] },
  /** When the page has started anew for a script that the browser had given up. */
  restartedAt: 0,
  /** The player whose video has brought back beans that are not claimed yet, and the game that he played. */
  earnedBeans: { uid: -1, gameType: 0 },
  /** The farm task whose conversation was shown last. */
  conversation: { uid: -1, taskId: -1 },
  /** The switches of the farm's settings. */
  setting: { music: 1, audio: 1 },
  dayPlayCount: { date: '', times: 0 },
  manorGuide: { uid: -1 } as { uid: number; [more: string]: unknown },
  manorGuideStep: [] as unknown[],
  /** Buildings and items whose unlocking each user has seen. */
  manorUnlockTag: [] as { uid: number; bId: number[]; itemId: number[] }[],
  /** Farm guides already shown. */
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
  /** Made on first use. */
  'viz-device-id'?: string;
  /** The farm's helpers that a user has met. */
  [met: `manorGuideNpcNum${number}`]: number[];
}
