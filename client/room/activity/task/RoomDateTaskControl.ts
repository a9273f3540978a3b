import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { loadInGaming } from '#client/src/common/mod/functions/loading.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { SkipID, skipManager } from '#client/src/manor/core/skip/SkipManager.ts';
import { rData } from '../../main/tableinfo/RData.ts';

/** Button that opens the farm's tasks over the table. Its badge counts the rewards to claim. */
export class RoomDateTaskControl extends XComponent {
  @bind(Node) nd_finishRedPoint!: Node;

  override start(): void {
    this.node.active = !SwitchControl.isReviewed;
    onTap(this.node, () => this.open(), this);
    this.echo(() => {
      const ready = farm.player?.tasks?.countReady() ?? 0;
      this.nd_finishRedPoint.active = ready > 0;
      NodeTool.setLabelForChild(this.nd_finishRedPoint, ready);
    });
  }

  private async open(): Promise<void> {
    if (rData.isReplay) return;
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.click_room_function, tipStr: ['任务icon'] });
    const dialog = R['manor-otherPre'].view_task.view.task_dialog.TaskDialog;
    if (!(await loadInGaming(this.node, dialog, 1))) return;
    const asked = await farm.player!.tasks!.commandTasks();
    if (asked.ok) void skipManager.skip(SkipID.TaskDialog);
    else toast.show(String(asked.err));
  }
}
