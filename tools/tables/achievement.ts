// Generates the achievements: chains of steps that give stars, and the stages that the stars open.

import type { ItemPair } from '#client/framework/config/ConfigType.ts';
import type { ConfigRows } from '#client/src/generated/configTypes.ts';
import { Deed } from '#server/farm/deeds.ts';
import { titleName } from '#server/tables/titles.ts';
import { ORDERS_ID, PLANTING_TREES_ID } from './task.ts';

type Achievement = ConfigRows['cfg_achievement'];

const Category = { Cards: 1, Farm: 2 } as const;
const MARKET = 100_004;
const PLANTING = 2;
const BUILDING = 1;
const NONE = -1;
const BOOK = 14_001;
const DRAWING = 14_005;
const FIRST_OF_FARM = 1;
const FIRST_OF_CARDS = 130;
const MOST_STARS = 5;

interface Chain {
  name: string;
  target: Deed;
  /** Text of the steps; # is replaced by the count. */
  text: string | ((count: number) => string);
  steps: readonly number[];
  icon: number;
  of?: number;
  skip?: number;
  /** An item that replaces the beans. */
  gift?: number;
}

const GAMES = [5, 20, 50, 100, 200, 500, 1000, 2000, 5000];
const SPENT = [100, 500, 1000, 5000, 10_000, 100_000, 500_000];
const LEVELS = Array.from({ length: 9 }, (_, i) => 5 * (i + 1));

const built = (name: string, of: number, icon: number, most: number, place: string): Chain => ({
  name,
  target: Deed.Build,
  text: `建造#座${place}`,
  steps: Array.from({ length: most }, (_, i) => i + 1),
  icon,
  of,
});

const FARM: readonly Chain[] = [
  { name: '庄园等级', target: Deed.Level, text: '庄园提升到#级', steps: LEVELS, icon: 1002 },
  {
    name: '庄园人口',
    target: Deed.People,
    text: '庄园人口达到#',
    steps: [10, 90, 260, 510, 930, 1880, 3380, 5280, 7630],
    icon: 1050,
  },
  {
    name: '农田开垦',
    target: Deed.Build,
    text: '开垦#块农田',
    steps: [8, 14, 18, 24, 28, 34, 38, 42],
    icon: 1051,
    of: 10_003,
  },
  {
    name: '农田种植',
    target: Deed.Plant,
    text: '种植#次作物',
    steps: [50, 100, 500, 1000, 2000, 3000, 5000, 10_000],
    icon: 1024,
    skip: PLANTING,
    gift: BOOK,
  },
  built('奶牛厂', 10_009, 1052, 4, '奶牛场'),
  built('饲料厂', 10_010, 1053, 4, '饲料厂'),
  built('养鸡厂', 10_011, 1054, 4, '养鸡场'),
  built('牧羊厂', 10_012, 1055, 4, '牧羊场'),
  built('乳品厂', 10_028, 1056, 3, '乳品厂'),
  built('制糖厂', 10_027, 1057, 3, '制糖厂'),
  built('烘焙坊', 10_029, 1058, 3, '烘焙坊'),
  built('纺织厂', 10_033, 1059, 2, '纺织厂'),
  built('制衣厂', 10_034, 1060, 2, '制衣厂'),
  {
    name: '动物养殖',
    target: Deed.Feed,
    text: '喂养#次动物',
    steps: [50, 150, 350, 650, 1100, 1750, 2400, 5000],
    icon: 1003,
    gift: BOOK,
  },
  {
    name: '土地扩建',
    target: Deed.Land,
    text: '扩建#块土地',
    steps: [8, 22, 40, 60, 90, 120, 150],
    icon: 1004,
    gift: DRAWING,
  },
  {
    name: '客户服务专家',
    target: Deed.Order,
    text: '完成#个货栈订单',
    steps: [30, 60, 100, 300, 500, 800, 1200, 2000, 5000],
    icon: 1014,
    skip: ORDERS_ID,
  },
  {
    name: '市场动荡',
    target: Deed.Market,
    text: '在市集购买#次商品',
    steps: [5, 20, 100, 200, 500, 1000, 2000, 5000],
    icon: 1016,
    skip: MARKET,
  },
  {
    name: '发家致富',
    target: Deed.Earn,
    text: '累计获得#纸币',
    steps: [500, 2000, 5000, 10_000, 30_000, 60_000, 100_000, 200_000],
    icon: 1013,
  },
  {
    name: '庄园装饰',
    target: Deed.Decorate,
    text: '装饰庄园累计花费#纸币',
    steps: [500, 2000, 5000, 10_000, 20_000, 50_000, 100_000],
    icon: 1005,
    skip: PLANTING_TREES_ID,
  },
  {
    name: '好友捐助',
    target: Deed.Donate,
    text: '捐助好友#次',
    steps: [5, 20, 50, 100, 200, 500, 1000],
    icon: 1025,
  },
  {
    name: '身份晋升',
    target: Deed.Title,
    text: (level) => `晋升为${['庄园新秀', '庄园精英I', '庄园精英II', '庄园精英III'][level - 1]}`,
    steps: [1, 2, 3, 4],
    icon: 1043,
  },
];

