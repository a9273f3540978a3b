import { bind, Label, Node, stopTweens, tween } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import type { PassLevel, PassReward } from '../../generated/ManorPassRewardConfigTable/ManorPassRewardConfigTable.ts';
import { manorPassHelper, RewardState, Track } from './ManorPassHelper.ts';
import type { ManorPassRewardPage } from './ManorPassRewardPage.ts';
import { effectOf, showItem, showPrivilege } from './page.ts';

const PICTURE_SIZE = 70;
const SMALL = 46;
const LEVEL_COLOUR = { reached: 0xa74a34, ahead: 0x4f5f8b } as const;
const NONE = -1;
/** Overlap between two pieces of the road, to hide the seam. */
const OVERLAP = 1;

/** A level with the rewards of both tracks and its piece of the road. */
export class ManorPassRewardItem extends XComponent {
  @bind(Node) nd_rewardN!: Node;
  @bind(Node) nd_rewardH!: Node;
  @bind(Node) nd_level!: Node;
  @bind(Label) lbl_lv!: Label;
  @bind(Node) nd_progress!: Node;
  @bind(Node) nd_fill!: Node;
  itemIndex = -1;
  private level: PassLevel | null = null;

  init(level: PassLevel, page: ManorPassRewardPage): void {
    this.level = level;
    this.showCell(this.nd_rewardN, Track.Normal, page);
    this.showCell(this.nd_rewardH, Track.Advanced, page);
    const isReached = level.state.get(level.nType) !== RewardState.Closed;
    const [ahead, reached] = this.nd_level.children;
    ahead!.active = !isReached;
    reached!.active = isReached;
    this.lbl_lv.string = String(level.lv);
    this.lbl_lv.node.color = isReached ? LEVEL_COLOUR.reached : LEVEL_COLOUR.ahead;
  }

  private showCell(cell: Node, track: Track, page: ManorPassRewardPage): void {
    const { lv, nReward, hReward, privilegeRewardId } = this.level!;
    this.showState(track);
    const part = (name: string): Node => cell.getChildByName(name)!;
    const [icon, label] = [part('nd_one').getChildByName('sp_icon')!, part('nd_one').getChildByName('lbl_num')!];
    const isPrivilege = track === Track.Advanced && privilegeRewardId !== NONE;
    const rewards = isPrivilege ? [] : track === Track.Advanced ? hReward : nReward;
    const isOne = isPrivilege || rewards.length === 1;
    icon.active = label.active = isOne;
    this.showSeveral(part('nd_more'), isOne ? [] : rewards);
    if (isPrivilege) {
      NodeTool.setLabel(label, effectOf(privilegeRewardId));
      showPrivilege(icon, privilegeRewardId, PICTURE_SIZE, this.retainer);
    } else if (isOne) showItem(icon, label, rewards[0]!, PICTURE_SIZE, this.retainer);
    onTap(part('btn_get'), () => page.claim(lv, track));
    onTap(cell, () => page.explain(cell, this.level!, track));
  }

  private showSeveral(area: Node, rewards: readonly PassReward[]): void {
    area.children.forEach((icon, at) => {
      const reward = rewards[at];
      icon.active = reward !== undefined;
      if (reward) showItem(icon, null, reward, SMALL, this.retainer);
    });
  }

  /** Updates a reward. Also called after a claim, if the row still shows that level. */
  showState(track: Track): void {
    const cell = track === Track.Advanced ? this.nd_rewardH : this.nd_rewardN;
    const state = this.level?.state.get(track) ?? RewardState.Closed;
    const isReady = state === RewardState.Ready;
    NodeTool.setActivity(cell.getChildByName('icon_lock'), state === RewardState.Closed);
    NodeTool.setActivity(cell.getChildByName('icon_got'), state === RewardState.Claimed);
    for (const name of ['btn_get', 'nd_light']) NodeTool.setActivity(cell.getChildByName(name), isReady);
    NodeTool.setActivity(cell.find('nd_one/nd_ready'), isReady);
  }

  /** The first and last piece end at their level, the others between two levels. */
  setProgressWidthAndPos(gap: number, count: number): void {
    const { width } = this.node;
    const isFirst = this.itemIndex === 0;
    const isEnd = isFirst || this.itemIndex === count - 1;
    const length = isEnd ? (width + gap) / 2 : width + gap;
    this.nd_progress.width = length + OVERLAP;
    this.nd_progress.x = isFirst ? 0 : -(width + gap) / 2;
    this.nd_fill.width = length * this.filled();
    this.nd_fill.active = this.nd_fill.width > 0;
  }

  /** The filled part of this piece, from 0 to 1. The way between two levels is split between their two pieces. */
  private filled(): number {
    const { nowLevel, levelMax, nowExp } = manorPassHelper;
    const lv = this.itemIndex;
    const share = nowExp.max > 0 ? Math.min(1, nowExp.now / nowExp.max) : 0;
    if (lv < nowLevel || (lv === nowLevel && lv === levelMax)) return 1;
    if (lv === nowLevel) return lv === 0 ? Math.min(1, 2 * share) : Math.min(1, share + 0.5);
    if (lv !== nowLevel + 1) return 0;
    const beyond = Math.max(0, share - 0.5);
    return lv === levelMax ? 2 * beyond : beyond;
  }

  /** Animates the rewards when the page opens. */
  popIn(after: number): void {
    for (const cell of [this.nd_rewardN, this.nd_rewardH]) {
      stopTweens(cell);
      cell.scale = 0.3;
      tween(cell).delay(after).to(0.24, { scale: 1 }, { easing: 'backOut' }).start();
    }
  }

  get lv(): number | undefined {
    return this.level?.lv;
  }
}
