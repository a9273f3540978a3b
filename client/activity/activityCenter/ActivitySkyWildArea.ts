import { bind, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { rightAgeTipsDialog } from '../rightAgeTips/rightAgeTipsDialog.ts';
import { ActivitySkyWildItem } from './ActivitySkyWildItem.ts';

/** The week's tasks for games with sky and floor wild cards. */
export class ActivitySkyWildArea extends XComponent {
  @bind(Node) btn_help!: Node;
  @bind(Label) lab_time!: Label;
  @bind(List) scrollView!: List;
  data: WebPayload<'newTask lzTask'> = { startTime: '', endTime: '', task: [] };

  override onLoad(): void {
    onTap(this.btn_help, this.onHelp, this);
    onNewDay(this, () => this.node.activeInHierarchy && this.onOpen());
  }

  async onOpen(): Promise<void> {
    this.data = { startTime: '', endTime: '', task: [] };
    this.scrollView.numItems = 0;
    const data = await readWeb(this, () => httpSend.getSkyWildActive());
    if (!data) return;
    this.data = data;
    const { startTime, endTime, task } = data;
    this.scrollView.numItems = task.length;
    this.lab_time.string = `${startTime} - ${endTime}`;
  }

  onItemRender(row: Node, index: number): void {
    row.getComponent(ActivitySkyWildItem)!.initData(this.data.task[index]!);
  }

  private onHelp(): void {
    void ui.waitsOpen(rightAgeTipsDialog);
  }
}
