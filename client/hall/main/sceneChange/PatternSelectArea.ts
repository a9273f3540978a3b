import {
  bind,
  bindAll,
  Label,
  Layout,
  type Node,
  Node as SceneNode,
  ScrollView,
  type SpriteFrame,
  stopTweens,
  tween,
} from '#engine';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerKey } from '#client/framework/ui/UILayer.ts';
import { RatioType } from '#client/framework/view/view-adapters/PortraitAdapter.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { cloudMgr } from '#client/src/common/cloundSetting/CloudSettingMgr.ts';
import { getNowPatternRightType } from '#client/src/common/mod/functions/rooms.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { opens } from '#client/src/common/opens.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { GamePattern, patternOf } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { TitleRulesDialog } from '../../titleRules/TitleRulesDialog.ts';
import { hallData } from '../HallData.ts';
import { drawTitle } from '../titleBadge.ts';
import { MODES, ModeTab, tabOrder } from './modes.ts';
import { PatternSelectBottom } from './PatternSelectBottom.ts';
import { PatternSelectBtnElliptic } from './PatternSelectBtnElliptic.ts';
import { type RoomLevel, ScreenItem } from './ScreenItem.ts';

const CHOSEN = 0x8d3535;
const OTHER = 0x2f4b7d;
/** Numbers of features that unlock with the number of played hands. */
const BLOOD_FEATURE = 8;
const NEW_WILD_FEATURE = 9;
const STAMINA: RoomLevel = { gameType: 0, bet: 0, min: 0, max: 0, percent: 0, isOpen: 1, isPower: true };
/** Distances from the window's edges to the back button and to the money, with room for round corners. */
const MARGINS = { back: 54, money: 32 };
const WIDE_MARGINS = { back: 96, money: 64 };
/** How far the parts move to the right on wide screens. */
const WIDE = { tabs: 30, list: 0 };
const SLOW_DEVICE = 3;
/** From this level on, rooms have a more precious look. */
const HIGH_LEVEL = 4;
/** This many levels are always visible. The list only scrolls if the highlighted room is beyond them. */
const IN_SIGHT = 4;
/** Distances from the left edge of the window to the tabs, and from there to the list. */
const TABS_LEFT = 136;
const LIST_DISTANCE = 144;
/** Frames between two steps of the initialisation. */
const STEP = 2;

/** The second page of the lobby: the modes at the left, and the rooms of the selected mode. */
export class PatternSelectArea extends XComponent {
  @bind(SceneNode) nd_left!: Node;
  @bind(SceneNode) nd_right!: Node;
  @bind(SceneNode) btn_quit!: Node;
  @bind(SceneNode) btn_rules!: Node;
  @bind(SceneNode) btn_exchangebloodCoin!: Node;
  @bind(SceneNode) btn_safeBox!: Node;
  @bind(SceneNode) nd_bloodCoinInfo!: Node;
  @bind(SceneNode) nd_fuquanInfo!: Node;
  @bind(Label) ltxt_pattern!: Label;
  @bind(SceneNode, 'comp_btnSelectSv/view/content') btn_selectArea!: Node;
  @bindAll(PatternSelectBtnElliptic, 'comp_btnSelectSv/view/content') btn_selectArr!: PatternSelectBtnElliptic[];
  @bind(ScrollView) comp_btnSelectSv!: ScrollView;
  @bind(List, 'node_screenScroll') screenScroll!: List;
  @bind(SceneNode) node_screenScroll!: Node;
  @bind(SceneNode) nd_titleInfo!: Node;
  @bind(Label) lbl_titlePrimt!: Label;
  @bind(PatternSelectBottom) comp_bottom!: PatternSelectBottom;
  /** Backgrounds for the stamina challenge, lower and higher levels. */
  spf_session: SpriteFrame[] = [];
  /** Names and guests by level. */
  spf_name: SpriteFrame[] = [];
  spf_guest: SpriteFrame[] = [];

  moveTime = 0.4; // s
  startPosArea = { x: 0, y: 0 };
  posArea = { x: 0, y: 0 };
  _leftOffset = 50;
  nowSelect = -1;
  lastSelect = -1;
  isScrolling = false;
  _titleLevel = 0;
  _isFirstShow = true;
  /** Rooms by game pattern. */
  private readonly levels = new Map<number, RoomLevel[]>();
  _insArr: RoomLevel[] = [];
  private frames = 0;

  override onLoad(): void {
    this.btn_selectArr.forEach((tab, index) => onTap(tab.node, () => this.onClickSelectPattern(index), this));
    this.node_screenScroll.on('scroll-began', () => (this.isScrolling = true), this);
    this.node_screenScroll.on('scroll-ended', () => (this.isScrolling = false), this);
    this.comp_btnSelectSv.node.on('scrolling', this.bendTabs, this);
    this.bindButtons();
    this.nd_bloodCoinInfo.active = false;
    // Hidden until the player's title has loaded, so that no wrong title is shown.
    if (user.titleLevel > 0) this.nd_titleInfo.opacity = 0;
    this.lbl_titlePrimt.string = '';
    this.retainer.on(view.adapter.event.ON_RESIZED, this.onResized, this);
    this.groupLevels();
    this.orderTabs();
    this.fit();
  }

