import { bind, Label, Node, ProgressBar, RichText, type SpriteFrame } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { List } from '#client/framework/list/List.ts';
import { ListItem } from '#client/framework/list/ListItem.ts';
import type { Result } from '#client/framework/shared/task/result.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { explainOnTap, showGood } from '../../common/showGood.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { watchVideo } from '../../common/watchVideo.ts';
import { SwitchControl } from '../../framework/utils/SwitchControl.ts';
import { manorLevelConfigTable } from '../../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { WarehouseID } from '../../generated/WarehouseConfigTable/WarehouseID.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { manorPrivilegeHelper } from '../core/privilege/ManorPrivilegeHelper.ts';
import {
  ManorPromotionJumpType,
  type ManorRoleTitleHelper,
  type ManorRoleTitleItemData,
  PageState,
  RewardState,
  TitleReward,
} from '../core/title/ManorPromotionTitle.ts';

interface Goods {
  id: number;
  cnt: number;
}
/** Something that the title asks for. */
interface Need {
  jumpType: ManorPromotionJumpType;
  nowPg: number;
  maxPg: number;
  txt: string;
}

const PLATE = 250;
const ICON = 34;

const titles = (): ManorRoleTitleHelper => apc.manorPlayer!.roleTitle;

/** The page of one title. */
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

  override onLoad(): void {
    const tap = (area: Node, name: string, action: () => Promise<void>): void =>
      NodeTool.onClickEnd(area.getChildByName(name), () => void action(), this);
    tap(this.nd_promotionReward, 'btn_get', () => this.onClickPromotionReward());
    tap(this.nd_dayReward, 'btn_get', () => this.onClickDayReward());
    tap(this.nd_dayReward, 'btn_getVideo', () => this.onClickVideoReward());
    NodeTool.onClickEnd(this.btn_upPromotion, () => void this.promote(), this);
    this.echo(() => {
      const dot = this.btn_upPromotion.getChildByName('red_point');
      NodeTool.setActivity(dot, apc.manorPlayer?.roleTitle.isPromotion ?? false);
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

  /** Once the server has given it, the player sees what it was. */
  private async claim(kind: TitleReward, goods: readonly Goods[]): Promise<boolean> {
    const claimed = await titles().getLevelReward(kind, this.data.titleLevel);
    if (!said(claimed)) return false;
    apc.manorRewardDialog.showUI({ propInfo: [...goods] });
    return this.isValid;
  }

  private async onClickPromotionReward(): Promise<void> {
    if (await this.claim(TitleReward.Promotion, this.data.targetReward)) this.showPromotionReward();
    titles().refreshPromotionRewardPoint();
  }

  private async onClickDayReward(): Promise<void> {
    if (await this.claim(TitleReward.Day, this.data.dayRewardFormat)) this.showDayReward();
    titles().refreshDayRewardPoint();
  }

  private async onClickVideoReward(): Promise<void> {
    if (this.isAlreadyClick) return;
    this.isAlreadyClick = true;
    const way = await watchVideo();
    this.isAlreadyClick = false;
    if (way === null || !this.isValid) return;
    if (await this.claim(TitleReward.Video, this.data.videoRewardFormat)) this.showDayReward();
    titles().refreshDayRewardPoint();
  }

  // ---- the next title

  private isBusy = false;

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

  // ---- privileges and needs

  /** In two columns, where they are of more than one kind. */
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

/** Says why not. */
function said(result: Result<unknown>): boolean {
  if (!result.ok) toast.show(String(result.err));
  return result.ok;
}

/** Climbs one title. False when the server refuses, which the player is told. */
export async function promote(onDone?: () => void): Promise<boolean> {
  const risen = await titles().upTitleLevel();
  if (!said(risen)) return false;
  titles().refreshAllPoint();
  titles().event.refreshUI.emit();
  onDone?.();
  toast.show('晋升成功');
  return true;
}

const showOne = (area: Node, shown: Readonly<Record<string, boolean>>): void => {
  for (const [name, isShown] of Object.entries(shown)) NodeTool.setActivity(area.getChildByName(name), isShown);
};

/** Half of a title's board: its ground, or its words. Some titles have no words of their own. */
export function showTitle(
  owner: ListItem | Parameters<ManorRoleTitleHelper['getIdentityIcon']>[0],
  node: Node,
  name: string,
): Promise<boolean> {
  const loading = titles()
    .getIdentityIcon(owner, name)
    .then((loaded): SpriteFrame | null => (loaded?.ok ? loaded.value : null));
  return showPicture(node, loading, PLATE);
}

const { LEVEL, POPULATION, REPUTAIION, BEAUTIFUL } = ManorPromotionJumpType;

export function needsOf(row: ManorRoleTitleItemData): Need[] {
  const { manorLevel, manorPoPulation, manorReputation, manorBeautiful } = titles();
  const all: readonly Need[] = [
    { jumpType: LEVEL, nowPg: manorLevel, maxPg: row.manorLevel, txt: '庄园等级' },
    { jumpType: POPULATION, nowPg: manorPoPulation, maxPg: row.manorPoPulation, txt: '庄园人口' },
    { jumpType: REPUTAIION, nowPg: manorReputation, maxPg: row.reputation, txt: '庄园信誉值' },
    { jumpType: BEAUTIFUL, nowPg: manorBeautiful, maxPg: row.beautiful, txt: '庄园美观值' },
  ];
  return all.filter(({ maxPg }) => maxPg > 0);
}

/** Items that stand for each need. */
const ITEMS: Partial<Record<ManorPromotionJumpType, number>> = {
  [LEVEL]: WarehouseID.ManorExp,
  [REPUTAIION]: WarehouseID.Reputation,
  [BEAUTIFUL]: WarehouseID.Beautiful,
};

/** How far the farm is from one need. */
export class ManorPromotionPgItem extends ListItem {
  @bind(ProgressBar) pb_need!: ProgressBar;
  @bind(Label) lbl_need!: Label;
  @bind(Label) lbl_name!: Label;
  @bind(Node) sp_icon!: Node;
  @bind(Node) btn_add!: Node;

  init({ jumpType, nowPg, maxPg, txt }: Need): void {
    this.pb_need.progress = Math.min(1, nowPg / maxPg);
    this.lbl_need.string = `${nowPg}/${maxPg}`;
    this.lbl_name.string = txt;
    const item = ITEMS[jumpType];
    this.btn_add.active = item !== undefined;
    void showPicture(this.sp_icon, item ? apc.ModLoadAsset.loadRes(item, this.retainer) : Promise.resolve(null), ICON);
    const target = jumpType === LEVEL ? (manorLevelConfigTable.get(maxPg)?.needExp ?? 0) : maxPg;
    NodeTool.setTouchEnd(this.btn_add, () => {
      apc.manor?.audio.playManorAudio(ManorAudioID.CLICK);
      void titles().jumpOther(jumpType, target);
    });
    const effectType = warehouseConfigTable.get(item ?? 0)?.effectType;
    const explain = (): void => {
      if (item && effectType !== undefined) apc.TipUI.show({ target: this.sp_icon, data: { id: item, effectType } });
    };
    NodeTool.setTouchEnd(this.sp_icon, explain);
  }
}

const NUMBERS = [1, 15, 16];
const [GREEN, BROWN] = ['#29a670', '#7a564e'];

/** One thing that a title brings, and whether the title before brought it too. */
export class ManorPrivilegeTipItem extends ListItem {
  @bind(Node) sp_new!: Node;
  @bind(Node) sp_old!: Node;
  @bind(RichText) rt_text!: RichText;

  init(privilegeId: number, titleLevel: number): void {
    const row = manorPrivilegeHelper.getPrivilegeInfoFormPid(privilegeId);
    if (!row) return;
    const { privilegeType, effectValue, effectDec } = row;
    const before = titles().getDataFromLevel(titleLevel - 1)?.titlePrivilege ?? [];
    const isNew = !before.some(
      (id) => manorPrivilegeHelper.getPrivilegeInfoFormPid(id)?.privilegeType === privilegeType,
    );
    const [name = '', rest] = effectDec.split('+');
    const value = NUMBERS.includes(privilegeType) ? String(effectValue) : `${effectValue / 100}%`;
    const words = rest === undefined ? name.split('-')[0]! : name;
    this.sp_new.active = isNew;
    this.sp_old.active = !isNew;
    const amount = `<color=${GREEN}>${rest === undefined ? '' : '+'}${value}</color>`;
    this.rt_text.string = `<color=${isNew ? GREEN : BROWN}>${words}：</color>${amount}`;
  }
}
