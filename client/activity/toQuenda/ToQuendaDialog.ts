import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { calculateUnitID } from '#client/src/common/mod/functions/rewards.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { fillChildren } from '#client/src/common/visual/childRows.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { application } from '#client/src/framework/sdk/app/app-entry.ts';
import { CoinType } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';

declare global {
  interface ApcMembers {
    ToQuendaDialog: typeof ToQuendaDialog;
  }
  interface HubEvents {
    QUENDA_REWARD_GET: [];
  }
}

const Status = { open: -1, claimable: 0, claimed: 1 } as const;
const CAPTIONS: Readonly<Record<number, string>> = { [Status.open]: '马上参与', [Status.claimable]: '领取奖励' };

/** A reward for opening our other game. */
export class ToQuendaDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].toQuendaDialog.prefab.toQuendaDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_to!: Node;
  @bind(Node) nd_rewardArea!: Node;
  private status: number = Status.open;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_to, () => (this.status === Status.open ? this.go() : this.claim()), this);
    this.btn_to.active = this.nd_rewardArea.active = false;
  }

  override onOpen(): void {
    void this.load();
  }

  override onClose(): void {
    application.ins.offShow(this.onReturn);
  }

  private async load(): Promise<void> {
    const state = await readWeb(this, () => httpSend.quendaInit());
    if (!state) return;
    this.status = state.status;
    this.nd_rewardArea.active = this.btn_to.active = true;
    fillChildren(this.nd_rewardArea, state.reward, (cell, { rtp, tid, num }) =>
      showGood(cell, { id: calculateUnitID(rtp, tid), num }, this.retainer),
    );
    NodeTool.setLabelForChild(this.btn_to, CAPTIONS[state.status] ?? '');
  }

  private readonly onReturn = (): void => {
    application.ins.offShow(this.onReturn);
    void this.load();
  };

  private go(): void {
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.click_activityBtn, tipStr: ['引流Quenda马上参与'] });
    application.ins.offShow(this.onReturn);
    application.ins.onShow(this.onReturn);
    const { appid, path } = user.vwSign.res;
    application.ins.navigateToMiniProgram({ appid, path });
  }

  private async claim(): Promise<void> {
    const reply = await ask(this, () => httpSend.quendaReward(), {}, { late: true });
    if (!reply) return;
    toast.show('领取成功');
    flyCoin2.showFly(CoinType.Coin);
    if (this.isValid) this.onClickClose();
    user.vwSign.status = Status.claimed;
    events.emit('QUENDA_REWARD_GET');
  }
}

apc.defineVar('ToQuendaDialog', ToQuendaDialog);