  override start(): void {
    this.btn_safeBox.active = !SwitchControl.isReviewed;
  }

  private bindButtons(): void {
    onTap(this.btn_quit, this.onQuit, this);
    opens(
      this.btn_rules,
      () => apc.PatternRulesDialog,
      () => gameOf(MODES[this.nowSelect as ModeTab]).rulesPage,
    );
    opens(this.btn_safeBox, () => apc.SafeBoxDialog);
    const titles = (): LayerKey | undefined => TitleRulesDialog;
    opens(this.nd_titleInfo, titles, () => ({ openNum: 0 }));
    const exchange = (): void => void ui.waitsOpen(apc.BloodPackDialog, { isAuto: true });
    onTap(this.btn_exchangebloodCoin, exchange, this);
  }

  private onQuit(): void {
    events.emit('HALL_TOP_CLICK_RETURN');
  }

  /** Runs once. Later changes from the server apply at the next visit to the lobby. */
  private groupLevels(): void {
    for (const level of ModData.matchInfoObj) {
      const pattern = patternOf(level.gameType);
      this.levels.set(pattern, [...(this.levels.get(pattern) ?? []), level]);
    }
    const classic = MODES[ModeTab.classic];
    if (SwitchControl.powerShow === 1) this.levels.set(classic, [...(this.levels.get(classic) ?? []), STAMINA]);
  }

  private orderTabs(): void {
    for (const tab of tabOrder()) this.btn_selectArr[tab]!.node.siblingIndex = -1;
  }

  // ---- the window

  private onResized(): void {
    this.fit();
    stopTweens(this.node_screenScroll);
    this.node_screenScroll.setPosition(this.posArea.x, this.posArea.y);
    this.node_screenScroll.opacity = 255;
    events.emit('SHOW_SECOND_HALL_SELECT_LIGHT');
  }

  /** Fits the list between the tabs and the window's edge. */
  private fit(): void {
    const { width, height } = view.win_size;
    const isWide = view.ratio_type === RatioType.x18_9;
    this.node.setSize(width, height);
    this._leftOffset = isWide ? WIDE.list : 0;
    const margins = isWide ? WIDE_MARGINS : MARGINS;
    this.nd_left.widget!.left = margins.back;
    this.nd_right.widget!.right = margins.money;
    const tabs = TABS_LEFT + (isWide ? WIDE.tabs : 0) - width / 2;
    const list = this.node_screenScroll;
    this.comp_btnSelectSv.node.x = tabs;
    this.posArea = { x: tabs + LIST_DISTANCE + this._leftOffset, y: list.y };
    this.startPosArea = { x: width / 2 + 50, y: list.y };
    list.width = this.screenScroll.content.parent!.width = width / 2 - this.posArea.x;
    if (isWide) this.comp_bottom.sceen219();
    else this.comp_bottom.sceen169();
  }

  // ---- showing and hiding

  show(): void {
    flyCoin2.setNewKey('SecondHall');
    this.node.active = true;
    stopTweens(this.node_screenScroll);
    this.ltxt_pattern.string = '';
    this.node_screenScroll.setPosition(this.startPosArea.x, this.startPosArea.y);
    this.frames = 0;
    this.schedule(this.begin, 0);
  }

  /** Initialises the page in several steps, so that no frame takes too long. */
  private readonly begin = (): void => {
    const steps = [this.checklock, this._updateTitle, this.openTabs];
    if (++this.frames % STEP > 0) return;
    const step = this.frames / STEP - 1;
    if (step === steps.length - 1) this.unschedule(this.begin);
    steps[step]!.call(this);
  };

  private openTabs(): void {
    this.comp_btnSelectSv.node.active = true;
    this.onClickSelectPattern(this.getNowSelectIndex(ModData.nowSelectPattern), true);
  }

  hide(): void {
    flyCoin2.setNewKey('Hall');
    this.node.active = false;
  }

  override onDisable(): void {
    this.unschedule(this.begin);
    this.unschedule(this.showPage);
    this.comp_btnSelectSv.node.active = false;
    this.isScrolling = false;
  }

  private checklock(): void {
    const isOpen = (feature: number): boolean => (user.unlockQueue.find(({ id }) => id === feature)?.islock ?? 0) >= 1;
    this.btn_selectArr[ModeTab.blood]!.node.active = isOpen(BLOOD_FEATURE);
    this.btn_selectArr[ModeTab.newWild]!.node.active = isOpen(NEW_WILD_FEATURE);
  }

