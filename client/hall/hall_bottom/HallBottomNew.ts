import { bind, Node, type TouchEvent } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { today } from '#client/core/data/serverTime.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerKey } from '#client/framework/ui/UILayer.ts';
import { view } from '#client/framework/view/View.ts';
import { cloudMgr } from '#client/src/common/cloundSetting/CloudSettingMgr.ts';
import { LineService } from '#client/src/common/lineService/OnLineService.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { hasShop } from '#client/src/common/selling.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { isIOS, isWechatGame } from '#client/src/framework/sdk/base/utils/guard.ts';
import { compareSDKVersion } from '#client/src/framework/sdk/base/utils/sdk-utils.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { GameRankShowCrl } from '../gameRank/main/GameRankShowCrl.ts';
import { showDot } from '../hall_top/HallTopActivity.ts';
import { FastStartBtn } from '../main/FastStartBtn.ts';
import { mayShowProfile } from '../main/profilePermission.ts';
import { SlidingArea } from '../main/SlidingArea.ts';
import { PackDialog } from '../packDialog/PackDialog.ts';
import { SettingDialog } from '../settingDialog/SettingDialog.ts';

/** The first version of the host with a game circle. */
const CIRCLE_VERSION = '2.25.4';
const WIDE_SHIFT = 70;
/** Width of a normal long screen. On wider ones the buttons move with the left edge. */
const LONG_WIDTH = 1624;
/** Distance from the middle of the quick-start button to the right edge of the window. */
const START_MARGIN = 191;
const WIDE_START_MARGIN = 239;
/** Distance from the button "more" to its bar when it has moved up. */
const BAR_SHIFT = 61;

/** The bottom bar of the lobby. */
export class HallBottomNew extends SlidingArea {
  @bind(Node) nd_area!: Node;
  @bind(Node) nd_moreBar!: Node;
  @bind(Node) nd_start!: Node;
  @bind(FastStartBtn) comp_fastBtn!: FastStartBtn;
  @bind(Node) btn_shop!: Node;
  @bind(Node) btn_bag!: Node;
  @bind(Node) btn_welfare!: Node;
  @bind(Node) btn_task!: Node;
  @bind(Node) btn_rank!: Node;
  @bind(Node) btn_more!: Node;
  @bind(Node) btn_manor!: Node;
  @bind(Node) btn_setting!: Node;
  @bind(Node) btn_customerService!: Node;
  @bind(Node) btn_gameClub!: Node;
  @bind(Node) btn_safeBox!: Node;
  @bind(Node) btn_mail!: Node;
  _ischeckAuth = false;
  _isShowGameClub = false;

  protected override readonly axis = 'y';
  protected override readonly staysActive = true;
  /** X of the buttons for this window. */
  private places = new Map<Node, number>();
  private readonly firstPlaces = new Map<Node, number>();

  protected override get slider(): Node {
    return this.nd_area;
  }

  protected override outside(): number {
    return -view.win_size.height / 2 - this.nd_area.height;
  }

  protected override inside(): number {
    return 0;
  }

  override onDestroy(): void {
    events.emit('BANNER_PLACE_TAKEN', false);
    super.onDestroy();
  }

  override onLoad(): void {
    const taps: readonly (readonly [Node, () => unknown])[] = [
      [this.btn_shop, () => moduleDispatcher.showShop()],
      [this.btn_bag, () => ui.waitsOpen(PackDialog)],
      [this.btn_welfare, () => ui.waitsOpen(apc.ActivityDialog)],
      [this.btn_rank, () => this.onRank()],
      [this.btn_more, () => this.toggleMore()],
      [this.btn_manor, () => moduleDispatcher.toManor()],
      [this.btn_customerService, () => this.onService()],
      [this.btn_gameClub, () => this.onGameClub()],
      [this.btn_safeBox, () => ui.waitsOpen(apc.SafeBoxDialog)],
      [this.btn_mail, () => farm.manor?.mail.open()],
    ];
    for (const [button, action] of taps) {
      const tap = (): void => {
        void action();
      };
      onTap(button, tap, this);
    }
    onTap(this.btn_setting, () => ui.waitsOpen(SettingDialog), this);
    this.retainer.on('TASKUPDATE_FRESH_UI', this.uiShowAdapter, this);
  }

  override runInit(): void {
    this.echo(() => showDot(this.btn_customerService, LineService.haveUnreadMassage === true));
    this.echo(() => showDot(this.btn_mail, user.redPointStatus.mail > 0));
    this.echo(() => showDot(this.btn_welfare, apc.DailyGiftDt!.checkDailyGiftRedPoint()));
    const isFirstVisit = (): boolean => farm.player?.tasks?.getTwoTaskState() === true;
    this.echo(() => showDot(this.btn_manor, isFirstVisit() || user.redPointStatus.ripeFields > 0));
    const { gameCircle } = cloudMgr.setting;
    if (gameCircle.date !== today()) Object.assign(gameCircle, { date: today(), isClick: false });
    showDot(this.btn_gameClub, this.hasCircleNews);
    this.showTweenStart();
    this.comp_fastBtn.setBtntxt(true);
    this.uiShowAdapter();
    this.echo(() => this.showMoreDot());
  }

  private get hasCircleNews(): boolean {
    return !cloudMgr.setting.gameCircle.isClick || user.redPointStatus.gameCircle === 1;
  }

