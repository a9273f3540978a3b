export const PlatformCategory = { Native: 'native', Runtime: 'runtime', Web: 'web', Unknown: 'unknown' } as const;
export type PlatformCategory = (typeof PlatformCategory)[keyof typeof PlatformCategory];

export const PlatformType = {
  Browser: 'browser',
  WechatGame: 'wechatgame',
  IOS: 'ios',
  Android: 'android',
  Windows: 'windows',
  Linux: 'linux',
  Mac: 'mac',
  HarmonyOS: 'harmony',
  OpenHarmony: 'openharmony',
  Unknown: 'unknown',
} as const;
export type PlatformType = (typeof PlatformType)[keyof typeof PlatformType];

export const OS = {
  Unknown: 'unknown',
  IOS: 'ios',
  Android: 'android',
  Windows: 'windows',
  Linux: 'linux',
  Mac: 'mac',
  HarmonyOS: 'harmony',
  OpenHarmony: 'openharmony',
} as const;
export type OS = (typeof OS)[keyof typeof OS];

/** The distribution channels with a name. A few builds have numbers without one. */
export enum ChannelType {
  OppoShop = 673,
  OppoAd = 761,
  VivoShop = 672,
  VivoAd = 778,
  Huawei = 671,
  Ios = 536,
  Tovrak = 537,
  Xiaomi = 773,
  Twothree = 774,
  Kuaishou = 781,
  OppoRuntime = 785,
  HuaWeiRuntime = 786,
  WechatGame = 734,
  QQGame = 754,
  QQWeb = 789,
  Ksong = 814,
  Steam = 816,
}

/** Another channel of the web version of QQ. There the server reports payments. */
export const QQ_WEB_TOO = 809;

/** Channels whose hosts require that names of other players are filtered. */
export const FILTERS_NAMES: readonly number[] = [ChannelType.QQWeb, QQ_WEB_TOO];

/** Channels whose hosts have no share function. */
export const WITHOUT_SHARES: readonly number[] = [
  ChannelType.OppoRuntime,
  ChannelType.HuaWeiRuntime,
  787,
  ChannelType.QQWeb,
  QQ_WEB_TOO,
  ChannelType.Ksong,
];

/** Channels whose hosts have no videos. */
export const WITHOUT_VIDEOS: readonly number[] = [787, ChannelType.QQWeb, QQ_WEB_TOO];
