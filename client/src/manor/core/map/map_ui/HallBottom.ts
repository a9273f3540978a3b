// The lower edge of the farm: a row of buttons, and small shortcuts at the right.

import { bind, Label, Node } from '#engine';
import { OnLineServiceDialog } from '#client/activity/onLineServiceDialog/OnLineServiceDialog.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { view } from '#client/framework/view/View.ts';
import { GameRankShowCrl } from '#client/hall/gameRank/main/GameRankShowCrl.ts';
import { mayShowProfile } from '#client/hall/main/profilePermission.ts';
import { SlidingArea } from '#client/hall/main/SlidingArea.ts';
import { BaseUI } from '../../../../common/base/BaseUI.ts';
import { LineService } from '../../../../common/lineService/OnLineService.ts';
import { hasShop } from '../../../../common/selling.ts';
import BiReportMgr from '../../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../../framework/BI_report/BiReportName.ts';
import { moduleDispatcher } from '../../../../framework/res/ModuleDispatcher.ts';
import { ChannelType } from '../../../../framework/sdk/base/enums/type.ts';
import { SwitchControl } from '../../../../framework/utils/SwitchControl.ts';
import { FeatureOpenID } from '../../../../generated/FeatureOpenConfigTable/FeatureOpenID.ts';
import { openFriends } from '../../friend/friendWays.ts';
import { isRed, RedDotId } from '../../RedDot/RedDotManager.ts';
import { manorShop } from '../../shop/ManorShop.ts';
import { SkipID, skipManager } from '../../skip/SkipManager.ts';
import { ManorBuildTypeSelectView } from '../mods/builder/view/ManorBuildTypeSelectView.ts';

declare global {
  interface Doors {
    BottomFunction?: typeof BottomFunction;
    HallBottom?: typeof HallBottom;
  }
}

const CLOSED = '功能未开启';
/** Added to the width of the row for its background. */
const EDGE = 12;
/** Distance from the sides of the window. Wide screens have round corners and need more. */
const SIDE = 14;
const ROUND_SIDE = 64;
/** Buttons that stay when the row is folded. */
const STAYING = ['btn_porker', 'btn_build'];
const { reportName } = BiReportName;

interface Entry {
  name: `btn_${string}`;
  isHidden?(): boolean;
  open(): unknown;
  feature?: FeatureOpenID;
  /** Shown as a toast while the feature is closed. */
  closed?: string;
  report?: keyof typeof reportName;
}

const screen = (id: SkipID) => ({ open: () => skipManager.skip(id) });

abstract class Entries extends SlidingArea {
  protected override readonly axis = 'y';
  @bind(Node) btnLayout!: Node;
  protected abstract readonly entries: readonly Entry[];

  protected button({ name }: Pick<Entry, 'name'>): Node {
    return this.btnLayout.getChildByName(name)!;
  }

  override onLoad(): void {
    for (const entry of this.entries) onTap(this.button(entry), () => this.tap(entry), this);
  }

  private tap({ feature, closed = CLOSED, report, open }: Entry): void {
    if (feature && !farm.manor?.featureMgr.isFeatureOpen(feature).ok) {
      toast.show(closed);
      return;
    }
    if (report) BiReportMgr.reportEvent(reportName[report]);
    void open();
  }

  /** Shows the buttons of open features. Runs again when the server opens or closes one. */
  protected refresh(): void {
    const { featureMgr } = farm.manor ?? {};
    for (const entry of this.entries) {
      const isOpen = !entry.feature || !featureMgr?.moduleInfo.size || featureMgr.isFeatureOpen(entry.feature).ok;
      this.button(entry).active = isOpen && !entry.isHidden?.();
    }
  }

  protected dot(name: Entry['name'], isOn: () => boolean, mark = 'redPoint'): void {
    this.echo(() => {
      const node = this.button({ name }).getChildByName(mark);
      if (node) node.active = isOn();
    });
  }

  protected get edge(): number {
    return view.win_size.height / 2;
  }

