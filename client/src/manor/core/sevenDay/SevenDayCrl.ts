import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondeTime2DHMS } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { FeatureOpenID } from '../../../generated/FeatureOpenConfigTable/FeatureOpenID.ts';
import BiReportMgr from '../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../framework/BI_report/BiReportName.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';
import type { Feature } from '../feature_open/FeatureManager.ts';
import { RedDotId } from '../RedDot/RedDotManager.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

declare global {
  interface ApcMembers {
    SevenDayCrl: typeof SevenDayCrl;
  }
}

const ROOM = 1;
const FRIEND_ROOM = 10;
const OPEN = 1;

/** The way to the tasks of the first seven days, as long as they run. */
export class SevenDayCrl extends XComponent {
  readonly featureOpenId = FeatureOpenID.SevenDay;
  /** Shows itself; else its host asks `checkShow`. */
  isAuto = true;

  private get feature(): Feature | undefined {
    return apc.manor?.featureMgr.moduleInfo.get(this.featureOpenId);
  }

  override onLoad(): void {
    NodeTool.onClickEnd(this.node, () => void this.onClickSelf(), this);
    if (this.isAuto) {
      this.node.active = false;
      this.echo(() => void this.checkShow());
    }
    this.echo(() => this._updateRedPoint());
  }

  checkShow(): boolean {
    const { feature } = this;
    if (SwitchControl.varsionShield === 1 || feature?.status !== OPEN || leftOf(feature) <= 0) return false;
    if (apc.game.SCENE === ROOM && apc.rData.gamePattern === FRIEND_ROOM) return false;
    this.node.active = true;
    this.startSchedule(feature);
    return true;
  }

  startSchedule(feature: Feature): void {
    this.unschedule(this.tick);
    if (leftOf(feature) <= 0) this.close();
    else if (this.node.getChildByName('lbl_time')) {
      this.schedule(this.tick, 1);
      this.tick();
    }
  }

  private readonly tick = (): void => {
    const left = this.feature ? leftOf(this.feature) : 0;
    if (left > 0) NodeTool.setLabel(this.node.getChildByName('lbl_time'), secondeTime2DHMS(left));
    else this.close();
  };

  /** No screen shows it any more. */
  private close(): void {
    this.unschedule(this.tick);
    this.node.active = false;
    apc.manor?.featureMgr.moduleInfo.delete(this.featureOpenId);
  }

  _updateRedPoint(): void {
    if (!this.feature) return;
    const isNew = apc.storage.get('sevenDay').uid === -1;
    if (isNew) apc.storage.set('sevenDay', { uid: apc.user.uid ?? -1 });
    const isWaiting = apc.manor?.RedDotMgr.get(RedDotId.sevenDay)?.state === 1;
    NodeTool.setActivity(this.node.getChildByName('icon_redpoint'), isNew || isWaiting);
  }

  private async onClickSelf(): Promise<void> {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_SevenDay_click);
    apc.modFun.playClickAudio();
    if (apc.manor?.featureMgr.isFeatureOpen(this.featureOpenId).ok) await skipManager.skip(SkipID.SevenDayDialog);
    else toast.show('功能未开启');
  }
}

/** Seconds. */
const leftOf = ({ closeTime }: Feature): number => Number(closeTime ?? 0) - (apc.manor?.serverTime ?? 0);

apc.defineVar('SevenDayCrl', SevenDayCrl);
