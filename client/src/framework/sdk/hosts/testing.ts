// Simulated host apps for tests. Each has the functions of the real host, and replies later, in the same order and with no
// more than the host guarantees. These functions run in the page before the program, so they can only use `globalThis.play`
// and nothing else of this file.

/** The callbacks in the options of a host call. */
interface Ends {
  success?: (result?: unknown) => void;
  fail?: (error?: unknown, code?: number) => void;
  complete?: () => void;
}
/**
 * `refusing`: refuses each call at first. `silent`: doesn't reply at first. `poor`: lacks everything that some devices lack,
 * such as a safe area, videos, shares and voice.
 */
export type Mood = 'willing' | 'refusing' | 'silent' | 'poor';

export interface Device {
  mood: Mood;
  /** Width of the notch at the left and right of a phone in landscape, in pixels. */
  notch?: number;
}

export interface Play extends Required<Device> {
  /** The calls to the host, oldest first. */
  asked: string[];
  refuses(what: string): boolean;
  forgets(what: string): boolean;
  later(act: () => void, ms?: number): void;
  /** Replies to a call: with success, with a refusal, or never. */
  answer(what: string, act: (isFine: boolean) => void, ms?: number): void;
  /** Like `answer`, for host calls that return a promise. */
  promise<T>(what: string, result: () => T, error: unknown): Promise<T>;
  /** Makes a function of the host. `error` is what it passes to `fail`: a record, or a record and a number. */
  call(what: string, result?: unknown, ...error: [unknown?, number?]): (options?: Ends) => void;
  /** Hides the game for so many milliseconds, then shows it again. */
  leave(ms: number): void;
  shown: Set<(options?: object) => void>;
  hidden: Set<() => void>;
}

declare global {
  var play: Play;
}

export function prepare({ mood, notch = 0 }: Device): void {
  const missing = ['ad', 'load', 'video', 'share', 'record'];
  /** By default even a refusing host has ads. Tests ask for a missing one. */
  const known = { refusing: new Set(['ad']), silent: new Set<string>() };
  const isFirst = (bad: keyof typeof known, what: string): boolean => {
    const isNew = mood === bad && !known[bad].has(what);
    known[bad].add(what);
    return isNew;
  };
  const later = (act: () => void, ms = 20): void => void setTimeout(act, ms);
  const play: Play = {
    mood,
    notch,
    asked: [],
    shown: new Set(),
    hidden: new Set(),
    later,
    refuses: (what) => (mood === 'poor' ? missing.includes(what) : isFirst('refusing', what)),
    forgets: (what) => isFirst('silent', what),
    answer(what, act, ms) {
      const isFine = !play.refuses(what);
      if (!play.forgets(what)) later(() => act(isFine), ms);
    },
    promise: (what, result, error) =>
      new Promise((resolve, reject) => play.answer(what, (isFine) => (isFine ? resolve(result()) : reject(error)))),
    call:
      (what, result = {}, ...error) =>
      ({ success, fail, complete } = {}) => {
        play.asked.push(what);
        play.answer(what, (isFine) => {
          if (isFine) success?.(result);
          else fail?.(...error);
          complete?.();
        });
      },
    leave(ms) {
      later(() => {
        for (const listener of play.hidden) listener();
        later(() => {
          for (const listener of play.shown) listener({ scene: 1001, query: {} });
        }, ms);
      });
    },
  };
  globalThis.play = play;
}

/** The start script of a host's build: it names the host, and starts the program once it has loaded. */
export function start({ channel, app }: { channel: number; app?: { platform: string; os: string } | undefined }): void {
  if (app) globalThis.hostApp = app;
  else globalThis.debugConfig = { isForceDeveloper: 0 };
  const timer = setInterval(() => {
    if (!globalThis.customBoot) return;
    clearInterval(timer);
    apc.game.PFID = channel;
    void globalThis.customBoot();
  }, 10);
}