  override sceen169(): void {
    this.node.widget!.right = SIDE;
  }
  override sceenIpad(): void {
    this.sceen169();
  }
  override sceen219(): void {
    this.node.widget!.right = ROUND_SIDE;
  }
}

export class BottomFunction extends Entries {
  @bind(Node) nd_bgBottom!: Node;
  @bind(Node) nd_landlordTips!: Node;
  @bind(Label) write!: Label;
  @bind(Node) btn_spread!: Node;
  private _ischeckAuth = false;
  private _isSpread = true;

  protected override readonly entries: readonly Entry[] = [
    { name: 'btn_porker', open: () => farm.manor?.exit() },
    {
      name: 'btn_store',
      isHidden: () => !hasShop(),
      open: () => moduleDispatcher.showShop(),
    },
    { name: 'btn_rank', isHidden: () => SwitchControl.isReviewed, open: () => this._onClickRank() },
    {
      name: 'btn_friend',
      feature: FeatureOpenID.Friend,
      open: () => openFriends(),
    },
    { name: 'btn_wareHouse', ...screen(SkipID.WarehouseDialog), report: 'manor_warehouse_click' },
    {
      name: 'btn_manorMarket',
      open: () => manorShop.open(),
      feature: FeatureOpenID.Shop,
      report: 'manor_shop_click',
    },
    {
      name: 'btn_order',
      open: () => farm.player?.cargo.open(),
      feature: FeatureOpenID.Order,
      report: 'manor_order_click',
    },
    { name: 'btn_dress', ...screen(SkipID.BuildDressDialog), feature: FeatureOpenID.Dress },
    {
      name: 'btn_build',
      open: () => farm.map?.view?.emm?.enterItemSelectMode(),
      feature: FeatureOpenID.Build,
      closed: '建造未开启',
      report: 'manor_build_click',
    },
  ];

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_spread, this.fold, this);
  }

  override runInit(): void {
    this.showTweenStart();
    this.echo(() => this.refresh());
    this.retainer.on('REFESH_BTN_BUILD_REDPOINT', this.showBuildDot, this);
    // Depends on the player's level and money, so it runs as an effect.
    this.echo(() => this.showBuildDot());
    this.dot('btn_friend', () => isRed(RedDotId.friend));
    this.dot('btn_friend', () => !isRed(RedDotId.friend) && farm.player?.friend.newHelpInfoRed === 1, 'nd_help');
    this.dot('btn_order', () => (farm.player?.cargo.deliveryOrderNum ?? 0) > 0);
    this.dot('btn_manorMarket', () => manorShop.hasNews ?? false);
    this.dot('btn_wareHouse', () => farm.player!.warehouse.isShowDilatation, 'nd_dilatation');
    this.dot(
      'btn_wareHouse',
      () => farm.player!.warehouse.isShowFull && !farm.player!.warehouse.isShowDilatation,
      'nd_full',
    );
    this.echo(() => this.suggestCards());
    this.retainer.on(ui.event.layerOpened, this.forgetCards, this);
  }

  protected override refresh(): void {
    super.refresh();
    for (const entry of this.entries) {
      if (!this._isSpread && !STAYING.includes(entry.name)) this.button(entry).active = false;
    }
    this.btnLayout.layout?.updateLayout();
    this.nd_bgBottom.width = this.btnLayout.width + EDGE;
  }

  private fold(): void {
    this._isSpread = !this._isSpread;
    this.btn_spread.angle = this._isSpread ? 0 : 180;
    this.refresh();
  }

  private showBuildDot(): void {
    const dot = this.button({ name: 'btn_build' }).getChildByName('redPoint');
    if (dot) dot.active = ManorBuildTypeSelectView.hasRedPoint() ?? false;
  }

  // ---- suggestion to play cards

  private suggestCards(): void {
    const { tipsToLandLord = [], isBeginner = true } = farm.player ?? {};
    // Beginners already see the guide's hand; a second one would confuse them.
    if (tipsToLandLord.length === 0 || isBeginner) return;
    this.nd_landlordTips.active = true;
    this.write.string = farm.player!.getTipsLandLordTxt();
  }

  private forgetCards(): void {
    if (!this.nd_landlordTips.active) return;
    this.nd_landlordTips.active = false;
    farm.player?.resetTipsToLandLord();
  }

  private async _onClickRank(): Promise<void> {
    if (this._ischeckAuth) return;
    this._ischeckAuth = true;
    const mayOpen = await mayShowProfile();
    this._ischeckAuth = false;
    if (mayOpen) void GameRankShowCrl.openGameRank();
  }

  /** Shows the bar without its animation, for a guide that points at a button. */
  fastShow(): void {
    this.standStill();
  }

  protected override outside(): number {
    return -this.edge - this.node.height;
  }
  protected override inside(): number {
    return -this.edge + this.node.height / 2 + 8;
  }
}

