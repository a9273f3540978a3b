import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { GamePattern } from '#protocol/cards.ts';
import { Scene } from '#protocol/numbers.ts';
import BiReportMgr from '../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../framework/BI_report/BiReportName.ts';
import { FeatureOpenID } from '../../../generated/FeatureOpenConfigTable/FeatureOpenID.ts';
import { FeatureButton } from '../feature_open/FeatureButton.ts';
import { isRed, RedDotId } from '../RedDot/RedDotManager.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

declare global {
  interface ApcMembers {
    SevenDayCrl: typeof SevenDayCrl;
  }
}

/** The button of the seven-day tasks. It shows while they run. */
export class SevenDayCrl extends FeatureButton {
  readonly featureOpenId = FeatureOpenID.SevenDay;

  override checkShow(): boolean {
    return !(game.SCENE === Scene.Room && table.gamePattern === GamePattern.FRIEND) && super.checkShow();
  }

  protected override showRedPoint(): void {
    if (!this.feature) return;
    const isNew = storage.get('sevenDay').uid === -1;
    if (isNew) storage.set('sevenDay', { uid: user.uid ?? -1 });
    const isWaiting = isRed(RedDotId.sevenDay);
    NodeTool.setActivity(this.node.getChildByName('icon_redpoint'), isNew || isWaiting);
  }

  protected override onTap(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_SevenDay_click);
    playClickAudio();
    if (farm.manor?.featureMgr.isFeatureOpen(this.featureOpenId).ok) void skipManager.skip(SkipID.SevenDayDialog);
    else toast.show('功能未开启');
  }
}

apc.defineVar('SevenDayCrl', SevenDayCrl);
