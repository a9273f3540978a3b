import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import { ShareExtensions } from '#client/src/framework/profit/share-extensions.ts';

enum Step {
  Offered = 1,
  Tapped = 2,
  Sent = 3,
  Done = 4,
}

/** Reports that a screen's share button was shown. */
export const reportShareOffer = (scene: string): void => BiReportMgr.reportShare(scene, Step.Offered);

/** Shares the game with the default picture. `scene` is the screen's name in reports. */
export function shareFrom(scene: string, title?: string): void {
  BiReportMgr.reportShare(scene, Step.Tapped, '', BiReportMgr.reportMode.next);
  const { path, text } = shareCfg.getTargetCfg({ key: 'normal' });
  ShareExtensions.share({ title: title ?? text, imageUrl: path, alwaysSuccess: true }, (isDone) => {
    if (isDone) BiReportMgr.reportShare(scene, Step.Done);
  });
  BiReportMgr.reportShare(scene, Step.Sent);
}
