import { bind, Node } from '#engine';
import { PersonalNewDialog } from '#client/activity/personalDialog/PersonalNewDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { onNewDay } from '../../common/newDay.ts';
import { PageIndexType } from '../../common/personalPages.ts';
import { SwitchControl } from '../../framework/utils/SwitchControl.ts';
import { manorRoleTitleConfigTable } from '../../generated/ManorRoleTitleConfigTable/ManorRoleTitleConfigTable.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import {
  type ManorRoleTitleHelper,
  type ManorRoleTitleItemData,
  PageState,
  RewardState,
} from '../core/title/ManorPromotionTitle.ts';
import { ManorPromotionTitleItem } from './ManorPromotionTitleItem.ts';
import { ManorPromotionTitleUpgradeDialog } from './ManorPromotionTitleUpgradeDialog.ts';

declare global {
  interface Doors {
    ManorPromotionTitleDialog?: typeof ManorPromotionTitleDialog;
  }
}

/** Duration of turning a page, and how long an arrow is held until the next page turns. */
const TURN_SECONDS = 0.5;
const HOLD_SECONDS = 1;

/** The farmer's titles, one per page. `isNested`: closing the dialog returns to the one below. */
export class ManorPromotionTitleDialog extends UIDialog {
  static override PrefabRoute =
    R['manor-otherPre'].view_promotionTitle.view.ManorPromotionTitleDialog.ManorPromotionTitleDialog;

  declare extra: { isNested?: boolean } | null;
  @bind(Node) btn_close!: Node;
  @bind(List) comp_pageList!: List;
  @bind(Node) btn_skipPageLeft!: Node;
  @bind(Node) btn_skipPageRight!: Node;
  @bind(Node) btn_promotion!: Node;
  /** Starts at 1, like the titles. */
  _curPageIdx = 1;
  private isReady = false;
  private isLongScroll = false;
  private longDirection = 0;

  private get titles(): ManorRoleTitleHelper {
    return farm.player!.roleTitle;
  }
  private get pagesNum(): number {
    return this.titles.titleData.length;
  }

  override async onAsync(): Promise<void> {
    this.isReady = (await farm.player?.roleTitle.getRoleTitleInfo())?.ok ?? false;
  }

  override onInit(): void {
    onTap(this.btn_close, this.leave, this);
    onTap(this.btn_promotion, () => ui.waitsOpen(ManorPromotionTitleUpgradeDialog), this);
    this.bindArrow(this.btn_skipPageLeft, -1);
    this.bindArrow(this.btn_skipPageRight, 1);
    this.comp_pageList.node.on('scroll-ended', this.onPage, this);
    if (!this.isReady) {
      for (const button of [this.btn_skipPageLeft, this.btn_skipPageRight, this.btn_promotion]) button.active = false;
      toast.show('获取数据失败，请重试');
      return;
    }
    this.retainer.on(this.titles.event.refreshUI, this.refresh, this);
    this.echo(() => NodeTool.setActivity(this.btn_promotion.getChildByName('red_point'), this.titles.isPromotion));
    this.titles.refreshAllPoint();
    this.titles.maxPromotionID = manorRoleTitleConfigTable.getMaxIdentityID();
    this.refresh();
    onNewDay(this, this.renew);
  }

  /** Updates the daily rewards without leaving the page. */
  private readonly renew = async (): Promise<void> => {
    await this.titles.refresh();
    if (!this.isValid) return;
    this.comp_pageList.numItems = this.pagesNum;
    this.showArrows();
  };

  private refresh(): void {
    this._curPageIdx = Math.max(1, this.titles.curPromotionID);
    this.comp_pageList.numItems = this.pagesNum;
    this.comp_pageList.skipPage(this._curPageIdx - 1, 0);
    this.showArrows();
  }

  onRenderPage(page: Node, index: number): void {
    const row = this.titles.titleData[index];
    if (row) page.getComponent(ManorPromotionTitleItem)!.init(row);
  }

  // ---- pages

  private bindArrow(arrow: Node, by: 1 | -1): void {
    NodeTool.onClickStart(arrow, () => this.hold(by), this);
    onTap(
      arrow,
      () => {
        const isTap = !this.isLongScroll;
        this.letGo();
        if (isTap) this.turn(by);
      },
      this,
    );
    NodeTool.onClickCannel(arrow, this.letGo, this);
  }

  private hold(by: 1 | -1): void {
    this.letGo();
    this.longDirection = by;
    this.schedule(this.turnOn, HOLD_SECONDS);
  }

  private readonly turnOn = (): void => {
    this.isLongScroll = true;
    this.turn(this.longDirection);
  };

  private letGo(): void {
    this.unschedule(this.turnOn);
    this.isLongScroll = false;
    this.longDirection = 0;
  }

  private turn(by: number): void {
    const page = Math.min(Math.max(0, this.comp_pageList.curPageNum + by), this.pagesNum - 1);
    this.comp_pageList.skipPage(page, TURN_SECONDS);
    this._curPageIdx = page + 1;
    this.showArrows();
  }

  private onPage(): void {
    if (this.pagesNum === 0 || !this.isReady) return;
    this._curPageIdx = this.comp_pageList.curPageNum + 1;
    this.showArrows();
  }

  private showArrows(): void {
    const { _curPageIdx: page, pagesNum, titles } = this;
    this.btn_skipPageLeft.active = page > 1;
    this.btn_skipPageRight.active = page < pagesNum;
    if (page <= 1 || page >= pagesNum) this.letGo();
    // The page of the next title has its own button in this place.
    this.btn_promotion.active = titles.curPromotionID < pagesNum && page !== titles.curPromotionID + 1;
    this.markNews(this.btn_skipPageLeft, titles.titleData[page - 2]);
    this.markNews(this.btn_skipPageRight, titles.titleData[page]);
  }

  private markNews(arrow: Node, row: ManorRoleTitleItemData | undefined): void {
    if (!row) return;
    const hasVideo = row.videoRewardState === RewardState.Available && !SwitchControl.hideAllAdvert;
    const hasReward = [row.dayRewardState, row.normalRewardState].includes(RewardState.Available) || hasVideo;
    const isNews = row.pageState === PageState.complete && (hasReward || this.titles.isPromotion);
    NodeTool.setActivity(arrow.getChildByName('red_point'), isNews);
  }

  // ---- closing

  override onClickMask(): void {
    if (this.touchMask) void this.leave();
  }

  private async leave(): Promise<void> {
    const { isNested = false } = (this.extra ?? {}) as { isNested?: boolean };
    if (isNested) {
      this.onClickClose();
      return;
    }
    await ui.waitsOpen(PersonalNewDialog, { uid: user.uid, index: PageIndexType.UserInfo });
    if (this.isValid) ui.close(this);
  }
}

apc.defineVar('ManorPromotionTitleDialog', ManorPromotionTitleDialog);
skipManager.registerForUILayer(SkipID.ManorPromotionTitleDialog, ManorPromotionTitleDialog);