/** The hosts of both mini-games. The second one has other names for some functions. */
export function playMiniGame(): void {
  const { play } = globalThis;
  const { call, later, asked } = play;
  const error = { errMsg: 'fail', errCode: 4 };
  /** An ad reports only its first load, and after a refused one not even that. */
  const makeAd =
    (what: string) =>
    (options?: { style?: Record<string, number> }): object => {
      const heard: Record<string, (value?: unknown) => void> = {};
      let box: HTMLElement | undefined;
      /** Draws a box at the ad's position, for screenshots. */
      const draw = (): void => {
        if (!options?.style || !('document' in globalThis)) return;
        const { left = 0, top = 0, width = 100, height = 100 } = options.style;
        box = document.createElement('div');
        box.style.cssText = `position:fixed;left:${left}px;top:${top}px;width:${width}px;height:${height}px;background:#c4ca`;
        document.body.append(box);
      };
      const on = (event: string) => (listener: () => void) => void (heard[event] = listener);
      let isLoaded = false;
      // Banners load without a call.
      if (what === 'picture') play.answer(what, (isFine) => (isFine ? heard.load?.() : heard.error?.(error)));
      return {
        onLoad: on('load'),
        onError: on('error'),
        onClose: on('close'),
        onResize: on('resize'),
        load: () =>
          new Promise<void>((resolve, reject) =>
            play.answer('ad', (isFine) => {
              if (!isFine) {
                heard.error!(error);
                reject(error);
                return;
              }
              if (!isLoaded) heard.load?.();
              isLoaded = true;
              resolve();
            }),
          ),
        async show() {
          asked.push(what);
          await play.promise(what, draw, new Error('busy'));
          if (what === 'video') later(() => heard.close!({ isEnded: true }), 1000);
        },
        hide: async () => box?.remove(),
        destroy: () => box?.remove(),
      };
    };
  /** The permissions that the player has granted. The first request for each is granted. */
  const granted: Record<string, boolean> = {};
  const recorder: Record<string, (clip?: object) => void> = {};
  const app = { SDKVersion: play.mood === 'poor' ? '3.0.0' : '2.12.0', version: '8.0.1' };
  const device = { platform: 'android', system: 'Android 14', brand: 'b', memorySize: 8192 };
  const [width, height] = 'innerWidth' in globalThis ? [innerWidth, innerHeight] : [534, 300];
  const size = { pixelRatio: 2, screenWidth: width, screenHeight: height, windowWidth: width, windowHeight: height };
  const [left, right, bottom] = [play.notch, width - play.notch, height - Math.floor(play.notch / 2)];
  const safeArea = { left, right, top: 0, bottom, width: right - left, height: bottom };
  const window = { ...size, ...(play.mood !== 'poor' && { safeArea }) };
  /** "•••" and "close the game", over everything that the game draws. */
  const menuButton = { left: width - 97, top: 8, width: 87, height: 32 };
  if ('document' in globalThis) {
    const box = document.createElement('div');
    box.style.cssText = `position:fixed;left:${width - 97}px;top:8px;width:87px;height:32px;border-radius:16px;
      background:#888c;pointer-events:none;z-index:9`;
    addEventListener('DOMContentLoaded', () => document.body.append(box));
  }
  globalThis.wx = {
    login: call('login', { code: 'anna' }, error),
    checkSession: call('checkSession'),
    getSetting: call('getSetting', { authSetting: granted }, error),
    authorize({ scope }: { scope: string }) {
      asked.push(scope);
      granted[scope] = true;
    },
    // The recorder only reports the end of a recording that has started.
    getRecorderManager: () => ({
      start() {
        asked.push('record');
        if (!play.refuses('record')) later(() => recorder.start!());
      },
      stop() {
        if (asked.at(-1) === 'record') later(() => recorder.stop!({ tempFilePath: 'clip', duration: 1500 }));
      },
      onStart: (listener: () => void) => void (recorder.start = listener),
      onStop: (listener: () => void) => void (recorder.stop = listener),
      onError() {},
    }),
    getSystemInfoSync: () => (play.refuses('system') ? undefined : { ...app, ...device, ...window }),
    getWindowInfo: () => ({ ...window }),
    getMenuButtonBoundingClientRect: () => menuButton,
    getAppBaseInfo: () => ({ ...app }),
    getDeviceInfo: () => ({ ...device }),
    getBatteryInfo: call('battery', { level: '57', isCharging: false }, error),
    getNetworkType: call('network', { networkType: 'wifi' }, error),
    onNetworkStatusChange() {},
    setPreferredFramesPerSecond() {},
    triggerGC() {},
    getLaunchOptionsSync: () => (play.mood === 'willing' ? { scene: 1001, query: {} } : {}),
    getEnterOptionsSync: () => ({ scene: 1001, query: {} }),
    setKeepScreenOn() {},
    onShow: (listener: () => void) => play.shown.add(listener),
    onHide: (listener: () => void) => play.hidden.add(listener),
    offShow: (listener: () => void) => play.shown.delete(listener),
    offHide: (listener: () => void) => play.hidden.delete(listener),
    exitMiniProgram: call('exit'),
    restartMiniProgram: call('restart'),
    showModal({ content, success }: { content: string; success(result: object): void }) {
      asked.push(content);
      play.answer(content, (confirm) => success({ confirm, cancel: false }));
    },
    setUserCloudStorage: call('cloud', {}, error),
    showShareMenu: call('menu', {}, error),
    onShareAppMessage() {},
    onShareTimeline() {},
    shareAppMessage() {
      asked.push('share');
      play.leave(play.refuses('share') ? 1000 : 3000);
    },
    requestMidasPayment: call('pay', {}, error),
    createRewardedVideoAd: makeAd('video'),
    createCustomAd: makeAd('picture'),
    getUpdateManager: () => ({
      onCheckForUpdate: (listener: (result: object) => void) => later(() => listener({ hasUpdate: true })),
      onUpdateReady: (listener: () => void) => later(listener),
      onUpdateFailed() {},
      applyUpdate: () => void asked.push('update'),
    }),
  } as never;
  globalThis.qq = {
    showShareMenu: call('menu', {}, error),
    requestMidasPayment: call('pay', {}, error),
    exitMiniProgram: call('exit'),
    createBannerAd: makeAd('picture'),
    createBlockAd: makeAd('picture'),
    isColorSignExistSync: () => false,
    addColorSign: call('colour', {}, error),
    addRecentColorSign: call('colour', {}, error),
    saveAppToDesktop: call('desktop', {}, error),
  } as never;
}