const CARDS: readonly Chain[] = [
  { name: '对局', target: Deed.Play, text: '完成#局斗地主', steps: GAMES, icon: 1036 },
  { name: '赢局', target: Deed.Win, text: '赢#局斗地主', steps: GAMES, icon: 1040 },
  {
    name: '春天',
    target: Deed.Spring,
    text: '打出#次春天',
    steps: [3, 10, 20, 50, 100, 200, 500, 1000],
    icon: 1042,
  },
  {
    name: '头衔',
    target: Deed.CardTitle,
    text: (level) => `头衔达到${titleName(level)}`,
    steps: [5, 9, 12, 14, 17, 19, 22, 24, 27, 29, 32, 34, 37, 39],
    icon: 1007,
  },
  { name: '充值', target: Deed.Recharge, text: '累计充值#次', steps: [1, 5, 20, 50, 100, 200, 500], icon: 1008 },
  { name: '金条', target: Deed.Spend, text: '累计使用#金条', steps: SPENT, icon: 1039, of: 10_003 },
  { name: '钻石', target: Deed.Spend, text: '累计使用#钻石', steps: SPENT, icon: 1010, of: 5 },
];

/** Rewards by the position of a step in its chain. */
const EXPERIENCE = [5, 10, 20, 50, 100, 200, 400, 800, 1500];
const BEANS = [3, 6, 10, 20, 50, 100, 200, 300, 500, 600, 700, 800, 900, 1000].map((n) => n * 10_000);

const rewardOf = (isFarm: boolean, step: number, gift?: number): ItemPair[] =>
  isFarm
    ? [[10003, 1 + step], [10001, EXPERIENCE[step]!], gift ? [gift, 1 + Math.floor(step / 2)] : [50, BEANS[step]!]]
    : [
        [50, BEANS[step]!],
        [51 + (step % 3), 1 + Math.floor(step / 2)],
        [2, 5 * (step + 1)],
      ];

export function achievements(tasks: readonly ConfigRows['cfg_task'][]): Achievement[] {
  /** The "go" button leads to the same place as the first task for that building. */
  const wayTo = (building: number): number =>
    tasks.find(({ skipType, skip }) => skipType === BUILDING && skip === building)?.taskId ?? BUILDING;
  const rows = (chains: readonly Chain[], first: number, taskCategory: number): Achievement[] => {
    let id = first;
    return chains.flatMap(({ name, target, text, steps, icon, of, skip, gift }) =>
      steps.map((count, i) => ({
        id: id++,
        nextTask: i + 1 < steps.length ? id : NONE,
        taskCategory,
        openLevel: 1,
        taskName: name,
        taskDec: typeof text === 'string' ? text.replace('#', String(count)) : text(count),
        taskStar: 1 + Math.floor((i * MOST_STARS) / steps.length),
        taskIcon: icon,
        taskType: target,
        checkVal: count,
        conditionVals: of === undefined ? [] : [of],
        taskReward: rewardOf(taskCategory === Category.Farm, i, gift),
        skipId: skip ?? (target === Deed.Build ? wayTo(of!) : NONE),
      })),
    );
  };
  return [...rows(FARM, FIRST_OF_FARM, Category.Farm), ...rows(CARDS, FIRST_OF_CARDS, Category.Cards)];
}

/** Gold bars, beans and number of each card for every fifty stars. */
const STAGES = [
  [10, 200_000, 3],
  [15, 300_000, 5],
  [20, 500_000, 10],
  [30, 1_000_000, 15],
  [40, 2_000_000, 20],
  [50, 5_000_000, 25],
  [60, 10_000_000, 25],
  [70, 20_000_000, 30],
  [80, 50_000_000, 30],
] as const;
const STARS = 50;

export const achievementStages = (): ConfigRows['cfg_achievementStage'][] =>
  STAGES.map(([gold, beans, cards], i) => ({
    id: i + 1,
    star: STARS * (i + 1),
    starReward: [[10003, gold], [50, beans], ...[51, 52, 53].map((id): ItemPair => [id, cards])],
    isRadio: 1,
  }));
