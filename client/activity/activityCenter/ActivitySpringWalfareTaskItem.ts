import { bind, Label, Node, ProgressBar } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';

/** An empty progress bar shows this much. */
const SLIVER = 0.01;

/** One of the tasks that earn the gift for the new year. */
export class ActivitySpringWalfareTaskItem extends XComponent {
  @bind(Label) lbl_task!: Label;
  @bind(Node) nd_finishIcon!: Node;
  @bind(ProgressBar) nd_progress!: ProgressBar;
  @bind(Label) lbl_progressNum!: Label;

  initTask(text: string, isDone: boolean): void {
    this.lbl_task.string = text;
    this.nd_finishIcon.opacity = isDone ? 255 : 0;
  }

  initProgress(target: number, progress: number): void {
    this.nd_progress.progress = progress / target || SLIVER;
    this.lbl_progressNum.string = `${progress}/${target}`;
  }
}