  private _updateTitle(): void {
    const { titleLevel, titlePrint } = user;
    this.lbl_titlePrimt.string = `x ${titlePrint}`;
    if (titleLevel === this._titleLevel) return;
    this._titleLevel = titleLevel;
    void drawTitle(this, this.nd_titleInfo, 'lbl_levelName', titleLevel).then(() => {
      if (this.isValid) this.nd_titleInfo.opacity = 255;
    });
  }

  // ---- the modes

  getNowSelectIndex(pattern: number): ModeTab {
    const tab = Object.entries(MODES).find(([, game]) => game === pattern)?.[0];
    return Number(tab ?? ModeTab.classic);
  }

  /** @outside */
  getLightType(): string {
    return ModeTab[this.nowSelect] ?? 'classic';
  }

  onClickSelectPattern(index: number, isForced = false): void {
    if (!isForced && (this.isScrolling || index === this.lastSelect)) return;
    if (!isForced) playClickAudio();
    this.nowSelect = index;
    if (this.lastSelect !== index) this.light(this.lastSelect, false);
    this.light(index, true);
    this.lastSelect = index;
    const { setting } = cloudMgr;
    if (index !== ModeTab.classic && setting.isEyMode === '1') setting.isEyMode = '-1';
    const place = tabOrder().indexOf(index);
    if (place === 0) this.comp_btnSelectSv.scrollToTop();
    else if (place === this.btn_selectArr.length - 1) this.comp_btnSelectSv.scrollToBottom();
    this.bendTabs();
    this.scheduleOnce(this.showPage, 0);
  }

  private light(index: number, isOn: boolean): void {
    const tab = this.btn_selectArr[index]?.node;
    if (!tab) return;
    NodeTool.setActivity(tab.getChildByName('btnbg_selected'), isOn);
    tab.getChildByName('btntxt')!.color = isOn ? CHOSEN : OTHER;
  }

  private bendTabs(): void {
    this.btn_selectArea.getComponent(Layout)!.settleLayout();
    for (const tab of this.btn_selectArr) tab.updateX();
  }

  // ---- the rooms of a mode

  readonly showPage = (): void => {
    const chosen = MODES[this.nowSelect as ModeTab] as GamePattern | undefined;
    const pattern = chosen ?? GamePattern.CLASSIC;
    ModData.nowSelectPattern = pattern;
    if (chosen) hallData.secondhallType = chosen;
    const levels = this.levels.get(pattern) ?? [];
    this.node_screenScroll.active = levels.length > 0;
    this.showMoney(pattern);
    if (levels.length === 0) {
      toast.show('模式暂未开放');
      return;
    }
    this._insArr = levels.filter((level) => level.isOpen);
    this.ltxt_pattern.string = gameOf(pattern).title;
    events.emit('S2C_QUICK_ALLINFO', true);
    stopTweens(this.node_screenScroll);
    this.screenScroll.numItems = this._insArr.length;
    const { gType } = getNowPatternRightType();
    const lit = this._insArr.findIndex(({ gameType }) => gameType === gType);
    this.screenScroll.scrollTo(lit < IN_SIGHT ? 0 : lit - 1);
    if (this._isFirstShow && sys.devLevel === SLOW_DEVICE) {
      this.node_screenScroll.setPosition(this.posArea.x, this.posArea.y);
      events.emit('SHOW_SECOND_HALL_SELECT_LIGHT');
    } else this.slideIn();
    this._isFirstShow = false;
  };

  /** Shows blood coins for the blood game, and coupons for all others. */
  private showMoney(pattern: number): void {
    const isBlood = pattern === GamePattern.BLOOD;
    this.nd_bloodCoinInfo.active = isBlood;
    this.btn_exchangebloodCoin.active = isBlood;
    this.nd_fuquanInfo.active = !isBlood;
  }

  private slideIn(): void {
    const list = this.node_screenScroll;
    const { x, y } = this.posArea;
    list.setPosition(this.startPosArea.x, this.startPosArea.y);
    const move = tween(list)
      .to(this.moveTime, { x: x - 10, y }, { easing: 'sineInOut' })
      .call(() => events.emit('SHOW_SECOND_HALL_SELECT_LIGHT'))
      .to(0.1, { x: x + 15 })
      .to(0.1, { x: x + 5 }, { easing: 'sineIn' });
    tween(list)
      .parallel(tween(list).to(this.moveTime, { opacity: 255 }), move)
      .start();
  }

  onScreenRender(item: Node, index: number): void {
    const level = this._insArr[index]!;
    const digit = level.gameType % 10;
    const picture = level.gameType <= 0 ? 0 : digit < HIGH_LEVEL ? 1 : 2;
    const view = item.getComponent(ScreenItem)!;
    view.index = index;
    view.initData(level, {
      sessionName: this.spf_name[digit] ?? null,
      sp: this.spf_session[picture] ?? null,
      guest: this.spf_guest[digit] ?? null,
    });
  }
}
