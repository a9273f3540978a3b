import { type Component, bind, instantiate, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { HallPage, lobby } from '#client/core/data/lobby.ts';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { audio } from '#client/framework/audio/audio-index.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIScene } from '#client/framework/ui/UIScene.ts';
import { RatioType } from '#client/framework/view/view-adapters/PortraitAdapter.ts';
import { view } from '#client/framework/view/View.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { backToLoginScene } from '#client/src/boot/backToLogin.ts';
import { claimEarnedBeans } from '#client/src/common/earnedBeans.ts';
import { wxReportScene } from '#client/src/common/mod/functions/reports.ts';
import { WxSceneReport } from '#client/src/common/mod/kinds.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { TipsDialog, tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { openDataControler } from '#client/src/framework/sdk/hosts/open-data.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { HallSystem } from '#client/src/system/HallSystem.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import { HallBottomNew } from '../hall_bottom/HallBottomNew.ts';
import { HallCenter } from '../hall_center/HallCenter.ts';
import { HallLeftNew } from '../hall_left/HallLeftNew.ts';
import { HallTop } from '../hall_top/HallTop.ts';
import { HallBackdrop, landscapeNow } from './HallBackdrop.ts';
import { hallData } from './HallData.ts';
import { applyHallInfo, fetchHallInfo } from './hallInfo.ts';
import type { HallPopQueueControl } from './HallPopQueueControl.ts';
import { hasLevels } from './levels.ts';
import { MODES } from './sceneChange/modes.ts';
import { PatternSelectArea } from './sceneChange/PatternSelectArea.ts';
import { PowerSelectHall } from './sceneChange/PowerSelectHall.ts';
import type { SlidingArea } from './SlidingArea.ts';
import { Villagers } from './Villagers.ts';

declare global {
  interface Doors {
    newHall?: typeof Hall;
  }
  interface HubEvents {
    /** The lobby opens its current page again. */
    HALL_FLASH: [];
    /** A purchase has changed something that the lobby shows. */
    SHOP_UPDATE_VIP: [];
    /** The player goes back from the rooms to the modes. */
    HALL_TOP_CLICK_RETURN: [];
    UPDATE_VIP_INFO: [];
  }
}

const FROM_LOGIN = 1;
const FROM_GAME = 2;
const SEASON_ENDED = 1;
const SEASON_SKIPPED = 2;
const AREAS = 4;
/** Delay of the first page, so that it slides in smoothly. */
const SETTLE_FRAMES = 4;
const LOAD_TRIES = { retry: 3 };
/** How long the lobby waits for its landscape. */
const LANDSCAPE_MS = 1500;
/** Delay after the end of a member card, because the server counts in whole seconds. */
const VIP_DELAY_SECONDS = 1;
const POP_UPS = 'checkInHallShow';

type SeasonEndDialog = Component & {
  init(result: Message<'common', 'S2C_SEASON_END_TITLEINFO'>, onClose: () => void): void;
};

/** The lobby. The first page has the modes, the second the rooms of a mode. */
export class Hall extends UIScene {
  static override PrefabRoute = R['hall-coreAssets'].newFirstHall.prefab.hall;
  /** For `headStart.ts`, which loads the picture before the lobby opens. */
  static readonly landscapeNow = landscapeNow;

  @bind(HallTop, 'hall_top_node') top!: HallTop;
  @bind(HallLeftNew, 'hall_left_node_new') left!: HallLeftNew;
  @bind(HallCenter, 'hall_center_node') center!: HallCenter;
  @bind(HallBottomNew, 'hall_bottom_node_new') bottom!: HallBottomNew;
  @bind(HallBackdrop) backdrop!: HallBackdrop;
  @bind(Villagers) villagers!: Villagers;
  @bind(Node) secondhall_area!: Node;
  @bind(Node) top_notice!: Node;

  /** The current page. */
  hallnum: 1 | 2 = 1;
  nd_seconddHall: Node | null = null;
  _showTweenCount = 0;
  _showTweenMaxCount = AREAS;
  _hideTweenCount = 0;
  _hideTweenMaxCount = AREAS;
  /** Steps that run once per opening. */
  readonly _somethingStateMap = new Map<string, boolean>();
  private loadingSecond: Promise<boolean> | null = null;
  private framesLeft = 0;
  /** One of the two pages has been shown. */
  private hasPage = false;

  private get areas(): readonly SlidingArea[] {
    return [this.top, this.bottom, this.left, this.center];
  }

  private get second(): PatternSelectArea | null {
    return this.nd_seconddHall?.getComponent(PatternSelectArea) ?? null;
  }

  // ---- opening

  override async onAsync(): Promise<void> {
    // Registered early, because goods of an order from before a reload may arrive while the lobby loads.
    this.retainer.on('SHOP_UPDATE_VIP', () => void this.initHallinfo(), this);
    void socketSend.getSecondHallInfo();
    // On a slow connection the lobby is shown before its landscape.
    const landscape = Promise.race([this.backdrop.refresh(), sleep(LANDSCAPE_MS)]);
    // The activity buttons need to know what the bundle contains.
    const offers = res.loadBundle({ bundleName: 'activity-assets' });
    while (!(await this.initHallinfo()) && this.isValid) {
      if (await askToTryAgain()) continue;
      if (this.isValid) this.node.destroy();
      backToLoginScene();
    }
    await Promise.all([landscape, offers]);
  }

  override onInit(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.Hall_Open, null, BiReportMgr.reportMode.direct);
    wxReportScene(WxSceneReport.ToHall);
    game.SCENE = Scene.Lobby;
    lobby.isComing = true;
    flyCoin2.setNewKey('Hall');
    this.retainer.on('HALL_FLASH', () => void this._inHall(), this);
    this.retainer.on('UPDATE_VIP_INFO', this.watchVip, this);
    this.retainer.on('S2C_USERINFO', this.lookAtVip, this);
    this.watchVip();
    this.retainer.on('HALL_TOP_CLICK_RETURN', this.onClickToFirstHall, this);
    this.retainer.on(view.adapter.event.ON_RESIZED, this.onResized, this);
    for (const area of this.areas) area.mainView = this;
  }

  override onOpen(): void {
    audio.playMusic(R.gameSound.music.bgm_hall);
    this.adaptShape();
    for (const area of [this.center, this.top, this.left, this.bottom]) area.runInit();
    void this._inHall();
    void this.returnBeans();
  }

  private async returnBeans(): Promise<void> {
    if (!(await claimEarnedBeans())) return;
    toast.show('上局输的豆子已补偿');
    forceUpdateMoney();
  }

  private adaptShape(): void {
    const shape = ({ [RatioType.x18_9]: 'sceen219', [RatioType.Pad]: 'sceenIpad' } as const)[view.ratio_type as 2 | 3];
    for (const area of [this.top, this.center, this.left, this.bottom]) area[shape ?? 'sceen169']();
  }

  private onResized(): void {
    this.adaptShape();
    for (const area of this.areas) area.fit();
  }

  /** Loads the lobby's data. False if the web API doesn't reply. */
  async initHallinfo(): Promise<boolean> {
    const info = await fetchHallInfo(() => this.isValid);
    if (!info) return false;
    applyHallInfo(info);
    this.isShowFreeVipDia();
    events.emit('UPDATE_VIP_INFO');
    return true;
  }

  /** Updates the crown when the best member card expires. Another one may still be valid. */
  private watchVip(): void {
    this.unschedule(this.endVip);
    if (user.uvipp >= 0) this.scheduleOnce(this.endVip, (user.uvipExpire - serverNow()) / 1000 + VIP_DELAY_SECONDS);
  }

  /** Runs after a reconnect and when a hidden page is shown again, because hidden pages have no timers. */
  private lookAtVip(): void {
    if (user.uvip > user.uvipp) this.endVip();
    else this.watchVip();
  }

  private readonly endVip = (): void => {
    events.emit('UPDATE_VIP_INFO');
    void this.initHallinfo();
  };

  /** Shown once, after the trial membership has ended. */
  private isShowFreeVipDia(): void {
    if (SwitchControl.vipTips !== 1) return;
    SwitchControl.vipTips = 0;
    tipsUI.show({
      txt: '体验VIP已失效，开通VIP获取更多权益和大量游戏豆奖励',
      needSureClose: true,
      sureCb: () => void ui.waitsOpen(apc.PrivilegeCenterDialog),
      btnData: { sureActive: 1, canelActive: 0, sureBtnX: 0, sureBtnText: 'vip' },
    });
  }

  // ---- selecting the page

  async _inHall(): Promise<void> {
    await this.settleSeason();
    if (!this.isValid) return;
    this.setIntoHall();
    if (game.PFID === ChannelType.QQGame) {
      void openDataControler.uploadOpenDataForQQRank('BEANDATA', String(user.userAssetsUi.coin));
    }
  }

  /**
   * Shows the result of an ended season: when the lobby opens, or when the player opens the room levels if it ended
   * meanwhile.
   */
  private async settleSeason(): Promise<void> {
    lobby.isSettling = user.seasonEnd === SEASON_ENDED;
    if (lobby.isSettling) await this._titleSeasonEnd();
    if (this.isValid) lobby.isSettling = false;
  }

  /** Shows the season's result, and waits until the player has closed it. */
  private async _titleSeasonEnd(): Promise<void> {
    const result = await waits.for(socketSend.getSeasonEndInfo());
    if (!this.isValid) return;
    if (result?.errCode === 0 && (await this.showSeasonEnd(result))) return;
    if (!result) toast.show('获取赛季结算信息超时');
    else if (result.errCode !== 0) toast.show(result.errMsg);
    user.seasonEnd = SEASON_SKIPPED;
  }

  /** False if the dialog couldn't be loaded. */
  private async showSeasonEnd(result: Message<'common', 'S2C_SEASON_END_TITLEINFO'>): Promise<boolean> {
    const route = R['hall-assets'].tileSeasonSucceed.prefab.tileSeasonSucceed;
    // The server sends the result only once, so loading is retried on a bad connection.
    const { value: prefab } = await waits.for(() => this.retainer.load(route).promise);
    if (!prefab || !this.isValid) return false;
    const node = instantiate(prefab);
    const dialog = node.getComponent('TileSeasonSucceed') as SeasonEndDialog;
    this.node.addChild(node);
    await new Promise<void>((closed) => dialog.init(result, closed));
    this.retainer.release(prefab);
    return true;
  }

  /** Opens the page on which the player left the lobby. */
  setIntoHall(): void {
    const { secondhallType } = hallData;
    if (secondhallType === HallPage.Stamina) {
      void this.openStaminaHall();
    } else if (Object.values<number>(MODES).includes(secondhallType)) {
      void this.toSecondHall(secondhallType, secondhallType);
    } else {
      this.showFirstHall();
    }
  }

  /** Opens the stamina hall over the lobby. If it was opened first, another page follows when it closes. */
  private async openStaminaHall(): Promise<void> {
    const type = PowerSelectHall;
    const layer = type && (ui.get(type) ?? (await ui.waitsOpen(type)));
    if (!this.isValid) return;
    if (!layer) {
      hallData.secondhallType = HallPage.First;
      this.setIntoHall();
      return;
    }
    ui.whenClosed(layer, () => {
      if (!this.isValid || this.hasPage) return;
      // If the hall closed because a game began, the player will return to it.
      if (hallData.secondhallType === HallPage.Stamina) this.showFirstHall();
      else this.setIntoHall();
    });
  }

  // ---- the two pages

  async toSecondHall(pattern: number, page: number, isGuided = false): Promise<void> {
    ModData.nowSelectPattern = pattern;
    hallData.secondhallType = page;
    SwitchControl.isShowSecondHallGuide = isGuided;
    if (await this.loadSecondHall()) this.hideFirstHall();
    else if (this.isValid && !this.hasPage) {
      hallData.secondhallType = HallPage.First;
      this.showFirstHall();
    }
  }

  /** Loads the second page. True once it is there. */
  loadSecondHall(): Promise<boolean> {
    this.loadingSecond ??= this.makeSecondHall().finally(() => (this.loadingSecond = null));
    return this.loadingSecond;
  }

  private async makeSecondHall(): Promise<boolean> {
    await this.settleSeason();
    if (!this.isValid) return false;
    if (!(await waits.for(hasLevels()))) {
      toast.show('获取数据超时，请重试');
      return false;
    }
    if (!this.isValid) return false;
    if (this.nd_seconddHall) return true;
    const route = R['hall-assets'].secondHall.prefab.new.pre_scendHall;
    const { value: prefab } = await waits.for(() => this.retainer.load(route, LOAD_TRIES).promise);
    if (!this.isValid) return false;
    if (!prefab) {
      toast.show('网络开小差了，请重试');
      return false;
    }
    this.nd_seconddHall = instantiate(prefab);
    this.nd_seconddHall.active = false;
    this.secondhall_area.addChild(this.nd_seconddHall);
    return true;
  }

  hideFirstHall(): void {
    this.hallnum = 2;
    this.hasPage = true;
    lobby.isComing = false;
    this._hideTweenCount = 0;
    this.retainer.unschedule(this.onSettled);
    this.villagers.setShown(false);
    for (const area of this.areas) area.hide(this.onAreaHidden);
  }

  private readonly onAreaHidden = (): void => {
    if (++this._hideTweenCount === this._hideTweenMaxCount) this.second?.show();
  };

  showFirstHall(): void {
    this.hallnum = 1;
    this.hasPage = true;
    this.framesLeft = SETTLE_FRAMES;
    this.retainer.schedule(this.onSettled, 0);
  }

  private readonly onSettled = (): void => {
    if (--this.framesLeft > 0) return;
    this.retainer.unschedule(this.onSettled);
    this._showTweenCount = 0;
    this.villagers.setShown(true);
    for (const area of this.areas) area.show(this.onAreaShown);
    const isArriving = this.extra?.comInScene === FROM_LOGIN && !this._somethingStateMap.get(POP_UPS);
    if (isArriving) performance.mark('ready');
    const guide = hallData.supplementGuide;
    hallData.supplementGuide = null;
    guide?.();
  };

  private readonly onAreaShown = (): void => {
    if (++this._showTweenCount < this._showTweenMaxCount) return;
    lobby.isComing = false;
    if (this._somethingStateMap.get(POP_UPS)) return;
    performance.mark('lobby');
    this._somethingStateMap.set(POP_UPS, true);
    void this.checkInHallShow();
  };

  onClickToFirstHall(): void {
    this.showFirstHall();
    this.second?.hide();
    hallData.secondhallType = HallPage.First;
    if (this.extra?.comInScene === FROM_GAME) void this.showReturnOffers();
  }

  // ---- offers that open by themselves

  /** Runs once per opening, after the first page has slid in. */
  async checkInHallShow(): Promise<void> {
    if (SwitchControl.isReviewed) return;
    if (user.changeToHallTimes === 0) {
      await popUps().checkInHallShow(user.dayLoginTimes);
      if (this.isValid) user.changeToHallTimes++;
    } else if (this.hallnum === 1 && this.extra?.comInScene === FROM_GAME) {
      await this.showReturnOffers();
    }
  }

  private async showReturnOffers(): Promise<void> {
    this.extra = { ...this.extra, comInScene: 0 };
    await popUps().changeShowQuene();
    if (this.isValid) popQueueIns.tryOpenPopUpNoWaits();
  }
}

const popUps = (): HallPopQueueControl => HallSystem.getIns().popQueueMgr;

/** The web API doesn't reply: asks whether to wait or to return to the login screen. */
function askToTryAgain(): Promise<boolean> {
  // Only one question can be open, so this one replaces another that may be hidden below the waiting view.
  const other = ui.get(TipsDialog);
  if (other && !other.isLock) ui.close(other);
  // Hides the waiting view, which would cover the question.
  const held = waits.defaultData.count;
  for (let i = 0; i < held; i++) waits.out();
  return new Promise<boolean>((answer) => {
    const close = (again: boolean) => (): void => answer(again);
    tipsUI.show({
      txt: '大厅信息获取失败，是否重试？',
      needSureClose: true,
      needCanelClose: true,
      sureCb: close(true),
      canelCb: close(false),
      btnData: { sureActive: 1, canelActive: 1, closeActive: 0, sureBtnX: 150, canelBtnX: -150 },
      callBack() {
        this.touchMask = false;
      },
    });
  }).finally(() => {
    for (let i = 0; i < held; i++) waits.in();
  });
}

apc.defineVar('newHall', Hall);
