import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { logger } from '#engine/log.ts';
import { checkCountToShare } from '../../common/mod/functions/reports.ts';
import BiReportMgr from '../BI_report/BiReportMgr.ts';
import type { ReportEntry } from '../BI_report/BiReportName.ts';
import Dot from './Dot.ts';
import DotData, { type DotEntry } from './DotData.ts';
import { DotDataArray } from './DotDataArray.ts';

const log = logger('reports');

type Network = keyof typeof DotDataArray.netTypeInForceUpdate;

const rebornIndex = (rebornCount: number): 0 | 1 => (rebornCount > 0 ? 1 : 0);
const report = (entry: readonly ReportEntry[] | undefined): void => {
  if (entry?.[0]) BiReportMgr.reportEvent(entry[0]);
};
const record = (entry: DotEntry | undefined, nowDot = false): void => {
  if (entry) void Dot.pickDot(entry, '', { nowDot });
};

/** Reported when a share replaces a video. */
function tvToShare(step: string, shareType: number): void {
  const count = user.dayTvCount;
  if (checkCountToShare()) BiReportMgr.reportShare(`第${count}次分享${step}`, shareType);
}

const PROPS: Readonly<Record<number, string>> = { 3: 'SUPER', 4: 'LOOK_FRIST', 5: 'CARD_REMBER' };

export const DotFunction = {
  /** `prop` from 1; `step`: 0 shown, 1 tapped, 2 received. */
  resultPropPickDot: (prop: number, step: number): void =>
    report(DotDataArray.resultPropDotData[3 * (prop - 1) + step]),

  tvToShareExposure: (): void => tvToShare('曝光', 1),
  /** @outside */
  tvToShareClick: (): void => tvToShare('点击', 2),
  tvToShareSuccess: (): void => tvToShare('成功', 4),

  /** @outside */
  dotSynTv: (kind: number, rebornCount: number): void =>
    report(DotDataArray.synTvDot[kind]?.[rebornIndex(rebornCount)]),
  /** @outside */
  dotSynTvClick: (kind: number, rebornCount: number): void =>
    report(DotDataArray.synTvClickDot[kind]?.[rebornIndex(rebornCount)]),
  /** @outside */
  dotSynCreateClick: (rebornCount: number): void => report(DotDataArray.synCreateClick[rebornIndex(rebornCount)]),
  /** @outside */
  dotSynCreateTvShow: (rebornCount: number): void => report(DotDataArray.synCreateTvShow[rebornIndex(rebornCount)]),
  /** @outside */
  dotSynLevelTv: (level: number, rebornCount: number): void => BiReportMgr.reportRebornTV(rebornCount > 0, level),

  hotUpdateDot: (step: number): void => record(DotDataArray.hotUpdateDotData[step], true),
  forceUpdateDot: (step: number): void => record(DotDataArray.forceUpdateDotData[step], true),

  /** `dbm`: signal strength, -1 if unknown. @outside */
  forceDbmDot(stage: number, dbm: number): void {
    if (dbm === -1) return;
    record(DotDataArray.forceUpdateDbmDotData[stage]?.[dbm > -60 ? 0 : dbm > -85 ? 1 : 2]);
  },

  /** @outside */
  forceUpdateStartNetTypeDot(network: Network): void {
    const entry = DotDataArray.netTypeFormStartForceUpdate[network];
    log.info('强更开始：', JSON.stringify(entry));
    record(entry);
  },

  /** @outside */
  netTypeInForceUpdateDot(network: Network, index: number): void {
    const list = DotDataArray.netTypeInForceUpdate[network];
    log.info('强更过程，网络状态:', network, ' 索引值：', index);
    log.info('强更过程，获取到的对象:', JSON.stringify(list));
    record(list?.[index]);
  },

  roomBuyPropDot(kind: keyof typeof DotDataArray.roomBuyPropDot, prop: number, index: number): void {
    const lists: Record<string, (ReportEntry | ReportEntry[])[]> = DotDataArray.roomBuyPropDot[kind];
    const list = lists[PROPS[prop] ?? prop];
    const taken = index >= 0 ? list?.[index] : list;
    report(Array.isArray(taken) ? (taken as ReportEntry[]) : undefined);
  },

  dotRoomAllTvExpo(): void {
    const { gametype, score } = table;
    void Dot.pickDot(DotData.dotName.tv_expo, '', { gameType: gametype, baseScore: score.baseScore, nowDot: true });
  },
};
