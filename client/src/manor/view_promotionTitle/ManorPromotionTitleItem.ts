import { bind, Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { TitleReward } from '#protocol/numbers.ts';
import { explainOnTap, showGood } from '../../common/showGood.ts';
import { watchVideo } from '../../common/watchVideo.ts';
import { SwitchControl } from '../../framework/utils/SwitchControl.ts';
import { manorPrivilegeHelper } from '../core/privilege/ManorPrivilegeHelper.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { type ManorRoleTitleItemData, PageState, RewardState } from '../core/title/ManorPromotionTitle.ts';
import { ManorPrivilegeTipItem } from './ManorPrivilegeTipItem.ts';
import { ManorPromotionPgItem } from './ManorPromotionPgItem.ts';
import { type Need, needsOf, promote, succeeded, showTitle, titles } from './promotion.ts';

interface Goods {
  id: number;
  cnt: number;
}
/** The page of a title. */
export class ManorPromotionTitleItem extends ListItem {
  @bind(Label) lbl_titleName!: Label;
  @bind(Node) nd_titleLvBg!: Node;
  @bind(Node) nd_titleLvTxt!: Node;
  @bind(Node) nd_promotionReward!: Node;
  @bind(Node) nd_dayReward!: Node;
  @bind(List) sv_promotionReward!: List;
  @bind(List) sv_dayReward!: List;
  @bind(List) sv_privilege1!: List;
  @bind(List) sv_privilege2!: List;
  @bind(List) comp_progressAreaList!: List;
  @bind(Node) btn_upPromotion!: Node;
  @bind(Node) icon_upMax!: Node;
  private data!: ManorRoleTitleItemData;
  private dayRewardList: readonly Goods[] = [];
  private privileges: readonly (readonly number[])[] = [[], []];
  private needs: readonly Need[] = [];
  private isAlreadyClick = false;
  private isBusy = false;

  override onLoad(): void {
    const tap = (area: Node, name: string, action: () => Promise<void>): void =>
      onTap(area.getChildByName(name), () => action(), this);
    tap(this.nd_promotionReward, 'btn_get', () => this.onClickPromotionReward());
    tap(this.nd_dayReward, 'btn_get', () => this.onClickDayReward());
    tap(this.nd_dayReward, 'btn_getVideo', () => this.onClickVideoReward());
    onTap(this.btn_upPromotion, () => this.promote(), this);
    this.echo(() => {
      const dot = this.btn_upPromotion.getChildByName('red_point');
      NodeTool.setActivity(dot, farm.player?.roleTitle.isPromotion ?? false);
    });
  }

  init(row: ManorRoleTitleItemData): void {
    this.data = row;
    this.lbl_titleName.string = `${row.titleName} 晋升条件`;
    const { curPromotionID, maxPromotionID } = titles();
    void showTitle(this, this.nd_titleLvBg, row.titleBg);
    void showTitle(this, this.nd_titleLvTxt, row.titleIcon);
    this.sv_promotionReward.numItems = row.targetReward.length;
    this.showPromotionReward();
    this.showDayReward();
    this.showPrivileges(row.titlePrivilege);
    this.needs = needsOf(row);
    this.comp_progressAreaList.numItems = this.needs.length;
    this.btn_upPromotion.active = row.titleLevel === curPromotionID + 1;
    this.icon_upMax.active = curPromotionID >= maxPromotionID;
  }

  // ---- rewards

  private showPromotionReward(): void {
    const { pageState, normalRewardState, titleName } = this.data;
    const isAhead = pageState === PageState.uncomplete;
    showOne(this.nd_promotionReward, {
      btn_get: !isAhead && normalRewardState === RewardState.Available,
      lbl_hasGet: !isAhead && normalRewardState === RewardState.AlreadyGet,
      lbl_tip: isAhead,
    });
    NodeTool.setLabel(this.nd_promotionReward.getChildByName('lbl_tip'), `${titleName}可领取`);
  }

  private showDayReward(): void {
    const { titleLevel, titleName, pageState, dayRewardState, videoRewardState } = this.data;
    const isAhead = pageState === PageState.uncomplete;
    const isPast = titleLevel < titles().curPromotionID;
    const isHeld = !isAhead && !isPast;
    const canGet = isHeld && dayRewardState === RewardState.Available;
    const canWatch = isHeld && !canGet && videoRewardState === RewardState.Available && !SwitchControl.hideAllAdvert;
    showOne(this.nd_dayReward, {
      btn_get: canGet,
      btn_getVideo: canWatch,
      lbl_hasGet: isHeld && !canGet && !canWatch,
      lbl_lower: isPast,
      lbl_tip: isAhead,
    });
    NodeTool.setLabel(this.nd_dayReward.getChildByName('lbl_tip'), `${titleName}可领取`);
    this.dayRewardList =
      dayRewardState === RewardState.AlreadyGet ? this.data.videoRewardFormat : this.data.dayRewardFormat;
    this.sv_dayReward.numItems = this.dayRewardList.length;
  }

  onPromotionRewardListRender(cell: Node, index: number): void {
    this.showReward(cell, this.data.targetReward[index]!);
  }
  onDayRewardListRender(cell: Node, index: number): void {
    this.showReward(cell, this.dayRewardList[index]!);
  }
  private showReward(cell: Node, good: Goods): void {
    showGood(cell, good, this.retainer);
    explainOnTap(cell, good);
  }

  /** Claims a reward and shows it after the server has granted it. */
  private async claim(kind: TitleReward): Promise<boolean> {
    if (this.isBusy) return false;
    this.isBusy = true;
    const claimed = await titles().getLevelReward(kind, this.data.titleLevel);
    this.isBusy = false;
    if (!succeeded(claimed)) return false;
    ManorRewardDialog.showUI({ propInfo: claimed.value!.reward });
    return this.isValid;
  }

  private async onClickPromotionReward(): Promise<void> {
    if (await this.claim(TitleReward.Promotion)) this.showPromotionReward();
    titles().refreshPromotionRewardPoint();
  }

  private async onClickDayReward(): Promise<void> {
    if (await this.claim(TitleReward.Day)) this.showDayReward();
    titles().refreshDayRewardPoint();
  }

  private async onClickVideoReward(): Promise<void> {
    if (this.isAlreadyClick) return;
    this.isAlreadyClick = true;
    const way = await watchVideo();
    this.isAlreadyClick = false;
    if (way === null || !this.isValid) return;
    if (await this.claim(TitleReward.Video)) this.showDayReward();
    titles().refreshDayRewardPoint();
  }

  // ---- promotion

  private async promote(): Promise<void> {
    if (this.isBusy) return;
    if (!titles().isPromotion) {
      toast.show('条件不足，无法晋升');
      return;
    }
    this.isBusy = true;
    await promote();
    this.isBusy = false;
  }

  // ---- privileges and requirements

  /** In two columns if there are privileges of several types. */
  private showPrivileges(ids: readonly number[]): void {
    const kinds = new Set(ids.map((id) => manorPrivilegeHelper.getPrivilegeInfoFormPid(id)?.privilegeType));
    const half = kinds.size > 1 ? Math.ceil(ids.length / 2) : ids.length;
    this.privileges = [ids.slice(0, half), ids.slice(half)];
    [this.sv_privilege1, this.sv_privilege2].forEach((list, column) => {
      list.node.active = this.privileges[column]!.length > 0;
      list.numItems = this.privileges[column]!.length;
    });
  }

  onPrivilege1ListRender(line: Node, index: number): void {
    line.getComponent(ManorPrivilegeTipItem)!.init(this.privileges[0]![index]!, this.data.titleLevel);
  }
  onPrivilege2ListRender(line: Node, index: number): void {
    line.getComponent(ManorPrivilegeTipItem)!.init(this.privileges[1]![index]!, this.data.titleLevel);
  }

  onRenderPgList(row: Node, index: number): void {
    row.getComponent(ManorPromotionPgItem)!.init(this.needs[index]!);
  }
}

const showOne = (area: Node, shown: Readonly<Record<string, boolean>>): void => {
  for (const [name, isShown] of Object.entries(shown)) NodeTool.setActivity(area.getChildByName(name), isShown);
};