  /** The red point of the button "more": whether anything in its bar has one. */
  private showMoreDot(): void {
    const hasMail = user.redPointStatus.mail > 0;
    const hasNews = hasMail || LineService.haveUnreadMassage === true;
    showDot(this.btn_more, hasNews || (this._isShowGameClub && this.hasCircleNews));
  }

  // ---- positions

  private get movable(): readonly Node[] {
    const { btn_shop, btn_bag, btn_welfare, btn_task, btn_rank, btn_more, nd_moreBar } = this;
    return [btn_shop, btn_bag, btn_welfare, btn_task, btn_rank, btn_more, nd_moreBar];
  }

  private arrange(by: number, start: number): void {
    this.nd_start.widget!.right = start;
    for (const node of this.movable) {
      if (!this.firstPlaces.has(node)) this.firstPlaces.set(node, node.x);
      this.places.set(node, this.firstPlaces.get(node)! + by);
      node.x = this.places.get(node)!;
    }
  }

  override sceen169(): void {
    this.arrange(0, START_MARGIN);
  }

  override sceen219(): void {
    const wider = Math.max(0, view.win_size.width - LONG_WIDTH);
    this.arrange(-WIDE_SHIFT - wider / 2, WIDE_START_MARGIN);
  }

  override sceenIpad(): void {
    this.sceen169();
  }

  override fit(): void {
    super.fit();
    this.uiShowAdapter();
  }

  uiShowAdapter(): void {
    const { isReviewed, manorOpen } = SwitchControl;
    const { tasks } = farm.player ?? {};
    tasks?.getFirstTaskState();
    const hasFarm = manorOpen === 1 && !isReviewed;
    this.btn_manor.active = hasFarm && (!tasks || user.isCompeleteFirstTask);
    this._isShowGameClub = isWechatGame() && compareSDKVersion(sys.SDKVersion, CIRCLE_VERSION);
    this.btn_gameClub.active = this._isShowGameClub;
    const hasService = !isThisPfid([ChannelType.Xiaomi]);
    this.btn_customerService.active = hasService;
    this.btn_safeBox.active = !isReviewed;
    this.btn_shop.active = hasShop();
    this.btn_task.active = !isReviewed;
    this.btn_rank.active = !isReviewed || !isIOS();
    this.closeRanks();
  }

  /** Closes the gaps of missing buttons, except for the closed shop. */
  private closeRanks(): void {
    const { btn_shop, btn_bag, btn_welfare, btn_task, btn_rank, btn_more, nd_moreBar } = this;
    const row = [btn_shop, btn_bag, btn_welfare, btn_task, btn_rank, btn_more];
    const places = row.map((button) => this.places.get(button)!);
    row
      .filter((button) => button.active || button === btn_shop)
      .forEach((button, index) => (button.x = places[index]!));
    nd_moreBar.x = btn_more.x === places.at(-1) ? this.places.get(nd_moreBar)! : btn_more.x + BAR_SHIFT;
  }

  /** Shows the bar at once, without an animation, for a guide that points at it. @outside */
  fastFunctionShow(): void {
    this.standStill();
  }

  // ---- taps

  private async onRank(): Promise<void> {
    if (this._ischeckAuth) return;
    this._ischeckAuth = true;
    const mayOpen = await mayShowProfile();
    this._ischeckAuth = false;
    if (!mayOpen || !this.isValid) return;
    void GameRankShowCrl.openGameRank();
  }

  /** Opens or closes the bar behind "more". The next touch anywhere closes it. */
  private toggleMore(): void {
    this.unfoldMore(!this.nd_moreBar.active);
    if (this.nd_moreBar.active) this.scheduleOnce(this.awaitTouch, 0);
  }

  private unfoldMore(isOpen: boolean): void {
    this.nd_moreBar.active = isOpen;
    events.emit('BANNER_PLACE_TAKEN', isOpen);
  }

  private readonly awaitTouch = (): void => {
    const canvas = NodeTool.getCanvas();
    const onTouch = (event: TouchEvent): void => {
      canvas?.off('touch-end', onTouch, this, true);
      // Delayed, so that a button in the bar still gets the touch.
      if (this.isValid && !isBelow(event.target, this.btn_more)) this.scheduleOnce(this.foldMore, 0);
    };
    canvas?.on('touch-end', onTouch, this, true);
  };

  private readonly foldMore = (): void => {
    this.unfoldMore(false);
  };

  private onService(): void {
    if (apc.LineService) LineService.haveUnreadMassage = false;
    showDot(this.btn_customerService, false);
    void ui.waitsOpen(apc.onLineServiceDialog);
  }

  private onGameClub(): void {
    const { gameCircle } = cloudMgr.setting;
    if (!gameCircle.isClick) {
      gameCircle.isClick = true;
      void cloudMgr.updateCloud('gameCircle', gameCircle);
    }
    showDot(this.btn_gameClub, user.redPointStatus.gameCircle === 1);
    this.showMoreDot();
    const dialog: LayerKey = R['activity-assets'].gameCircleDialog.prefab.gameCircleDialog;
    void ui.waitsOpen(dialog);
  }
}

function isBelow(node: Node | null, above: Node): boolean {
  for (let at = node; at; at = at.parent) if (at === above) return true;
  return false;
}
