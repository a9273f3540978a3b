// Classes and routes that other code opens by name and that are still to be built. Each is an optional member of the
// registry; its line goes when the real declaration comes. Opening one that does not exist says "敬请期待".
import type { AudioClip } from '#engine';
import type { HttpReply } from './framework/net/http/HttpConfig.ts';
import type { AssetRoute } from './framework/res/res-route.ts';
import type { LayerClass, UILayer } from './framework/ui/UILayer.ts';
import type { Message } from './protocol/messages.ts';

interface TipsOptions {
  txt: string;
  needSureClose?: boolean;
  needCanelClose?: boolean;
  sureCb?: () => void;
  btnData?: {
    sureActive?: number;
    canelActive?: number;
    sureBtnX?: number;
    canelBtnX?: number;
    sureBtnText?: string;
    canelBtnText?: string;
  };
}

declare global {
  interface ApcMembers {
    manor?: { audio: { getSound(id: number): AssetRoute<AudioClip> } };
    ManorAudioID?: { ManorMusic: number };
    manorPlayer?: {
      gender: number;
      roleTitle: { loadTitleDataFromCfg(isForced: boolean): void };
      warehouse: { refreshWares(wares: { id: number; cnt: number }[]): void };
    };
    modFun?: {
      playClickAudio(): void;
      backToLoginScene(callback?: () => void): void;
      appLoginTimeOut(status: number): void;
      forceUpdateMoney(): void;
      parseDailyTaskRedPoint(): void;
      getRoomGameName(gameType: number, isEyMode: boolean): string;
      getPatternAllInfo(gameType: number): object[];
      selectquickType(gameType: number): number;
    };
    redDotCfg?: { playerinfo: { playcount: number }; skyWildPokerRedState: number };
    cloudMgr?: {
      setting: { isEyMode: string; lastGameType: { gt: number; date: string } };
      isNeedReportGt: boolean;
      updateCloud(settings: object): Promise<unknown>;
    };
    ModData?: {
      nowSelectPattern: number;
      energyInfo: Message<'energy', 'S2C_ENERGY_INFO'>['eInfo'];
      eyInfo: Message<'energy', 'S2C_ENERGY_ROOM_INFO'>['eyInfo'];
      matchInfoObj: Message<'common', 'S2C_HALL_INFO'>['hallInfo'][string][];
      onlineInfo: Message<'common', 'S2C_TOTAL_PLAYER_COUNT'>['countInfo'];
      nameColor: Message<'common', 'S2C_NAME_COLOUR'>['ncInfo'];
      gotFlower: Message<'common', 'S2C_TODAY_GET_FLOWER'>['flowerList'];
      sevenDayNowDay: number;
      updatePattern(gameType: number, isEyMode: string): void;
    };
    RealTimeMgr?: { ins: { updateServerTime(seconds: number): void } };
    /** Scene 0 is the lobby. */
    manorRadioManager?: { addRadio(line: string, scene: number): void };
    hallData?: { hallCenterTips: { tipType: number; canGetTime: number } };
    TitleRulesData?: {
      titleLevelInfo: Message<'common', 'S2C_TITLE_REWARD_INFO'>['lInfo'];
      maxLevel: number;
      titleRewardInfo: Message<'common', 'S2C_TITLE_REWARD_INFO'>['aInfo'];
      titleScoreInfo: Message<'common', 'S2C_TITLE_REWARD_INFO'>['sInfo'];
      titleMultipleInfo: Message<'common', 'S2C_TITLE_REWARD_INFO'>['mInfo'];
    };
    SdkUtil?: { offAllGameViewMethod(): void };
    BankUpDialog?: LayerClass;
    globle?: {
      stayTimeReportStart(name: string, seconds: number[], prefix: string): void;
      stayTimeReportStop(name: string, seconds: number[]): void;
      gamePushHelper: {
        nowIsPay: number;
        pushArr: { id: number }[];
        checkPushInfoMoreThan(): void;
        checkPushInfoBelow(): void;
      } | null;
    };
    /** Events by their keys in the catalogue, sent at once. */
    BiReportMgr?: { replaceTipsReport(event: string, tips: string[]): void; reportEvent(event: string): void };
    openDataControler?: { uploadOpenDataForQQRank(key: string, value: string): void };
    flyCoin2?: { showFly(kind: number): void };
    moduleDispatcher?: { toManor(): Promise<boolean | undefined>; showShop(page?: number): Promise<void> };
    HallSystem?: { getIns(): { openView(options: object): Promise<UILayer | null> } };

    // The card room's own
    roomChatDataCfg?: { loadRemoteJson(): Promise<unknown> };
    roomClassics?: { commonHelper: { popPush: { resetResultPopShowState(): void } } };
    /** A sex of 1 is a man's voice. */
    gameAudio?: {
      jdzSound_normal(sex: number, act: number): void;
      jdzSound_score(sex: number, score: number): void;
      multipleSound(sex: number, isDoubled: boolean, isSuper: boolean): void;
      barePoker(sex: number): void;
      passSound(sex: number): void;
      outPokerSound(sex: number, tzz: number): void;
      showPokerEffect(): void;
      stopForQuitGame(): void;
    };
    tipsUI?: { show(options: TipsOptions): void };
    nobleControl?: {
      setNobleConf(levels: Message<'common', 'S2C_RET_NOBLE_CONFIG'>['nobleConf']): void;
      showNobleUpgrade(data: Message<'common', 'S2C_NOBLE_UP_LV'>): void;
    };

    // The start-up registers these before anybody asks for them.
    loginData: {
      phpDataCrl: { parseSystemData(reply: HttpReply): void; parseUserData(reply: HttpReply): void };
    };

    loginUi?: LayerClass;
    newHall?: LayerClass;
    JoinRoomDialog?: LayerClass;
    OpenRoomDialog?: LayerClass;
    ActivityDialog?: LayerClass;
    DailyGiftDialog?: LayerClass;
    NoviceGiftPackagesDialog?: LayerClass;
    PreferentialDialog?: LayerClass;
    ReturnGiftDialog?: LayerClass;
    VizManorFirstChargeDialog?: LayerClass;
  }
}
