import { bind, instantiate, Label, Node, type Prefab, ProgressBar } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { explainOnTap, showGood } from '#client/src/common/showGood.ts';
import { RewardStatus } from '#protocol/numbers.ts';
import { type NoviceTask, stateOf } from './NewPlayerAct.ts';

/** A task of a day. */
export class NoviceGiftItem extends XComponent {
  @bind(Label) lbl_task!: Label;
  @bind(Node) nd_reward!: Node;
  @bind(ProgressBar) pb_task!: ProgressBar;
  @bind(Label) lbl_progress!: Label;
  /** Buttons for an open task, a claimable reward and a claimed one. */
  @bind(Node) btn_go!: Node;
  @bind(Node) btn_get!: Node;
  @bind(Node) nd_got!: Node;
  pfb_reward: Prefab | null = null;

  setUI(task: NoviceTask, isActivated: boolean, callback: () => void): void {
    const [done = 0, target = 0] = task.Progress;
    const state = stateOf(task);
    this.nd_reward.destroyAllChildren();
    for (const gift of task.rewards) {
      const cell = instantiate(this.pfb_reward!);
      this.nd_reward.addChild(cell);
      showGood(cell, gift, this.retainer);
      explainOnTap(cell, gift);
    }
    this.lbl_task.string = task.desc.replace('?', calcValueZh(target));
    this.pb_task.progress = done / target;
    this.lbl_progress.string = `${calcValueZh(Math.min(done, target))}/${calcValueZh(target)}`;
    this.btn_go.active = state === RewardStatus.None;
    this.btn_get.active = state === RewardStatus.Claimable;
    this.nd_got.active = state === RewardStatus.Claimed;
    for (const button of [this.btn_go, this.btn_get]) {
      button.getComponent(Button)!.disable = !isActivated;
      onTap(button, callback, this);
    }
  }
}
