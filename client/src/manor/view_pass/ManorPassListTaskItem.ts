import { bind, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import type { PassTask } from '../../generated/ManorPassTaskConfigTable/ManorPassTaskConfigTable.ts';
import { TaskState } from './ManorPassHelper.ts';
import type { ManorPassTaskPage } from './ManorPassTaskPage.ts';
import { PassTaskRow } from './PassTaskRow.ts';

/** A card game task in the list that shows after midnight. */
export class ManorPassListTaskItem extends PassTaskRow {
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_score!: Label;
  @bind(Node) btn_go!: Node;
  @bind(Node) nd_iconGot!: Node;
  protected readonly iconSize = 58;

  override init(task: PassTask, page: ManorPassTaskPage): void {
    super.init(task, page);
    this.lbl_name.string = task.taskName;
    this.lbl_score.string = `x${task.passPoint}`;
    this.nd_iconGot.active = task.state === TaskState.Claimed;
    this.btn_go.active = task.state === TaskState.Open;
    onTap(this.btn_go, () => this.go());
  }

  showLight(): void {
    this.nd_iconGot.active = true;
  }
}
