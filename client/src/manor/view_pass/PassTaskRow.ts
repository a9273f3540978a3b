import { bind, Label, Node, ProgressBar } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ask } from '#client/src/net/ask.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import type { PassTask } from '../../generated/ManorPassTaskConfigTable/ManorPassTaskConfigTable.ts';
import { loadPrivilegeIcon } from '../core/privilegeIcon.ts';
import { ManorTaskTarget } from '../core/task/ManorTask.ts';
import { manorPassHelper, TaskState } from './ManorPassHelper.ts';
import type { ManorPassTaskPage } from './ManorPassTaskPage.ts';
import { ManorPassView } from './ManorPassView.ts';

/** Base class of a pass task in any of the lists: progress and jump. */
export abstract class PassTaskRow extends XComponent {
  @bind(Node) sp_icon!: Node;
  @bind(ProgressBar) pb_task!: ProgressBar;
  @bind(Label) lbl_progress!: Label;
  protected task: PassTask | null = null;
  protected abstract readonly iconSize: number;

  init(task: PassTask, page: ManorPassTaskPage): void {
    this.task = task;
    const { nowVal, checkVal, icon } = task;
    this.pb_task.progress = nowVal / checkVal;
    this.lbl_progress.string = `${nowVal}/${checkVal}`;
    void showPicture(this.sp_icon, loadPrivilegeIcon(this.retainer, icon), this.iconSize);
    onTap(this.node, () => page.explain(this, task));
  }

  /** Highlights the task while its points fly. */
  abstract showLight(): void;

  getNowState(): TaskState | undefined {
    return this.task?.state;
  }

  get canGo(): boolean {
    return this.getNowState() === TaskState.Open && this.task!.skipType !== Number(ManorTaskTarget.NoSkip);
  }

  async go(): Promise<void> {
    const { task } = this;
    if (task && (await ask(this, manorPassHelper.taskJump(task), {}, { late: true }))) ui.closeAs(ManorPassView);
  }
}
