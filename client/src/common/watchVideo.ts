import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { dotDateTaskDo } from './mod/functions/reports.ts';
import { shareCfg } from './ShareCfgMgr.ts';

/**
 * Shows a rewarded video, or a share instead of it. Returns 2 for a video, 1 for a share, and null if it failed or the
 * player cancelled.
 */
export function watchVideo(onShow?: () => void): Promise<number | null> {
  const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key: 'normal' });
  return new Promise((resolve) => {
    const onFinish = (isFinished: boolean, way: number): void => resolve(isFinished ? way : null);
    const listener = { onFinish, onError: () => resolve(null), ...(onShow && { onShow }) };
    AdExtensions.showVideo('normal', { shareData: { title, imageUrl }, listener });
  });
}

/** Steps of a video offer in the reports. */
export enum Watch {
  Offered = 1,
  Tapped,
  Asked,
  Completed,
}

export const reportOffer = (scene: string): void => BiReportMgr.reportVideo(scene, Watch.Offered);

/** Shows a rewarded video, reports it under the name of the scene, and counts it for a daily task. */
export async function watchFor(scene: string, task: number, onShow?: () => void): Promise<number | null> {
  BiReportMgr.reportVideo(scene, Watch.Tapped, '', ReportMode.next);
  const watching = watchVideo(onShow);
  BiReportMgr.reportVideo(scene, Watch.Asked);
  const way = await watching;
  if (way === null) return null;
  BiReportMgr.reportVideo(scene, Watch.Completed);
  void dotDateTaskDo(way, task);
  return way;
}
