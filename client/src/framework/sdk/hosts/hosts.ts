// Types of the global objects through which mini-games, quick games and host pages call their host. Each exists on its own
// host only. Only what the program uses is declared.

import type { MenuButton } from '#client/core/data/SystemData.ts';

/** Callbacks in the options of a call. */
export type Ends<Result> = {
  success: (result: Result) => void;
  /** Some hosts pass the error's number separately. */
  fail: (error?: unknown, code?: number) => void;
};
type Call<Options, Result = unknown> = (options: Options & Partial<Ends<Result>>) => void;
type Fields = Record<string, unknown>;
type Plain = (...values: never[]) => unknown;

/** An ad drawn by the host. */
export interface HostAd {
  load(): Promise<unknown>;
  show(): Promise<unknown>;
  hide(): Promise<unknown>;
  destroy(): void;
  onLoad(listener: () => void): void;
  offLoad(listener: () => void): void;
  onError(listener: (...error: never[]) => void): void;
  offError(listener: (...error: never[]) => void): void;
  onClose(listener: (result?: { isEnded?: boolean }) => void): void;
  offClose(listener: (result?: { isEnded?: boolean }) => void): void;
  onResize(listener: (size: { width: number; height: number }) => void): void;
}
type MakeAd = (options: object) => HostAd | undefined;

export interface HostModal {
  title: string;
  content: string;
  confirmText?: string;
  showCancel: boolean;
}

/** Used by both mini-games, because the second host supports the same names. Differences are in `QQHost`. */
export interface WechatHost {
  login: Call<{ timeout: number }, { code: string }>;
  checkSession: Call<Fields>;
  getSetting: Call<Fields, Record<string, object | undefined>>;
  authorize: Call<{ scope: string }>;
  getUserInfo: Call<Fields, { encryptedData: string; iv: string }>;
  createUserInfoButton(options: object): { onTap(listener: (reply: UserInfoReply) => void): void; destroy(): void };

  requestMidasPayment: Call<Fields, unknown>;
  setUserCloudStorage: Call<{ KVDataList: { key: string; value: string }[] }>;
  getUserCloudStorage: Call<{ keyList: string[] }, { KVDataList: { key: string; value: string }[] }>;
  getFriendCloudStorage: Call<{ keyList: string[] }, { data: HostFriend[] }>;

  createCustomAd: MakeAd;
  createRewardedVideoAd: MakeAd;

  showShareMenu: Call<{ withShareTicket: boolean; menus: string[] }>;
  onShareAppMessage: Plain;
  onShareTimeline: Plain;
  shareAppMessage(card: object): void;
  setMessageToFriendQuery(options: { shareMessageToFriendScene: unknown }): void;
  onShareMessageToFriend: Plain;
  updateShareMenu: Call<Fields>;
  getShareInfo(options: object): void;
  getGroupEnterInfo(options: object): void;

  getSystemInfoSync(): Record<string, unknown> | undefined;
  getWindowInfo(): object;
  /** Missing in old versions. */
  getMenuButtonBoundingClientRect?(): MenuButton;
  getAppBaseInfo(): object;
  getDeviceInfo(): object;
  getDeviceBenchmarkInfo: Call<Fields, { benchmarkLevel: number; modelLevel: number }>;
  setPreferredFramesPerSecond(rate: number): void;
  getBatteryInfo: Call<Fields, { level: number | string; isCharging: boolean }>;
  getNetworkType: Call<Fields, { networkType: string }>;
  onNetworkStatusChange(listener: (state: { isConnected: boolean; networkType: string }) => void): void;
  triggerGC(): void;

