// Generates the privileges of VIP cards, the pass, the farm's titles and the noble levels.

import type { ConfigRows } from '#client/src/generated/configTypes.ts';

type Row = ConfigRows['cfg_manorPrivilege'];

enum Source {
  nobody,
  card,
  pass,
  title = 4,
  noble,
}

/** By kind: name, description, and for nobles the rate of the first level and the increase per level. */
const KINDS: Readonly<Record<number, readonly [name: string, text: string, first?: number, step?: number]>> = {
  1: ['仓库容量', '仓库容量+{0}'],
  2: ['挂机收益', '庄主庭院挂机收益+{0}'],
  3: ['种植时间', '农作物种植时间-{0}'],
  4: ['喂养时间', '动物喂养时间-{0}'],
  5: ['工厂生产时间', '工厂生产时间-{0}'],
  15: ['赠送好友礼物', '赠送好友礼物次数+{0}'],
  16: ['捐助好友', '捐助好友次数+{0}'],
  17: ['仓库容量', '仓库容量+{0}'],
  18: ['通行证经验加成', '通行证任务获得经验+{0}'],
  19: ['1元限量抢购', '1元限量抢购获得游戏豆+{0}', 500, 100],
  20: ['每日特惠', '每日特惠获得游戏豆+{0}', 500, 100],
  21: ['破产补助', '破产补助次数+{0}'],
  22: ['破产补助游戏豆', '破产补助获得游戏豆+{0}', 1000, 500],
  23: ['畅玩礼包', '畅玩礼包获得游戏豆+{0}', 500, 100],
  25: ['商城游戏豆购买', '商城购买获得游戏豆+{0}', 1000, 200],
  26: ['商城钻石购买', '商城购买获得钻石+{0}', 300, 50],
  27: ['商城纸币购买', '商城购买获得纸币+{0}', 500, 100],
  28: ['商城金条购买', '商城购买获得金条+{0}', 500, 100],
  30: ['补充游戏豆', '补充游戏豆时多得{0}', 500, 100],
  31: ['战绩查看', '免费查看战绩明细'],
  32: ['保险箱', '免费使用保险箱'],
  34: ['签到游戏豆翻倍', '签到获得游戏豆+{0}'],
  35: ['互动表情免费', '部分互动表情免费使用'],
};

/** Ids of the privilege icons. */
const ICONS: Readonly<Record<number, number>> = {
  1: 1062,
  2: 1061,
  3: 1063,
  4: 1064,
  5: 1065,
  15: 1067,
  16: 1068,
  17: 1062,
  18: 1066,
};

type Entry = readonly [id: number, kind: number, value: number];
/** Privileges that nothing grants. */
const SPARE: readonly Entry[] = [
  [100, 3, -10000],
  [101, 4, -10000],
  [102, 5, -10000],
  [103, 6, -9800],
  [104, 6, -9700],
];
const CARDS: readonly Entry[] = [
  [1, 1, 200],
  [2, 2, 20000],
  // Not granted by any card.
  [30, 21, 1],
  [31, 1, 100],
  [32, 31, 1],
  [33, 32, 1],
  [57, 34, 5000],
  [40, 1, 200],
  [41, 2, 10000],
  [42, 31, 1],
  [43, 32, 1],
  [44, 34, 10000],
  [15111, 15, 5],
  [15112, 16, 5],
  [50, 1, 400],
  [51, 2, 20000],
  [52, 31, 1],
  [53, 32, 1],
  [54, 34, 20000],
  [55, 15, 10],
  [56, 35, 1],
];
const PASS: readonly Entry[] = [
  [3, 2, 20000],
  [4, 17, 3000],
  [5, 3, -3000],
  [6, 4, -3000],
  [28, 18, 5000],
  [29, 5, -3000],
];
const TITLES: readonly Entry[] = [
  [7, 2, 2000],
  [8, 2, 4000],
  [9, 2, 6000],
  [10, 3, -500],
  [11, 3, -1000],
  [12, 4, -500],
  [13, 4, -1000],
  [14, 5, -500],
  [15, 5, -1000],
  [16, 15, 1],
  [17, 15, 2],
  [18, 15, 5],
  [19, 16, 1],
  [20, 16, 2],
  [21, 16, 5],
  [22, 2, 8000],
  [23, 15, 8],
  [24, 16, 8],
  [25, 3, -2000],
  [26, 4, -2000],
  [27, 5, -2000],
];

function row(privilegeSource: Source, [privilegeId, privilegeType, effectValue]: Entry): Row {
  const [effectName, effectDec] = privilegeSource === Source.nobody ? ['', ''] : KINDS[privilegeType]!;
  const effectIcon = String(ICONS[privilegeType] ?? -1);
  return { privilegeId, privilegeSource, privilegeType, effectValue, effectIcon, effectName, effectDec };
}

/**
 * The id of a noble privilege is level × 1000 + kind. Each id must be unique: with a second 15025, the highest nobles would
 * lose their bonus in the shop.
 */
function nobleEntry(id: number): Entry {
  const kind = id % 1000;
  const [, , first = 0, step = 0] = KINDS[kind]!;
  return [id, kind, first + step * (Math.floor(id / 1000) - 1)];
}

export const privilegeRows = (nobles: readonly ConfigRows['cfg_Noble'][]): Row[] => [
  ...CARDS.map((entry) => row(Source.card, entry)),
  ...PASS.map((entry) => row(Source.pass, entry)),
  ...TITLES.map((entry) => row(Source.title, entry)),
  ...SPARE.map((entry) => row(Source.nobody, entry)),
  ...nobles.flatMap(({ privilege }) => privilege.map((id) => row(Source.noble, nobleEntry(id)))),
];
