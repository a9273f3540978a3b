// Determines the host and channel on which the client runs. All other modules use this.

import { sys } from '#engine';
import { logger } from '#engine/log.ts';
import { ChannelType, PlatformCategory, PlatformType } from '../enums/type.ts';

const log = logger('host');

declare global {
  /** A hosting page can set `isForceDeveloper` to 0, so that its host's own classes are used in a browser. */
  var debugConfig: { isForceDeveloper: number };
}

globalThis.debugConfig ??= { isForceDeveloper: 1 };
export const { debugConfig } = globalThis;

let channel: number | null = null;

export function initChannel(channelId: number): void {
  channel = channelId;
  log.info('channel:', channelId);
}
export const getChannelInit = (): boolean => !!channel;

const isChannel = (...channels: ChannelType[]): boolean => channels.includes(channel as ChannelType);
/** Quick-game runtimes report their vendor as the platform. */
const isPlatform = (name: string): boolean => sys.platform === name;
const isSystem = (name: string): boolean => sys.os.toLowerCase() === name;

export const isNative = (): boolean => sys.isNative;
export const isBrowser = (): boolean => sys.isBrowser;
export const isWeb = isBrowser;
export const isWebDeveloper = (): boolean => isWeb() && debugConfig.isForceDeveloper === 1;
export const isWebKsong = (): boolean => isWeb() && isChannel(ChannelType.Ksong);
export const isWebQQGame = (): boolean => isWeb() && isChannel(ChannelType.QQWeb);
/** Whether this is our own web page, which doesn't need the classes of other hosts. */
export const isOwnPage = (channelId: ChannelType): boolean =>
  isWebDeveloper() && ![ChannelType.Ksong, ChannelType.QQWeb].includes(channelId);

export const isWechatGame = (): boolean => isPlatform('wechatgame') && isChannel(ChannelType.WechatGame);
/** The QQ mini-game has the same platform name as the WeChat one. */
export const isQQGame = (): boolean => isPlatform('wechatgame') && isChannel(ChannelType.QQGame);
export const isOppoRuntime = (): boolean => isPlatform('oppogame');
export const isHuaweiRuntime = (): boolean => isPlatform('huaweigame');
export const isXiaomiRuntime = (): boolean => isPlatform('xiaomigame');
export const isRuntime = (): boolean => isWechatGame() || isOppoRuntime() || isXiaomiRuntime() || isHuaweiRuntime();

export const isAndroid = (): boolean => isNative() && isSystem('android');
export const isHuaweiAndroid = (): boolean => isAndroid() && isChannel(ChannelType.Huawei);
export const isOppoAndroid = (): boolean => isAndroid() && isChannel(ChannelType.OppoShop, ChannelType.OppoAd);
export const isOppoShopAndroid = (): boolean => isAndroid() && isChannel(ChannelType.OppoShop);
export const isVivoAndroid = (): boolean => isAndroid() && isChannel(ChannelType.VivoShop, ChannelType.VivoAd);
export const isVivoShopAndroid = (): boolean => isAndroid() && isChannel(ChannelType.VivoShop);
export const isXiaomiAndroid = (): boolean => isAndroid() && isChannel(ChannelType.Xiaomi);
export const isTovrakAndroid = (): boolean => isAndroid() && isChannel(ChannelType.Tovrak);
export const isIOS = (): boolean => isNative() && isSystem('ios');
export const isWindows = (): boolean => isSystem('windows');
export const isMac = (): boolean => isSystem('macos');
export const isLinux = (): boolean => isSystem('linux');

/** Determined when the program loads, before the channel is known. */
export const category: PlatformCategory = isRuntime()
  ? PlatformCategory.Runtime
  : isWeb()
    ? PlatformCategory.Web
    : isNative()
      ? PlatformCategory.Native
      : PlatformCategory.Unknown;

const PLATFORMS: readonly (readonly [() => boolean, PlatformType])[] = [
  [isWechatGame, PlatformType.WechatGame],
  [isBrowser, PlatformType.Browser],
  [isAndroid, PlatformType.Android],
  [isIOS, PlatformType.IOS],
  [isWindows, PlatformType.Windows],
  [isMac, PlatformType.Mac],
  [isLinux, PlatformType.Linux],
];
/** @outside */
export const platType: PlatformType = PLATFORMS.find(([holds]) => holds())?.[1] ?? PlatformType.Unknown;