  restartMiniProgram(options: object): void;
  exitMiniProgram(options: object): void;
  onShow: Plain;
  onHide: Plain;
  offShow: Plain;
  offHide: Plain;
  getLaunchOptionsSync(): object;
  getEnterOptionsSync(): object;
  setKeepScreenOn(options: { keepScreenOn: boolean }): void;
  vibrateShort(options: object): void;
  vibrateLong(options: object): void;
  navigateToMiniProgram: Call<Fields>;
  getUpdateManager(): {
    onCheckForUpdate(listener: (result: { hasUpdate: boolean }) => void): void;
    onUpdateReady(listener: () => void): void;
    onUpdateFailed(listener: () => void): void;
    applyUpdate(): void;
  };

  showModal: Call<HostModal, { confirm?: boolean; cancel?: boolean }>;
  setClipboardData(options: { data: string }): void;
  openCustomerServiceConversation: Call<Fields>;
  requestSubscribeMessage: Call<{ tmplIds: string[]; complete: () => void }, Record<string, string>>;
  saveImageToPhotosAlbum: Call<{ filePath: string }>;
  getChannelsLiveInfo: Call<{ finderUserName: string }, LiveInfo>;
  getChannelsLiveNoticeInfo: Call<{ finderUserName: string }, LiveNotice>;
  reserveChannelsLive(options: { noticeId: string }): void;
  openChannelsLive(options: { finderUserName: string; feedId: string; nonceId: string }): void;
  createGameClubButton(options: object): GameClubButton;
  getGameClubData: Call<Fields, ClubData>;

  getRecorderManager(): {
    start(options: object): void;
    stop(): void;
    onStart(listener: () => void): void;
    onStop(listener: (clip: { tempFilePath: string; duration: number }) => void): void;
    onError(listener: (error: unknown) => void): void;
  };
  createInnerAudioContext(): HostSound;

  getFileSystemManager(): {
    unzip: Call<{ zipFilePath: string; targetPath: string }>;
    rmdir: Call<{ dirPath: string; recursive: boolean }>;
    rmdirSync(dirPath: string, recursive: boolean): void;
    readFile: Call<{ filePath: string; encoding: string }, { data: unknown }>;
    readFileSync(filePath: string, encoding: string): unknown;
    writeFile: Call<{ filePath: string; data: unknown; encoding: string }>;
    writeFileSync(filePath: string, data: unknown, encoding: string): void;
  };
  uploadFile: Call<{ url: string; filePath: string; name: string; formData: object }, { data: string }>;
  downloadFile(options: { url: string; filePath: string } & Ends<{ tempFilePath: string }>): {
    onProgressUpdate(listener: (progress: unknown) => void): void;
    offProgressUpdate(listener: (progress: unknown) => void): void;
  };
}

/** Functions that the QQ host names or handles differently. */
export interface QQHost {
  exitMiniProgram(options: object): void;
  showShareMenu: Call<{ withShareTicket: boolean; menus: string[] }>;
  requestMidasPayment: Call<Fields, unknown>;
  subscribeAppMsg: Call<{ tmplIds: string[]; subscribe: boolean }, Record<string, string>>;
  createBannerAd: MakeAd;
  createBlockAd: MakeAd;
  addColorSign: Call<{ complete: (result: unknown) => void }>;
  addRecentColorSign: Call<{ query: string; complete: (result: unknown) => void }>;
  isColorSignExistSync(): boolean;
  saveAppToDesktop: Call<{ complete: (result: unknown) => void }>;
}

