import { bind, Label, Node, ProgressBar, type ScrollView } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { clubButtonOver } from '#client/src/common/clubButton.ts';
import { shared } from '#client/src/common/mod/functions/shared.ts';
import { itemLook } from '#client/src/common/visual/itemLook.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import type { GameClubButton } from '#client/src/framework/sdk/hosts/hosts.ts';
import { ask } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { GoodKind, RewardStatus } from '#protocol/numbers.ts';
import type { Task } from '#protocol/webApi.ts';
import { showRewards } from '../shared/showRewards.ts';

const PICTURE = 56;
const FADED = 180;

/** A task of the game circle. While it is open, the host's own button covers "go". */
export class GameCircleTaskItem extends XComponent {
  @bind(Label) lbl_taskName!: Label;
  @bind(Label) lbl_reward!: Label;
  @bind(Label) lbl_progressNum!: Label;
  @bind(ProgressBar) comp_progressbar!: ProgressBar;
  @bind(Node) btn_go!: Node;
  @bind(Node) btn_get!: Node;
  @bind(Node) nd_finishTag!: Node;
  @bind(Node) nd_rewardIcon!: Node;
  private task: Task | null = null;
  private refresh: () => void = () => {};
  private scroll: ScrollView | null = null;
  private club: GameClubButton | null = null;

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_get, () => this.claim(), this);
  }

  override onDisable(): void {
    this.dropClub();
  }

  init(task: Task, refresh: () => void, scroll: ScrollView): void {
    Object.assign(this, { task, refresh });
    this.listenTo(scroll);
    this.dropClub();
    const { status, tips, finish, num, reward } = task;
    const { tid: id, num: count } = reward[0]!;
    const { amount, picture } = itemLook({ id, num: count, type: GoodKind.Item }, this.retainer);
    void showPicture(this.nd_rewardIcon, picture, PICTURE);
    this.lbl_reward.string = amount;
    this.lbl_taskName.string = tips;
    this.comp_progressbar.progress = finish / num;
    this.lbl_progressNum.string = `${finish}/${num}`;
    this.node.opacity = status === RewardStatus.Claimed ? FADED : 255;
    this.btn_go.active = status === RewardStatus.None;
    this.btn_get.active = status === RewardStatus.Claimable;
    this.nd_finishTag.active = status === RewardStatus.Claimed;
    // When the row has its final position.
    if (this.btn_go.active) this.scheduleOnce(() => this.putClub());
  }

  private listenTo(scroll: ScrollView): void {
    if (this.scroll) return;
    this.scroll = scroll;
    scroll.node.on('scrolling', () => this.club?.hide(), this);
    scroll.node.on('scroll-ended', () => this.club && this.putClub(), this);
  }

  private putClub(): void {
    this.dropClub();
    if (!this.btn_go.active) return;
    this.club = clubButtonOver(this.btn_go, () => (shared.updateClubDataOnShowDirty = true));
    if (!this.isInSight()) this.club?.hide();
  }

  private isInSight(): boolean {
    const { node: list } = this.scroll!;
    const fromMiddle = list.toLocal(this.btn_go.toWorld()).y - (0.5 - list.anchorY) * list.height;
    return Math.abs(fromMiddle) < (list.height + this.node.height) / 2;
  }

  private dropClub(): void {
    this.club?.destroy();
    this.club = null;
  }

  private async claim(): Promise<void> {
    const gifts = await ask(this, () => httpSend.gameCircleReward(this.task!.id), {}, { late: true });
    if (!gifts) return;
    showRewards(
      '游戏圈福利',
      (gifts as Task['reward']).map(({ tid: id, num }) => ({ id, num, type: GoodKind.Item })),
    );
    this.refresh();
  }
}
