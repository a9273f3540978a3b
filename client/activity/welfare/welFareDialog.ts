import { bindAll, Label, Node, ProgressBar } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';
import { calculateUnitType } from '#client/src/common/mod/functions/rewards.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';

export const KINDS = [1, 2, 3] as const;
const TIPS = ['去收藏', '去关注', '去添加'];

/**
 * Rewards for adding the game to favourites, following its account and keeping its floating window. A page of the activity
 * centre.
 */
export class welFareDialog extends XComponent {
  /** A row for each reward. */
  @bindAll(Node) nd_rows!: Node[];
  private amounts: number[] = [];

  override onLoad(): void {
    super.onLoad();
    this.nd_rows.forEach((row, at) => onTap(row.getChildByName('btn_go')!, () => this.openGuide(at), this));
  }

  onOpen(): void {
    this.refresh();
    BiReportMgr.reportEvent(BiReportName.reportName.manor_welfare_exposure);
    void this.load();
  }

  private refresh(): void {
    KINDS.forEach((kind, at) => {
      const row = this.nd_rows[at]!;
      const isDone = Number(user.welfare[kind]) !== 0;
      row.getChildByName('btn_go')!.active = !isDone;
      row.getChildByName('finish')!.active = isDone;
      row.getChildByName('pg')!.getComponent(ProgressBar)!.progress = isDone ? 1 : 0;
      NodeTool.setLabel(row.getChildByName('pg_label'), isDone ? '1/1' : '0/1');
    });
  }

  private async load(): Promise<void> {
    const rewards = await readWeb(this, () => httpSend.welfareInit());
    if (!rewards) return;
    this.amounts = KINDS.map((kind, at) => {
      const { rtp, num } = rewards[kind][0]!;
      this.nd_rows[at]!.getChildByName('rewardlabel')!.getComponent(Label)!.string =
        `奖励${calculateUnitType(rtp)} x${calcCoinUnit(num)}`;
      return num;
    });
  }

  private openGuide(num: number): void {
    const tipStr = [`活动-关注有礼界面-${TIPS[num]}`];
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.click_hall_function, tipStr });
    const reward = this.amounts[num];
    if (reward === undefined) return;
    const cb = (): void => {
      if (this.isValid) this.refresh();
    };
    void ui.waitsOpen(R['activity-assets'].welfareTipsDialog.prefab.welfareTipsDialog, { num, cb, reward });
  }
}
