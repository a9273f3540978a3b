import { bind, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import type { PassTask } from '../../generated/ManorPassTaskConfigTable/ManorPassTaskConfigTable.ts';
import { TaskState } from './ManorPassHelper.ts';
import type { ManorPassTaskPage } from './ManorPassTaskPage.ts';
import { PassTaskRow } from './PassTaskRow.ts';

/** A task in the list of all tasks. */
export class ManorPassListTaskNewItem extends PassTaskRow {
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_score!: Label;
  @bind(Node) bg_light!: Node;
  @bind(Node) btn_go!: Node;
  @bind(Node) btn_no!: Node;
  protected readonly iconSize = 62;

  override init(task: PassTask, page: ManorPassTaskPage): void {
    super.init(task, page);
    this.lbl_title.string = task.taskDesc;
    this.lbl_score.string = `x${task.passPoint}`;
    this.bg_light.active = task.state === TaskState.Done;
    this.btn_go.active = this.canGo;
    this.btn_no.active = task.state === TaskState.Open && !this.canGo;
    onTap(this.btn_go, () => this.go());
  }

  showLight(): void {
    this.bg_light.active = true;
  }
}