/** The hosts of the three quick games. */
export function playQuickGame(maker: string): void {
  const { play } = globalThis;
  const { call, later, asked } = play;
  const error = { errMsg: 'fail', errCode: 4 };
  /** Here an ad reports every load, but only by events. */
  const makeAd = (): object => {
    const heard: Record<string, (value?: unknown) => void> = {};
    const on = (event: string) => (listener: () => void) => void (heard[event] = listener);
    const off = (event: string) => () => delete heard[event];
    return {
      onLoad: on('load'),
      offLoad: off('load'),
      onError: on('error'),
      offError: off('error'),
      onClose: on('close'),
      offClose: off('close'),
      load: () => play.answer('load', (isFine) => (isFine ? heard.load?.() : heard.error?.(error))),
      show() {
        asked.push('video');
        later(() => heard.close?.({ isEnded: true }), 1000);
        return maker === 'oppo' ? Promise.resolve() : undefined;
      },
      destroy() {},
    };
  };
  /** The store has taken the money, even if it reports an error. */
  let owned: string[] = [];
  const buy = ({ purchaseIntentReq, success, fail }: { purchaseIntentReq: object } & Ends): void => {
    const purchase = JSON.stringify({ ...purchaseIntentReq, purchaseToken: 't', purchaseState: 0 });
    owned = [purchase];
    asked.push('pay');
    play.answer('pay', (isFine) => (isFine ? success!({ inAppPurchaseData: purchase }) : fail!('lost', -1)));
  };
  const makers: Record<string, object> = {
    oppo: {
      login: call('login', { data: { token: 'anna', uid: 'u1' } }, error),
      pay: call('pay', {}, error),
      createRewardedVideoAd: makeAd,
    },
    huawei: {
      // This host passes the error's number separately.
      gameLoginWithReal: call(
        'login',
        { playerId: 'anna', displayName: 'Anna', playerLevel: 1, ts: '1', gameAuthSign: 's' },
        'cancelled',
        7004,
      ),
      createPurchaseIntent: buy,
      obtainOwnedPurchases: ({ success }: Ends) => later(() => success!({ inAppPurchaseDataList: owned })),
      consumeOwnedPurchase({ success }: Ends) {
        asked.push('consume');
        owned = [];
        later(() => success!({}));
      },
      createRewardedVideoAd: makeAd,
    },
    xiaomi: {
      login: call('login', { session: 's1', appAccountId: 'anna' }, error),
      pay: call('pay', {}, error),
    },
  };
  globalThis.qg = {
    ...makers[maker],
    getSystemInfoSync: () => (play.refuses('system') ? undefined : { brand: maker, platformVersionCode: 1080 }),
    getBatteryInfo: call('battery', { level: '57', isCharging: false }, error),
    getNetworkType: call('network', { networkType: 'wifi' }, error),
    onNetworkStatusChange() {},
    onShow: (listener: () => void) => play.shown.add(listener),
    onHide: (listener: () => void) => play.hidden.add(listener),
    offShow: (listener: () => void) => play.shown.delete(listener),
    offHide: (listener: () => void) => play.hidden.delete(listener),
    setKeepScreenOn() {},
    showModal: call('modal', { confirm: true }, error),
    setClipboardData: call('copy', {}, error),
    exitApplication: call('exit'),
  } as never;
}

