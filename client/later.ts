// Classes and routes that other code opens by name and that are still to be built. Each is an optional member of the
// registry; its line goes when the real declaration comes. Opening one that does not exist says "敬请期待".
import type { AudioClip, Prefab, SpriteFrame } from '#engine';
import type { TinyEvent } from './framework/event/tiny-event.ts';
import type { AssetRoute } from './framework/res/res-route.ts';
import type { Result } from './framework/shared/task/result.ts';
import type { LayerClass, UILayer } from './framework/ui/UILayer.ts';
import type { Message } from './protocol/messages.ts';

/** The player of a farm. What it lacks yet is optional. */
interface Farmer {
  init(): void;
  refreshBaseLoginData?(data: Message<'common', 'S2C_USER_INFO'>): void;
  feature?: { refreshFeature(modules: unknown): void };
  lv?: number;
  exp?: number;
  manorRedPointStatus?: { firstChargeRed: number };
  manorHarvestInfo?: { firstFree: number };
  /** True while the first task of the farm waits. */
  tasks?: { getFirstTaskState(): boolean };
  mail?: { commandMail(): Promise<Result<unknown>> };
}

/** The dialog hands itself to the buttons' actions. */
interface RewardDialogData {
  propInfo: { id: number; num: number }[];
  dialogData: {
    title: string;
    multiple: string;
    isShowBanner: boolean;
    /** 1 one button, 2 a second one that doubles. */
    btnType: number;
    callBack: Record<'normalGetFunc' | 'multipleGetFunc', (dialog: { hideSelf(): void }) => void>;
  };
}

