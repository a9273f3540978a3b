import { bind, bindAll, Node } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { view } from '#client/framework/view/View.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { GamePattern, RANKED_MATCH } from '#protocol/cards.ts';
import { OtherPlayDialog } from '../activity/otherPlayDialog/OtherPlayDialog.ts';
import { HallCenterBtnType } from '../main/centerArea/HallCenterAreaCfg.ts';
import { HallCenterItemView } from '../main/centerArea/HallCenterItemView.ts';
import type { Hall } from '../main/Hall.ts';
import { hallData } from '../main/HallData.ts';
import { SlidingArea } from '../main/SlidingArea.ts';
import { Friend_OpenRoomDialog } from '../openRoom/Friend_OpenRoomDialog.ts';
import { RankSeasonRewardDIalog } from '../rankReward/RankSeasonRewardDIalog.ts';

const { classics, wild, friend, rank, more, four, continuebomb, wildbig } = HallCenterBtnType;
/** The button type of each node. */
const NODES = [classics, wild, friend, rank, more, four, continuebomb, wildbig];
const WILD_RULES = 2;
/** Distance from the area to the right edge of the window. */
const MARGIN = -9;
const WIDE_MARGIN = 37;

/** The buttons of the game modes in the middle of the lobby. */
export class HallCenter extends SlidingArea {
  @bind(Node) nd_containerArea!: Node;
  @bindAll(HallCenterItemView, 'nd_containerArea') nd_btnArray!: HallCenterItemView[];
  @bind(Node) btn_recreation!: Node;
  protected override readonly axis = 'y';
  private isOpening = false;

  private readonly clicks: Readonly<Record<string, () => unknown>> = {
    ...Object.fromEntries(
      [classics, wild, rank, four, continuebomb, wildbig].map((type) => [type, () => this.openMode(type)]),
    ),
    [friend]: () => this.openDialog(Friend_OpenRoomDialog),
    // The button "more" opens the blood game, where the other modes have tabs.
    [more]: () => this.openRooms(GamePattern.BLOOD, GamePattern.BLOOD),
  };

  private readonly rules: Readonly<Record<string, () => unknown>> = {
    [wild]: () => this.openDialog(apc.PatternRulesDialog, WILD_RULES),
    [wildbig]: () => this.openDialog(apc.PatternRulesDialog, WILD_RULES),
    [rank]: () => this.openDialog(RankSeasonRewardDIalog),
  };

  protected override get slider(): Node {
    return this.nd_containerArea;
  }

  protected override outside(): number {
    return -view.win_size.height / 2 - this.nd_containerArea.height;
  }

  protected override away(): number {
    return -(view.win_size.height + this.node.height) / 2;
  }

  protected override inside(): number {
    return 1.3;
  }

  override sceen169(): void {
    this.node.widget!.right = MARGIN;
  }

  override sceen219(): void {
    this.node.widget!.right = WIDE_MARGIN;
  }

  override sceenIpad(): void {
    this.sceen169();
  }

  private openDialog(...[type, extra]: Parameters<typeof ui.waitsOpen>): void {
    playClickAudio();
    void ui.waitsOpen(type, extra);
  }

  override onLoad(): void {
    onTap(this.btn_recreation, () => this.openDialog(OtherPlayDialog), this);
  }

  override runInit(): void {
    const { hallCenterAreaMgr: manager } = hallData;
    manager.setMain([SwitchControl.dayFastCrl]);
    for (const type of manager.btnOrder) {
      const view = this.viewOf(type);
      view.initParentSrc(this);
      view.init(manager.getBtnInfoTypeFormBtnType(type));
      view.clickFun = this.clicks[type] ?? null;
      view.clickRulesFun = this.rules[type] ?? null;
    }
    this.uiHideAdapte();
    this.showTweenStart();
  }

  uiHideAdapte(): void {
    for (const view of this.nd_btnArray) view.conditionShow();
  }

  /** The button to other games stands beside the modes, and is shown and hidden with them. */
  override show(done?: () => void): void {
    super.show(done);
    this.btn_recreation.active =
      user.moreGame.length > 0 && isThisPfid([ChannelType.WechatGame]) && !SwitchControl.isReviewed;
  }

  override hide(done?: () => void): void {
    super.hide(done);
    this.btn_recreation.active = false;
  }

  private viewOf(type: HallCenterBtnType): HallCenterItemView {
    return this.nd_btnArray[NODES.indexOf(type)]!;
  }

  /** @outside */
  getBtnFormType(type: HallCenterBtnType): Node {
    return this.viewOf(type).node;
  }

  /** @outside */
  hideAllBtn(): void {
    for (const node of this.nd_containerArea.children) node.active = false;
  }

  /** Opens the rooms of a mode. The ranked game has only one, so it starts directly. */
  private async openMode(type: HallCenterBtnType): Promise<void> {
    if (type === rank) {
      events.emit('PREPARE_TO_ROOM', { gameType: RANKED_MATCH, isFast: false });
      return;
    }
    const { pattern, secondhallType } = hallData.hallCenterAreaMgr.getBtnInfoTypeFormBtnType(type)!;
    await this.openRooms(pattern!, secondhallType!);
  }

  private async openRooms(pattern: GamePattern, page: number): Promise<void> {
    const hall = this.mainView as Hall;
    if (this.isOpening || hall.hallnum !== 1) return;
    this.isOpening = true;
    const isThere = await hall.loadSecondHall();
    this.isOpening = false;
    if (!isThere || !this.isValid) return;
    ModData.nowSelectPattern = pattern;
    hallData.secondhallType = page;
    hall.hideFirstHall();
  }
}
