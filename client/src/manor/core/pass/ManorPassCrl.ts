import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import BiReportMgr from '../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../framework/BI_report/BiReportName.ts';
import { FeatureOpenID } from '../../../generated/FeatureOpenConfigTable/FeatureOpenID.ts';
import { FeatureButton } from '../feature_open/FeatureButton.ts';
import { isRed, RedDotId } from '../RedDot/RedDotManager.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

declare global {
  interface ApcMembers {
    ManorPassCrl: typeof ManorPassCrl;
  }
}

/** The button of the farm pass. It shows while a season runs. */
export class ManorPassCrl extends FeatureButton {
  readonly featureOpenId = FeatureOpenID.Pass;

  protected override showRedPoint(): void {
    const isWaiting = this.feature !== undefined && isRed(RedDotId.pass);
    NodeTool.setActivity(this.node.getChildByName('icon_point'), isWaiting);
  }

  protected override onTap(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_rank_click);
    playClickAudio();
    void skipManager.skip(SkipID.ManorPassView);
  }
}

apc.defineVar('ManorPassCrl', ManorPassCrl);
