// Names and icons of rewards, props and plays, by the servers' codes.

import { type Node, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { DAY_SECONDS, MINUTE_SECONDS } from '#client/framework/shared/utils/times.ts';
import { patternOf } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { GoodKind, HandReward } from '#protocol/numbers.ts';
import { ConfigMgr } from '../../../config/ConfigMgr.ts';
import { warehouseConfigTable } from '../../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { LabelManage } from '../labels.ts';
import { shared } from './shared.ts';

type Names = Readonly<Record<number, string>>;

const CARD_NAMES: Names = {
  1: '记牌器',
  2: '结算翻倍',
  3: '结算免输',
  4: '优先叫地主',
  5: '看底牌',
  6: '超级加倍',
};
const PRIZE_NAMES: Names = { 1: '抽奖券', 2: '记牌器', 3: '超级加倍', 4: '游戏豆', 5: '卡牌碎片' };

export function calculateUnitType(kind: number, subType?: number, percent?: number | string): string {
  switch (kind) {
    case 1:
      return LabelManage.Coin;
    case 2:
      return '福券';
    case 3:
      return CARD_NAMES[subType!] ?? '记牌器';
    case 4:
      return `VIP加成${percent}%`;
    case 5:
      return '比赛场门票';
    case 6:
      return PRIZE_NAMES[subType!] ?? '';
    default:
      return '';
  }
}

type Ids = Readonly<Record<number, number>>;
const CARD_ITEMS: Ids = { 1: 51, 5: 53, 6: 52 };
const PRIZE_ITEMS: Ids = { 1: 58, 2: 51, 3: 52, 4: 1 };

/** Returns 0 if there is no item. */
export function calculateUnitID(kind: number, subType?: number): number {
  switch (kind) {
    case 1:
    case 2:
      return kind;
    case 3:
      return CARD_ITEMS[subType!] ?? 51;
    case 4:
      return subType === undefined || subType === null ? 4 : (CARD_ITEMS[subType] ?? 0);
    case 5:
      return 6;
    case 6:
      return PRIZE_ITEMS[subType!] ?? 0;
    default:
      return 0;
  }
}

export interface PropShown {
  /** Index of one of the screen's four icons. */
  index: number;
  txt: string;
  /** Whether the icon must be loaded by name. */
  dyLoad: boolean;
  numtxt: string;
  url: string;
  type: 'prop' | 'skin';
  /** Arguments for `ConfigMgr.getConfigInfo`. */
  newType: number;
  cfgId: number;
}
type PropRow = readonly [index: number, txt: string, url: string, loadedItem?: number];

const PROPS: Readonly<Record<number, PropRow>> = {
  1: [0, '游戏豆', 'icon_beans05', 50],
  2: [1, '福券', 'icon_fuquan', 2],
  3: [3, '钻石', 'icon_diamonds02', 5],
  50: [0, '游戏豆', 'icon_beans05'],
  51: [0, '记牌器', 'icon_record'],
  52: [3, '超级加倍', 'icon_superDouble'],
  53: [3, '看底牌', 'icon_lookpoker'],
  210: [2, 'S1专属闹钟', '210'],
  310: [3, 'S1专属气泡', '310'],
  223: [2, 'S2专属闹钟', '223'],
  312: [3, 'S2专属气泡', '312'],
  224: [2, 'S3专属闹钟', '224'],
  313: [3, 'S3专属气泡', '313'],
  225: [2, 'S4专属闹钟', '225'],
  314: [3, 'S4专属气泡', '314'],
};
/** For reward 4, by sub-type. */
const CARD_PROPS: Readonly<Record<number, PropRow>> = {
  1: [0, '记牌器', 'icon_record', 51],
  2: [0, '翻倍', 'icon_winDouble', 50],
  3: [0, '免输', 'icon_noLose', 1],
  4: [0, '优先叫地主', 'icon_noLose', 1],
  5: [0, '看底牌', 'icon_lookpoker', 53],
  6: [0, '超级加倍', 'icon_superDouble', 52],
};
const FIRST_SKIN = 210;

export function renderForPropId(id: number, count: number, subType?: number): PropShown {
  const row = id === 4 ? CARD_PROPS[subType!] : PROPS[id];
  const [index, txt, url, loadedItem] = row ?? [0, '', ''];
  return {
    index,
    txt,
    dyLoad: loadedItem !== undefined,
    numtxt: calcValueZh(count),
    url,
    type: row && id >= FIRST_SKIN ? 'skin' : 'prop',
    newType: 4,
    cfgId: loadedItem ?? 1,
  };
}

const CARD_INFOS: Readonly<Record<number, readonly [name: string, url: string]>> = {
  2: ['翻倍', 'icon_winDouble'],
  3: ['免输', 'icon_noLose'],
  4: ['优先叫地主', 'icon_noLose'],
};

/** Name with amount, and icon name. Both are empty if there is no such item. @outside */
export function renderPropInfo(kind: number, count: number, subType?: number): { txt: string; url: string } {
  const row = warehouseConfigTable.get(calculateUnitID(kind, subType));
  const [name, url] = (kind === GoodKind.Item && CARD_INFOS[subType!]) || [row?.name, row?.Icon ?? ''];
  return { txt: name ? `${name}x${calcValueZh(count)}` : '', url };
}

export const getNameById = (id: number): string =>
  ConfigMgr.getConfigInfo(GoodKind.Item, id === 3 ? 51 : id).name ?? '';
/** @outside */
export const getImgNameById = (id: number): string => ConfigMgr.getConfigInfo(GoodKind.Item, id).url;

/** Some items contain a fixed number of others; returns their total number. */
export function getPropFinalCount<T extends number | string>(id: number, count: T): T | number {
  const size = warehouseConfigTable.get(id)?.count ?? 0;
  return size > 0 ? size * Number(count) : count;
}

/** The toast after an extra reward. */
export function getAddRewardToasTips(type: number, amount?: number | string): string {
  switch (type) {
    case HandReward.Beans:
      return '领取成功';
    case HandReward.LostStar:
      return '段位已保护';
    case HandReward.WinDoubled:
    case HandReward.FullWin:
      return `已发放${amount}游戏豆`;
    case HandReward.LostBeans:
      return '本局输的豆子已补偿';
    case HandReward.LostBeansAndTitle:
      return '已返还豆子和等级分';
    default:
      return '';
  }
}

const BOTTOM_CARDS = ['双王', '王+对子', '同花顺', '三条', '大王', '对子', '小王', '同花', '顺子', '三王'];

/** The bonus for the bottom cards. `kind` starts at 1. */
export const getMultipleInfoTxt = (kind: number, multiple: number): string =>
  `${BOTTOM_CARDS[kind - 1] ?? '同花'} 底倍*${multiple}`;

const PLAYS: Names = {
  1: '单张',
  2: '对子',
  3: '三条',
  4: '三带一',
  5: '三带二',
  8: '四带两单',
  9: '四带两对',
  21: '顺子',
  22: '连对',
  23: '飞机',
  24: '飞机',
  25: '飞机',
  41: '炸弹',
  51: '王炸',
};

export const getPokerType = (feature: number): string => PLAYS[Math.floor(feature / 1_000_000)] ?? '';

export const getBeanName = (gameType: number): string =>
  gameOf(patternOf(gameType)).money === 'bloodCoins' ? '血流币' : '游戏豆';

const PHONE_CARDS = [5, 10, 20, 30, 40, 50];

/** Returns null if loading fails. @outside */
export async function selectPhoneCardSpf(value: number): Promise<SpriteFrame | null> {
  const name = value === 4 ? 'cash' : `phonecard_${PHONE_CARDS.includes(value) ? value : 0}`;
  const result = await shared.retainer.load(R.common.intoRes(SpriteFrame, 'phonecard', name));
  return result.value ?? null;
}

/** Shows a duration in seconds (-1: permanent) or the amount. Returns the number shown for a duration. @outside */
export function setRewardCount(label: Node | null, amount: number, seconds?: number | null, kind = 4): number {
  if (seconds && seconds !== -1) {
    const [count, unit] = duration(seconds);
    NodeTool.setLabel(label, `${count}${unit}`);
    return count;
  }
  NodeTool.setLabel(label, seconds === -1 && kind < 4 ? '永久' : `x${calcValueZh(amount)}`);
  return 0;
}

function duration(seconds: number): [count: number, unit: string] {
  const days = Math.floor(seconds / DAY_SECONDS);
  const minutes = Math.floor(seconds / MINUTE_SECONDS);
  if (days >= 30) return [Math.floor(days / 30), '个月'];
  if (days >= 1) return [days, '天'];
  return minutes < 60 ? [minutes, '分钟'] : [Math.floor(minutes / 60), '小时'];
}