/** Pages inside other apps: the karaoke app, and the QQ app, which adds the player's credentials to the address. */
export function playPage(): void {
  const { play } = globalThis;
  const { later, asked } = play;
  const promise = (what: string, result: () => unknown) => (): Promise<unknown> => {
    asked.push(what);
    return play.promise(what, result, new Error(`${what} failed`));
  };
  globalThis.thirdPartyGame = {
    main: { init() {}, closeWebview: () => void asked.push('exit') },
    account: { login: promise('login', () => ({ code: 'anna' })), pay: promise('pay', () => ({})) },
    ui: {
      callShare({ callback }: { callback: () => void }) {
        asked.push('share');
        // The host only reports cards that were sent.
        play.answer('share', (isFine) => isFine && callback());
      },
    },
    ad: {
      preloadAd: promise('load', () => ({ showAd: promise('video', () => ({ success: true })) })),
    },
  } as never;
  globalThis.qqGamePay = (options) => {
    const { success, close } = options as Record<'success' | 'close', (result: string) => void>;
    asked.push('pay');
    play.answer('pay', (isFine) => {
      close('1');
      if (isFine) later(() => success('1'));
    });
  };
}

/** The native shells of the apps. They reply by calling functions of the program by name, with texts. */
export function playShell({ channel, isApple }: { channel: number; isApple: boolean }): void {
  const { play } = globalThis;
  const { later, asked } = play;
  const program = globalThis as unknown as Record<string, Record<string, (...texts: string[]) => void>>;
  const tell = (object: string, name: string, ...texts: string[]): void => program[object]![name]!(...texts);
  const answer = (what: string, act: (isFine: boolean) => void, ms?: number): void => {
    asked.push(what);
    play.answer(what, act, ms);
  };
  const logIn = (): void =>
    answer('login', (isFine) =>
      tell('AppBridge', 'onSdkLoginInfo', 'shell', isFine ? 'token' : 'undefined', 'anna', '1', '21'),
    );
  const showVideo = (): void =>
    answer('video', (isShown) => {
      if (isShown) tell('AppBridge', 'onVideoAdvertShow');
      later(() => tell('AppBridge', 'onVideoAdvertResult', isShown ? '0' : '2', isShown ? '0' : '5', '1'), 1000);
    });
  const showSplash = (): void =>
    answer('splash', (isShown) => {
      if (!isShown) return tell('SdkUtil', 'splashState', '');
      tell('SdkUtil', 'splashShow');
      return later(() => tell('SdkUtil', 'splashClose'), 1000);
    });
  const share = (): void =>
    answer('share', (isShared) => tell('SdkUtil', 'shareAndroidCallBack', isShared ? '1' : '-1'));
  const pay = (): void => answer('pay', (isPaid) => tell('AppBridge', 'onPayCallBack', isPaid ? '0' : '2', '7', '3'));
  const banner = (): void => later(() => tell('SdkUtil', 'bannerStateCall', '1'));

  let receipt = '';
  const buy = (): void =>
    answer('pay', (isPaid) => {
      if (!isPaid) return tell('IosBridge', 'onPayFail', '-1');
      receipt = 'a|b|c|d|e';
      return tell('IosBridge', 'onPaySuccess', receipt);
    });
  const apple: Record<string, () => unknown> = {
    getVersion: () => '7.3.0',
    getPhoneIMEI: () => 'device 1',
    getPlatformType: () => true,
    getUserAPPInfo: () => '0',
    acceptInit: () => undefined,
    userAppIDLogin: logIn,
    LoginRequest: logIn,
    QQloginRequest: logIn,
    'showSplashAd:setType:': showSplash,
    closeSplashView: () => undefined,
    'showVideoAd:setType:': showVideo,
    'showBanner:setType:': banner,
    hideBanner: () => undefined,
    getBattery: () => '0.57',
    getChargeStatus: () => '1',
    getNetwork: () => 'wifi',
    'getLocalSavePay:': () => receipt,
    'cleanSave:': () => (receipt = ''),
    'buyProdution:getUserId:getOrderId:getUUID:': buy,
    'WeChatShare:addInfo:addShareUrl:addIconUrl:addShareType:': share,
  };
  /** The vendor's library has started and can show a splash ad. */
  const begin = (): void => {
    if (!play.forgets('begin')) later(() => tell('SdkUtil', 'splashState', '1'), 100);
  };
  const payHuawei = (goods: string): void =>
    answer('pay', (isPaid) =>
      isPaid
        ? tell('AppBridge', 'onHuaWeiPayCallback', goods, 'bought', '1', '1')
        : tell('AppBridge', 'onPayCallBack', '2', '7', '2'),
    );
  const android: Record<string, (...values: string[]) => unknown> = {
    'app/MainActivity hotPath()Ljava/lang/String;': () => '7.3.0',
    'app/MainActivity getPFID()I': () => channel,
    'app/MainActivity getOaid()Ljava/lang/String;': () => 'oaid',
    'app/MainActivity showWebView(Ljava/lang/String;)V': () => void asked.push('page'),
    'app/MainActivity initSDK()V': begin,
    'app/MainActivity inGameInit()V': begin,
    'app/thirdSdk/MiAppApplication agreed()V': begin,
    'app/MainActivity startact()V': showSplash,
    'app/thirdSdk/wechat/WeChat login(I)V': logIn,
    'app/thirdSdk/qq/QQLogin loginQQ(I)V': logIn,
    'app/thirdSdk/OppoLogin loginOppo(I)V': logIn,
    'app/thirdSdk/VivoApi login()V': logIn,
    'app/thirdSdk/HuaweiManager signIn()V': logIn,
    'app/thirdSdk/MiAppApplication loginXiaomi()V': logIn,
    'app/thirdSdk/wechat/WeChat pay(Ljava/lang/String;I)V': pay,
    'app/thirdSdk/OppoPay pay(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;I)V': pay,
    [`app/thirdSdk/VivoApi pay(I${'Ljava/lang/String;'.repeat(7)})V`]: pay,
    'app/thirdSdk/MiappPayActivity ClickPay(Ljava/lang/String;Ljava/lang/String;I)V': pay,
    'app/thirdSdk/IAPManager huaweiPay(Ljava/lang/String;Ljava/lang/String;)V': payHuawei,
    'app/thirdSdk/IAPManager consumeOwnedPurchase(Ljava/lang/String;Ljava/lang/String;)V': () =>
      void asked.push('consume'),
    'app/util/AdManager showRewardVideo(Ljava/lang/String;)V': showVideo,
    'app/util/AdManager showRewardVideo(Ljava/lang/String;Ljava/lang/String;)V': showVideo,
    'app/util/AdManager showBanner(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;I)V': banner,
    'app/util/AdManager hideBanner(Ljava/lang/String;Ljava/lang/String;Ljava/lang/String;I)V': () => undefined,
    [`app/thirdSdk/weChat/WeChat shareFriends(${'Ljava/lang/String;'.repeat(5)})V`]: share,
  };
  const files = new Map<string, string>();
  globalThis.nativeFiles = {
    writablePath: '/app/',
    exists: (path) => files.has(path),
    sizeOf: (path) => files.get(path)?.length ?? 0,
    read: (path) => files.get(path)!,
    write: (path, text) => Boolean(files.set(path, text)),
    createFolder() {},
    searchPaths: [],
    createUpdater() {
      let listener: ((news: never) => void) | null = null;
      const say = (event: number): void => listener?.({ event, message: '', assetId: '' } as never);
      const [newVersion, finished, failed] = [3, 8, 9];
      const fetch = (): void => answer('update', (isFine) => say(isFine ? finished! : failed!));
      return {
        isLoaded: true,
        searchPaths: ['new/'],
        loadLocalManifest() {},
        listen: (next) => void (listener = next as never),
        checkUpdate: () => later(() => say(newVersion!)),
        update: fetch,
        downloadFailedAssets: fetch,
      };
    },
  };
  globalThis.nativeShell = {
    callStaticMethod(where, method, ...values) {
      const [signature, ...words] = isApple ? ['', ...values] : values;
      const found = isApple ? apple[String(method)] : android[`${where} ${method}${signature}`];
      if (!found) throw new Error(`the shell has no ${where} ${method}${signature}`);
      return found(...(words as string[])) as string;
    },
  };
}