declare global {
  interface ApcMembers {
    Manor?: new () => object;
    ManorPlayer?: new (isOwn: boolean) => Farmer;
    manor?: {
      audio: { getSound(id: number): AssetRoute<AudioClip> };
      player?: Farmer;
      destroy(): void;
      /** Before every login. */
      loginInit(): void;
      /** 1 open, 2 failed, 3 the player has no farm yet. */
      init(): Promise<number>;
      enter(): Promise<void>;
      exit(toLobby?: boolean): Promise<void>;
      sevenDayTasks?: Iterable<{ day: number; state: number; taskReward: [id: number, count: number][] }>;
      commandManorEnter(type: number, name: string): Promise<unknown>;
      featureMgr?: { FeatureIdObj: { sevenDay: number }; isFeatureOpen(id: number): Result<unknown> };
      RedDotMgr?: { get(id: number): { state: number } | undefined };
    };
    RedDotId?: { Achievement: number; Title: number; Harvest: number };
    SkipID?: { ManorMailDialog: number };
    skipManager?: { skip(id: number, extra?: unknown): void };
    ManorAudioID?: { ManorMusic: number; CLICK: number };
    manorPlayer?: Farmer & {
      gender: number;
      roleTitle: {
        loadTitleDataFromCfg(isForced: boolean): void;
        /** 0 none. */
        curPromotionID?: number;
        getDataFromLevel?(title: number): { titleBg: string; titleIcon: string } | null;
        getIdentityIcon?(owner: object, icon: string): Promise<Result<SpriteFrame> | undefined>;
      };
      warehouse: {
        lateInit?(): Promise<void>;
        refreshWares(wares: { id: number; cnt: number }[]): void;
        refreshBean?(item?: number): void;
      };
    };
    TitleRulesData?: {
      titleLevelInfo: Message<'common', 'S2C_TITLE_REWARD_INFO'>['lInfo'];
      maxLevel: number;
      titleRewardInfo: Message<'common', 'S2C_TITLE_REWARD_INFO'>['aInfo'];
      titleScoreInfo: Message<'common', 'S2C_TITLE_REWARD_INFO'>['sInfo'];
      titleMultipleInfo: Message<'common', 'S2C_TITLE_REWARD_INFO'>['mInfo'];
    };
    BankUpDialog?: LayerClass;
    GameRecordDialog?: LayerClass;
    BounsDialog?: LayerClass;
    /** Pages of the native app. */
    AppSpecialFunc?: { openTermsOfService(): void; openPrivacyPolicy(): void };
    globle?: {
      /** Once, after the first login of a host. */
      register(): void;
      stayTimeReportStart(name: string, seconds: number[], prefix: string): void;
      stayTimeReportStop(name: string, seconds: number[]): void;
      gamePushHelper: {
        nowIsPay: number;
        pushArr: { id: number }[];
        checkPushInfoMoreThan(): void;
        checkPushInfoBelow(): void;
      } | null;
    };
    openDataControler?: { uploadOpenDataForQQRank(key: string, value: string): void };
    manorRewardDialog?: { showUI(data: RewardDialogData): void };
    flyCoin2?: { init(coin: Prefab): void; showFly(kind: number): void; setNewKey(screen: string): void };
    GameRankShowCrl?: { openGameRank(): Promise<void> };
    AchievementReach?: { create(banner: Prefab): void };
    debugPanel?: { init(): Promise<boolean>; showBtn(): void };
    /** The chat with the customer service. */
    LineService?: {
      ShowServerEnter: boolean;
      haveUnreadMassage: boolean;
      isConnected: boolean;
      event: { onOpen: TinyEvent };
      connectLineService(): Promise<unknown>;
      disconnect(): Promise<void>;
    };
    gameShop?: { isOpened?: boolean; show(page: number, arg?: unknown): Promise<void> };
    MeetGiftDialog?: LayerClass & { getMeetReward(launch: object): void };
    ShareTalkDialog?: LayerClass & { onTalkInGame(launch: object): void };

    // The card room's own
    RoomBuyPropDialog?: LayerClass;
    BloodRevivalPackDialog?: LayerClass;
    roomChatDataCfg?: { loadRemoteJson(): Promise<unknown> };
    nobleControl?: {
      nobleLv?: number;
      setNobleLv(level: number): void;
      setNobleConf(levels: Message<'common', 'S2C_RET_NOBLE_CONFIG'>['nobleConf']): void;
      showNobleUpgrade(data: Message<'common', 'S2C_NOBLE_UP_LV'>): void;
    };

    NewShopView?: LayerClass<UILayer & { exchangeInit(page: number): void }>;
    NoBeanTwoDialog?: LayerClass;
    FunPackDialog?: LayerClass;
    KsongQuitDialog?: LayerClass;
    KsongQuitDialog2?: LayerClass;
    SkyRedPacketDialog?: LayerClass;
    JoinRoomDialog?: LayerClass;
    OpenRoomDialog?: LayerClass;
    ActivityDialog?: LayerClass;
    DailyGiftDialog?: LayerClass;
    NoviceGiftPackagesDialog?: LayerClass;
    PreferentialDialog?: LayerClass;
    ReturnGiftDialog?: LayerClass;
    VizManorFirstChargeDialog?: LayerClass;
    AccreditDialog?: LayerClass;
    AuthRewardDialog?: LayerClass;
    BloodPackDialog?: LayerClass;
    CommunicationGroupDialog?: LayerClass;
    DailyGiveAwayDialog?: LayerClass;
    FlashSaleDialog?: LayerClass;
    GameCircleDialog?: LayerClass;
    ManorPromotionTitleDialog?: LayerClass;
    NobleDialog?: LayerClass;
    onLineServiceDialog?: LayerClass;
    OtherPlayDialog?: LayerClass;
    PackDialog?: LayerClass;
    PathWayDialog?: LayerClass;
    PersonalNewDialog?: LayerClass;
    PowerSelectHall?: LayerClass;
    PrivilegeCenterDialog?: LayerClass;
    RankSeasonRewardDIalog?: LayerClass;
    SafeBoxDialog?: LayerClass;
    SevenDayDialog?: LayerClass;
    TitleRulesDialog?: LayerClass;
  }
}
