import { bind, Node, stopTweens, tween } from '#engine';
import type { PassTask } from '../../generated/ManorPassTaskConfigTable/ManorPassTaskConfigTable.ts';
import { TaskState } from './ManorPassHelper.ts';
import type { ManorPassTaskPage } from './ManorPassTaskPage.ts';
import { PassTaskRow } from './PassTaskRow.ts';

/** A daily task in its slot. */
export class ManorPassDayTaskItem extends PassTaskRow {
  @bind(Node) nd_iconGot!: Node;
  protected readonly iconSize = 64;

  override init(task: PassTask, page: ManorPassTaskPage): void {
    super.init(task, page);
    this.nd_iconGot.active = task.state === TaskState.Claimed;
  }

  showLight(): void {
    this.nd_iconGot.active = true;
  }

  /** Pops in after a delay in seconds. */
  showTween(delay: number): void {
    stopTweens(this.node);
    this.node.scale = 0.4;
    tween(this.node).delay(delay).to(0.2, { scale: 1 }, { easing: 'sineOut' }).start();
  }
}
