import { bindOptional, Label, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondeTime2DHMS } from '#client/framework/shared/utils/times.ts';
import { XComponent } from '#client/framework/x-component.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { FeatureOpenID } from '#client/src/generated/FeatureOpenConfigTable/FeatureOpenID.ts';

declare global {
  interface ApcMembers {
    ManorPassCrl: typeof ManorPassCrl;
  }
}

const OPEN = 1;

/** The button of the farm's pass. It shows while a season runs, and how long that still is. */
export class ManorPassCrl extends XComponent {
  @bindOptional(Node) icon_point: Node | null = null;
  @bindOptional(Label) lbl_time: Label | null = null;
  readonly featureOpenId = FeatureOpenID.Pass;
  /** False: something else asks `checkShow`. */
  isAuto = true;

  private get features() {
    return apc.manor?.featureMgr.moduleInfo;
  }

  override onLoad(): void {
    NodeTool.onClickEnd(this.node, this.onClick, this);
  }

  override start(): void {
    if (this.isAuto) this.echo(() => (this.node.active = this.checkShow()));
    this.echo(() => {
      const { RedDotId, manor } = apc;
      const isLit = this.features?.has(this.featureOpenId) && manor?.RedDotMgr.get(RedDotId.pass)?.state === 1;
      NodeTool.setActivity(this.icon_point, isLit === true);
    });
  }

  checkShow(): boolean {
    const pass = this.features?.get(this.featureOpenId);
    if (SwitchControl.varsionShield === 1 || pass?.status !== OPEN) return false;
    if (Number(pass.closeTime) <= apc.RealTimeMgr.ins.clientTime) return false;
    this.node.active = true;
    this.schedule(this.countDown, 1);
    this.countDown();
    return true;
  }

  private readonly countDown = (): void => {
    const end = Number(this.features?.get(this.featureOpenId)?.closeTime ?? 0);
    const left = end - Math.floor(apc.manor!.serverTimestamp / 1000);
    NodeTool.setLabel(this.lbl_time, secondeTime2DHMS(Math.max(0, left)));
    if (left > 0) return;
    this.unschedule(this.countDown);
    this.node.active = false;
    this.features?.delete(this.featureOpenId);
  };

  private onClick(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_rank_click);
    apc.modFun.playClickAudio();
    void apc.skipManager.skip(apc.SkipID.ManorPassView);
  }
}

apc.defineVar('ManorPassCrl', ManorPassCrl);