/** The quick games of three vendors. Each has only some of these functions. */
export interface QuickGameHost {
  login: Call<Fields, { data?: { token: string; uid: string }; session?: string; appAccountId?: string }>;
  gameLoginWithReal: Call<{ forceLogin: 1; appid: string }, object>;
  pay: Call<Fields, unknown>;
  createPurchaseIntent: Call<Fields, { inAppPurchaseData: string }>;
  obtainOwnedPurchases: Call<Fields, { inAppPurchaseDataList?: string[]; continuationToken?: string }>;
  consumeOwnedPurchase: Call<Fields>;
  createBannerAd: MakeAd;
  createRewardedVideoAd: MakeAd;
  createGameDrawerAd: MakeAd;
  getSystemInfoSync(): Record<string, unknown> | undefined;
  getBatteryInfo: Call<Fields, { level: number | string; isCharging: boolean }>;
  getNetworkType: Call<Fields, { networkType: string }>;
  onNetworkStatusChange(listener: (state: { isConnected: boolean; networkType: string }) => void): void;
  exitApplication(options: object): void;
  onShow: Plain;
  onHide: Plain;
  offShow: Plain;
  offHide: Plain;
  getLaunchOptionsSync?(): object;
  setKeepScreenOn(options: { keepScreenOn: boolean }): void;
  showModal: Call<Fields, { confirm?: boolean; cancel?: boolean }>;
  setClipboardData: Call<{ data: string }>;
}

/** The page in the karaoke app. */
export interface KaraokeHost {
  main: { init(options: object): void; closeWebview(): void };
  account: { login(options: object): Promise<{ code?: string }>; pay(options: object): Promise<unknown> };
  request?: { requestAbTest?(options: object): Promise<{ mapParams?: { abtest?: string | number } }> };
  ui: { callShare(options: { data: object; callback: () => void }): void };
  ad: { preloadAd(options: object): Promise<{ showAd(): Promise<{ success: boolean; message?: string }> }> };
}

export interface UserInfoReply {
  userInfo?: { nickName: string; avatarUrl: string };
  encryptedData?: string;
  iv?: string;
}
export interface HostFriend {
  avatarUrl: string;
  nickname: string;
  openid: string;
  KVDataList: { key: string; value: string }[];
}
export interface LiveInfo {
  /** 2: live now. */
  status: number;
  feedId: string;
  nonceId: string;
}
export interface LiveNotice {
  /** Seconds since 1970. */
  startTime: number;
  reservable: boolean;
  noticeId: string;
}
export interface ClubData {
  signature: string;
  encryptedData: string;
  iv: string;
}
export interface GameClubButton {
  onTap(listener: (event: unknown) => void): void;
  show(): void;
  hide(): void;
  destroy(): void;
}
export interface HostSound {
  src: string;
  play(): void;
  stop(): void;
  destroy(): void;
  onPlay(listener: () => void): void;
  onCanplay(listener: () => void): void;
  onPause(listener: () => void): void;
  onEnded(listener: () => void): void;
  onError(listener: (error: { errCode: number }) => void): void;
}

declare global {
  var wx: WechatHost;
  var qq: QQHost;
  var qg: QuickGameHost;
  var thirdPartyGame: KaraokeHost;
}

/** Calls the host and returns the result; null if it failed. */
export function ask<Result>(
  call: (ends: Ends<Result>) => void,
  failed?: (error: unknown, code?: number) => void,
): Promise<Result | null> {
  return new Promise((resolve) =>
    call({
      success: resolve,
      fail(error, code) {
        failed?.(error, code);
        resolve(null);
      },
    }),
  );
}
/** The error's number, which hosts pass in the error or separately. */
export function errorCode(error: unknown, code?: number): number | undefined {
  const named = error as { errCode?: number; code?: number } | null | undefined;
  return code ?? named?.errCode ?? named?.code;
}

const REPLY_TIMEOUT_MS = 5000;

/** Adds a timeout to a reply that doesn't need the player. Some hosts never reply. Null after the timeout. */
export async function soon<T>(answer: Promise<T>, within = REPLY_TIMEOUT_MS): Promise<T | null> {
  let timer: ReturnType<typeof setTimeout>;
  const late = new Promise<null>((resolve) => (timer = setTimeout(() => resolve(null), within)));
  return Promise.race([answer, late]).finally(() => clearTimeout(timer));
}

/** Calls the host and returns whether it succeeded. */
export async function succeeds(call: (ends: Ends<unknown>) => void): Promise<boolean> {
  return new Promise((resolve) => call({ success: () => resolve(true), fail: () => resolve(false) }));
}
