// Tracking points and events by step, kind or place.

import BiReportName, { type ReportEntry, type ReportKey } from '../BI_report/BiReportName.ts';
import DotData, { type DotEntry, type DotName } from './DotData.ts';

const { dotName } = DotData;
const { reportName } = BiReportName;

const STAGES = [30, 60, 90, 100] as const;
const events = (...keys: ReportKey[]): ReportEntry[][] => keys.map((key) => [reportName[key]]);
const dots = (...names: DotName[]): DotEntry[] => names.map((name) => dotName[name]);
/** The tracking points with a prefix, in order. */
const block = (prefix: string): DotEntry[] =>
  dots(...(Object.keys(dotName) as DotName[]).filter((name) => name.startsWith(`${prefix}_`)));
const strength = (stage: 0 | (typeof STAGES)[number]): DotEntry[] =>
  dots(`fcUp_dbm_${stage}_1`, `fcUp_dbm_${stage}_2`, `fcUp_dbm_${stage}_3`);
const network = (kind: 'wifi' | 'mobile' | 'fail'): DotEntry[] =>
  dots(...STAGES.map((stage) => `app_fcUpdate_${stage}_${kind}` as const));
const purchases = (item: 'cardremember' | 'super' | 'lookfrist'): ReportEntry[][] =>
  events(
    `room_click_buy_${item}`,
    ...([1, 2, 3, 4, 5, 6] as const).map((place) => `room_click_buy_${item}_${place}` as const),
  );
const result = (prop: 'coin' | 'cardrecord' | 'double' | 'nolose' | 'superDouble' | 'lookpoker'): ReportEntry[][] =>
  events(`result_${prop}_show`, `result_${prop}_click`, `result_${prop}_got`);

export const DotDataArray = {
  hotUpdateDotData: block('htUp'),
  forceUpdateDotData: block('fcUp').filter(([number]) => number < dotName.fcUp_dbm_0_1[0]),
  /** By stage of the download, then by signal strength. */
  forceUpdateDbmDotData: {
    1: strength(0),
    2: strength(30),
    3: strength(60),
    4: strength(90),
    5: strength(100),
  } as Record<number, DotEntry[]>,
  netTypeInForceUpdate: { WIFI: network('wifi'), MOBILE: network('mobile'), FAIL: network('fail') },
  netTypeFormStartForceUpdate: {
    WIFI: dotName.app_network_wifi,
    MOBILE: dotName.app_network_mobile,
    FAIL: dotName.app_network_fail,
  },
  /** Three for each prop: shown, tapped, received. */
  resultPropDotData: (['coin', 'cardrecord', 'double', 'nolose', 'superDouble', 'lookpoker'] as const).flatMap(result),
  // By kind, then for new players and those who started over.
  synTvDot: {
    1: events('synNoRebornOffLineTv', 'synRebornOffLineTv'),
    2: events('synNoRebornSpeendTv', 'synRebornSpeendTv'),
    3: events('synNoRebornSpecialTv', 'synRebornSpecialTv'),
    4: events('synNoRebornGetBeanTv', 'synRebornGetBeanTv'),
    5: events('synNoRebornSumTv', 'synRebornSumTv'),
  } as Record<number, ReportEntry[][]>,
  synTvClickDot: {
    1: events('synNoRebornClickOffLineTv', 'synRebornClickOffLineTv'),
    2: events('synNoRebornSpeedTvClick', 'synRebornSpeedTvClick'),
    3: events('synNoRebornSpecialTvClick', 'synRebornSpecialTvClick'),
    4: events('synNoRebornCreateClickTv', 'synRebornCreateClickTv'),
    5: events('synNoRebornSumTv', 'synRebornSumTv'),
  } as Record<number, ReportEntry[][]>,
  synCreateClick: events('synNoRebornCreateClick', 'synRebornCreateClick'),
  synCreateTvShow: events('synNoRebornCreateTvShow', 'synRebornCreateTvShow'),
  roomBuyPropDot: {
    CLICK: { CARD_REMBER: purchases('cardremember'), SUPER: purchases('super'), LOOK_FRIST: purchases('lookfrist') },
    /** By item. */
    SUCESS: {
      94: [reportName.room_sucess_buy_lookfrist_3],
      95: [reportName.room_sucess_buy_lookfrist_2],
      53: [reportName.room_sucess_buy_lookfrist_1],
      51: [reportName.room_sucess_buy_cardremember_1],
      93: [reportName.room_sucess_buy_cardremember_2],
      78: [reportName.room_sucess_buy_cardremember_3],
      52: events('room_sucess_buy_super_1', 'room_sucess_buy_super_2', 'room_sucess_buy_super_3'),
    },
  },
};
