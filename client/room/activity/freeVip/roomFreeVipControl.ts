import { assets } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { loadInGaming } from '#client/src/common/mod/functions/loading.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { GamePattern } from '#protocol/cards.ts';
import { rData } from '../../main/tableinfo/RData.ts';

const WITHOUT: readonly number[] = [GamePattern.MATCH, GamePattern.BREAK_THROUGH];

/** Between hands, offers a free trial to players who were never members. It costs a video. */
export class roomFreeVipControl extends XComponent {
  private inspectVip = false;

  override onLoad(): void {
    super.onLoad();
    const { retainer } = this;
    onTap(this.node, () => this.open(), this);
    retainer.on('UPDATE_VIP_INFO', () => void this.begin(), this);
    for (const moment of ['S2C_END_GAME', 'S2C_ENTER_MATCH', 'REP_OVERPLAY'] as const) {
      retainer.on(moment, () => void this.check(), this);
    }
    // In friend rooms the next hand starts without `S2C_ENTER_MATCH`.
    for (const moment of ['S2C_START_GAME', 'S2C_RECOVER_GAME'] as const) {
      retainer.on(moment, () => (this.node.active = false), this);
    }
  }

  override start(): void {
    void this.begin();
  }

  private async begin(): Promise<void> {
    this.node.active = false;
    await this.check();
  }

  private async check(): Promise<void> {
    if (SwitchControl.isReviewed || SwitchControl.hideAllAdvert || WITHOUT.includes(rData.gamePattern)) {
      this.node.active = false;
      return;
    }
    // The end of a hand is busy: the next frame is drawn first.
    await assets.host.pause?.();
    const state = await readWeb(this, () => httpSend.roomAct());
    if (!state) return;
    this.inspectVip = state.act.inspectVip === 1;
    this.node.active = this.inspectVip && rData.isBetweenHands;
  }

  private async open(): Promise<void> {
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.activity_click, tipStr: ['天降红包icon'] });
    if (rData.isReplaying) return;
    const { freeVipDialog } = R['activity-assets'].freeVip.prefab;
    if (await loadInGaming(this.node, freeVipDialog, 1)) void ui.waitsOpen(apc.FreeVipActDialog);
  }
}
