import { bind, Label, type Node, Node as NodeType, ProgressBar } from '#engine';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { fillChildren } from '#client/src/common/visual/childRows.ts';

/** A task of an activity: its text, progress and reward. */
export abstract class TaskRowItem extends ListItem {
  @bind(Label) lab_title!: Label;
  @bind(NodeType) panel_reward!: Node;
  @bind(ProgressBar) node_progress!: ProgressBar;
  @bind(Label) lab_pro!: Label;

  protected showProgress(text: string, done: number, target: number): void {
    this.lab_title.string = text;
    this.lab_pro.string = `${done}/${target}`;
    this.node_progress.progress = done / target;
  }

  protected showRewards<T>(rewards: readonly T[], show: (cell: Node, reward: T) => void): void {
    fillChildren(this.panel_reward, rewards, show);
  }
}
