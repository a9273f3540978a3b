import { bind, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ask } from '#client/src/net/ask.ts';
import type { PassLevel } from '../../generated/ManorPassRewardConfigTable/ManorPassRewardConfigTable.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { BtnType, ManorRewardPropType } from '../core/reward/rewardInfo.ts';
import { skipManager } from '../core/skip/SkipManager.ts';
import { manorPassHelper, RewardState, Track } from './ManorPassHelper.ts';
import { ManorPassRewardItem } from './ManorPassRewardItem.ts';
import { buyAdvanced, effectOf, type PassPage, showBuyButton } from './page.ts';
import type { RewardBubble, TipBubble } from './TipBubble.ts';

const NONE = -1;
const TRACK_NAMES = { [Track.Normal]: '经济通行证', [Track.Advanced]: '高级通行证' } as const;
/** Duration of scrolling to the first reward to claim. */
const SCROLL_SECONDS = 0.35;
/** Delay between the levels as they appear. */
const DELAY_SECONDS = 0.05;
/** Number of levels visible before the current one. */
const BEFORE = 1;

/** The road of the season: all levels with the rewards of both tracks. */
export class ManorPassRewardPage extends XComponent implements PassPage {
  @bind(List) comp_list!: List;
  @bind(Node) btn_buy!: Node;
  @bind(Node) nd_owned!: Node;
  nd_rewardTips: RewardBubble | null = null;
  private check: () => void = () => {};
  /** Levels and tracks whose claim is in progress. */
  private readonly claiming = new Set<string>();

  override onLoad(): void {
    onTap(this.btn_buy, this.onClickBuy, this);
    this.retainer.on('MANOR_PASS_LEVELUPDATE', this.refresh, this);
  }

  initTipsNode(bubble: TipBubble): void {
    if (this.nd_rewardTips) return;
    this.nd_rewardTips = bubble as RewardBubble;
    onTap(this.nd_rewardTips.btn_check, () => this.check(), this);
  }

  onOpen(): void {
    manorPassHelper.loadRewardDataFormJson();
    this.redraw();
    // If there is no reward to claim, stay at the current level.
    this.comp_list.scrollTo(Math.max(0, manorPassHelper.nowLevel - BEFORE), 0);
    this.jumpToCangetReward(0, 0);
    this.comp_list.content.children.forEach((row, at) =>
      row.getComponent(ManorPassRewardItem)!.popIn(at * DELAY_SECONDS),
    );
  }

  private refresh(): void {
    manorPassHelper.loadRewardDataFormJson();
    this.redraw();
    this.jumpToCangetReward();
  }

  private redraw(): void {
    this.comp_list.numItems = manorPassHelper.rewardMap.size;
    showBuyButton(this.btn_buy);
    this.nd_owned.active = manorPassHelper.checkRewardTypeIsUnLock(Track.Advanced);
  }

  onRenderReward(node: Node, index: number): void {
    const level = manorPassHelper.rewardMap.get(index);
    const row = node.getComponent(ManorPassRewardItem);
    if (!level || !row) return;
    row.itemIndex = index;
    row.init(level, this);
    row.setProgressWidthAndPos(this.comp_list.spacing.x, this.comp_list.numItems);
  }

  jumpToCangetReward(limit = 0, time = SCROLL_SECONDS): void {
    const level = manorPassHelper.checkNoGetRewardIndex(limit);
    if (level !== NONE) this.comp_list.scrollTo(Math.max(0, level - BEFORE), time);
  }

  // ---- claims

  async claim(lv: number, track: Track): Promise<void> {
    const key = `${lv} ${track}`;
    if (this.claiming.has(key)) return;
    this.claiming.add(key);
    const asked = manorPassHelper.getPassRewardInfo(lv, track);
    const gain = await ask(this, asked, manorPassHelper.getRewardErrCode, { late: true });
    this.claiming.delete(key);
    if (!gain) return;
    this.showGain(gain);
    if (!this.isValid) return;
    manorPassHelper.rewardMap.get(lv)?.state.set(track, RewardState.Claimed);
    const row = this.comp_list.getItemByListId(lv)?.getComponent(ManorPassRewardItem);
    if (row?.lv === lv) row.showState(track);
    this.jumpToCangetReward(lv);
  }

  /** Shows the reward, and without the advanced pass also what it would add. */
  private showGain({ pid, reward }: { pid: number; reward: readonly { id: number; cnt: number | string }[] }): void {
    const gain =
      pid > 0
        ? { propInfo: [{ id: pid, cnt: 1 }], propType: ManorRewardPropType.PRIVILIGE }
        : { propInfo: reward.map(({ id, cnt }) => ({ id, cnt })) };
    if (manorPassHelper.checkRewardTypeIsUnLock(Track.Advanced)) {
      ManorRewardDialog.showUI(gain);
      return;
    }
    ManorRewardDialog.showUI({
      ...gain,
      isManorPass: true,
      passPropInfo: this.missed(),
      dialogData: {
        btnType: BtnType.MANORPASS,
        callBack: {
          multipleGetFunc: (dialog) => {
            dialog.hideSelf();
            this.onClickBuy();
          },
        },
      },
    });
  }

  private missed(): { id: number; cnt: number; privilege?: boolean }[] {
    return [...manorPassHelper.rewardMap.values()]
      .filter(({ lv, state }) => lv <= manorPassHelper.nowLevel && state.get(Track.Advanced) === RewardState.Closed)
      .flatMap<{ id: number; cnt: number; privilege?: boolean }>(({ hReward, privilegeRewardId }) =>
        hReward.length > 0
          ? hReward.map(({ id, num }) => ({ id, cnt: num }))
          : [{ id: privilegeRewardId, cnt: 1, privilege: true }],
      );
  }

  onClickBuy(): void {
    buyAdvanced(() => {
      if (this.isValid) this.redraw();
    });
  }

  // ---- explanations

  explain(cell: Node, level: PassLevel, track: Track): void {
    const bubble = this.nd_rewardTips;
    if (bubble?.toggle(cell, [bubble.btn_check])) this.showRewardTipsNew(bubble, level, track);
  }

  private showRewardTipsNew(bubble: RewardBubble, level: PassLevel, track: Track): void {
    const { lv, nReward, hReward, privilegeRewardId } = level;
    const isAdvanced = track === Track.Advanced;
    const isLocked = isAdvanced && !manorPassHelper.checkRewardTypeIsUnLock(Track.Advanced);
    const [item] = isAdvanced ? hReward : nReward;
    const privilege = isAdvanced ? manorPassHelper.getPrivilegeDataFormId(privilegeRewardId) : null;
    const { name = '', dec = '', effectType = NONE } = (item && warehouseConfigTable.get(item.id)) ?? {};
    bubble.lbl_from.string = `<color=#DC9203>${TRACK_NAMES[track]}</c><color=#7A564E> ${lv}${
      isLocked ? '级可解锁' : '级奖励'
    }</c>`;
    bubble.lbl_title.string = privilege?.effectName ?? name;
    bubble.lbl_write.string = privilege ? `${privilege.effectName}${effectOf(privilegeRewardId)}` : dec;
    bubble.lbl_lock.active = isLocked;
    const effect = privilege ? NONE : effectType;
    bubble.btn_check.active = effect !== NONE;
    bubble.fit();
    this.check = () => void skipManager.skipFormSkipSubType(effect, { selectId: item?.id });
  }
}