export class BottomShortcut extends Entries {
  protected override readonly entries: readonly Entry[] = [
    {
      name: 'btn_service',
      open: () => this.openService(),
      isHidden: () => !LineService.ShowServerEnter || game.PFID === ChannelType.Xiaomi,
    },
    { name: 'btn_mail', open: () => farm.manor?.mail.open() },
    { name: 'btn_setting', ...screen(SkipID.ManorSettingDialog), report: 'manor_setting_click' },
  ];

  override runInit(): void {
    this.showTweenStart();
    this.echo(() => this.refresh());
    this.dot('btn_mail', () => user.redPointStatus.mail > 0);
    this.dot('btn_service', () => LineService.haveUnreadMassage === true);
  }

  private openService(): Promise<unknown> {
    LineService.haveUnreadMassage = false;
    return ui.waitsOpen(OnLineServiceDialog);
  }

  protected override outside(): number {
    return -this.edge - this.node.height;
  }
  protected override inside(): number {
    return 110;
  }
}

/** The bar with the player's next task. */
export class BottomTask extends SlidingArea {
  protected override readonly axis = 'y';

  override runInit(): void {
    this.showTweenStart();
  }

  override show(done?: () => void): void {
    if (!SwitchControl.isReviewed) super.show(done);
  }

  protected override outside(): number {
    return -view.win_size.height / 2 - this.node.height - 20;
  }
  protected override inside(): number {
    return -view.win_size.height / 2 + this.node.height / 2 + SIDE;
  }

  override sceen169(): void {
    this.node.widget!.left = SIDE;
  }
  override sceenIpad(): void {
    this.sceen169();
  }
  override sceen219(): void {
    this.node.widget!.left = ROUND_SIDE;
  }
}

/** Everything at the lower edge of the farm. */
export class HallBottom extends BaseUI {
  @bind(BottomFunction, 'nd_function') func!: BottomFunction;
  @bind(BottomShortcut, 'nd_shortcut') shortcut!: BottomShortcut;
  @bind(BottomTask, 'nd_task') task!: BottomTask;

  private get parts(): readonly SlidingArea[] {
    return [this.func, this.task, this.shortcut];
  }

  override runInit(): void {
    for (const part of this.parts) part.runInit();
  }
  show(done?: () => void): void {
    this.func.show();
    this.task.show();
    this.shortcut.show(done);
  }
  hide(done?: () => void): void {
    this.func.hide();
    this.task.hide();
    this.shortcut.hide(done);
  }
  fit(): void {
    for (const part of this.parts) part.fit();
  }
  override sceen169(): void {
    for (const part of this.parts) part.sceen169();
  }
  override sceen219(): void {
    for (const part of this.parts) part.sceen219();
  }
  override sceenIpad(): void {
    for (const part of this.parts) part.sceenIpad();
  }
  /** @outside */
  fastFunctionShow(): void {
    this.func.fastShow();
  }
}

apc.defineVar('BottomFunction', BottomFunction);
apc.defineVar('HallBottom', HallBottom);
