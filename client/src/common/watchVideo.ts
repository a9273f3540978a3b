import BiReportMgr, { ReportMode } from '#client/src/framework/BI_report/BiReportMgr.ts';
import { AdExtensions } from '#client/src/framework/profit/ad-extensions.ts';
import { dotDateTaskDo } from './mod/functions/reports.ts';
import { shareCfg } from './ShareCfgMgr.ts';

/** How it was watched, 2 as a video and 1 as a share in its place; null when it failed or the player broke it off. */
export function watchVideo(onShow?: () => void): Promise<number | null> {
  const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key: 'normal' });
  return new Promise((resolve) => {
    const onFinish = (isFinished: boolean, way: number): void => resolve(isFinished ? way : null);
    const listener = { onFinish, onError: () => resolve(null), ...(onShow && { onShow }) };
    AdExtensions.showVideo('normal', { shareData: { title, imageUrl }, listener });
  });
}

/** Steps of an offer, as they are reported. */
export enum Watch {
  Offered = 1,
  Tapped,
  Asked,
  Completed,
}

export const reportOffer = (scene: string): void => BiReportMgr.reportVideo(scene, Watch.Offered);

/** The same for an offer that is reported by its name, and counts for a daily task. */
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
