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

const PICTURE = 62;

/** A task of the pass, and the way there. */
export class ManorPassListTaskNewItem extends XComponent {
  @bind(Node) sp_icon!: Node;
  @bind(ProgressBar) pb_task!: ProgressBar;
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_score!: Label;
  @bind(Label) lbl_progress!: Label;
  @bind(Node) bg_light!: Node;
  @bind(Node) btn_go!: Node;
  @bind(Node) btn_no!: Node;
  private task: PassTask | null = null;

  init(task: PassTask, page: ManorPassTaskPage): void {
    this.task = task;
    const { nowVal, checkVal, taskDesc, passPoint, icon, state, skipType } = task;
    this.pb_task.progress = nowVal / checkVal;
    this.lbl_progress.string = `${nowVal}/${checkVal}`;
    this.lbl_title.string = taskDesc;
    this.lbl_score.string = `x${passPoint}`;
    void showPicture(this.sp_icon, loadPrivilegeIcon(this.retainer, icon), PICTURE);
    this.bg_light.active = state === TaskState.Done;
    const canGo = skipType !== Number(ManorTaskTarget.NoSkip);
    this.btn_go.active = state === TaskState.Open && canGo;
    this.btn_no.active = state === TaskState.Open && !canGo;
    onTap(this.btn_go, () => this.go());
    onTap(this.node, () => page.explain(this.node, task));
  }

  getNowState(): TaskState | undefined {
    return this.task?.state;
  }

  showLight(): void {
    this.bg_light.active = true;
  }

  private async go(): Promise<void> {
    const { task } = this;
    if (task && (await ask(this, manorPassHelper.taskJump(task), {}, { late: true }))) ui.closeAs(ManorPassView);
  }
}
