// Generates the farm's pass: the rewards of each level in a season, and the tasks that give points.

import type { ItemPair } from '#client/framework/config/ConfigType.ts';
import type { ConfigRows } from '#client/src/generated/configTypes.ts';
import { Deed } from '#server/farm/deeds.ts';

type Level = ConfigRows['cfg_manorPassReward'];
type Task = ConfigRows['cfg_manorPassTask'];

const SEASONS = 3;
const TOP = 30;
const [BEANS, DIAMONDS, MONEY, GOLD] = [50, 5, 10_000, 10_003];

/** Points from one level to the next. */
const pointsOf = (season: number, level: number): number => {
  if (level === TOP) return -1;
  if (season === SEASONS) return [50, 100, 100, 100, 150][level] ?? 250;
  return level < 3 ? 90 : level < 5 ? 135 : 270;
};
/** Total points for a level. In seasons 1 and 2, the totals are rounded. */
const sumOf = (season: number, level: number): number => {
  if (level === TOP) return -1;
  if (season === SEASONS) return [50, 150, 250, 350, 500][level] ?? 500 + 250 * (level - 4);
  return [100, 200, 300, 450, 600][level] ?? 600 + 300 * (level - 4);
};

/** Levels whose advanced reward is a privilege. */
const PRIVILEGES: readonly Readonly<Record<number, number>>[] = [
  { 2: 3, 7: 4, 13: 5, 20: 6 },
  { 0: 3, 7: 4, 13: 5, 20: 6 },
  { 0: 28, 3: 3, 6: 4, 9: 5, 12: 6, 15: 29 },
];
/** Skins for animals and the main house. */
const SKINS: readonly Readonly<Record<number, number>>[] = [
  { 0: 32_002, 10: 33_002, 16: 34_002, [TOP]: 31_031 },
  { 5: 32_003, 10: 33_003, 16: 34_003 },
  { 5: 33_003, 10: 32_003, 20: 34_003, [TOP]: 31_032 },
];

/** Rewards repeat every ten levels and grow with `step`. */
const normal = (level: number): ItemPair => {
  const step = 1 + Math.floor(level / 10);
  const things: readonly ItemPair[] = [
    [GOLD, 10 * step],
    [BEANS, 500_000 * step],
    [14_006, 2 * step],
    [MONEY, 200 * step],
    [51, 3 * step],
    [14_002, step],
    [14_007, 2 * step],
    [14_001, 5 * step],
    [14_003, 2 * step],
    [14_008, 2 * step],
  ];
  return things[level % things.length]!;
};
const advanced = (level: number): ItemPair => {
  const step = 1 + Math.floor(level / 10);
  const things: readonly ItemPair[] = [
    [GOLD, 30 * step],
    [DIAMONDS, 20 * step],
    [BEANS, 3_000_000 * step],
    [14_005, step],
    [MONEY, 800 * step],
    [52, 3 * step],
    [14_011, 2 * step],
    [GOLD, 20 * step],
    [BEANS, 5_000_000 * step],
    [53, 5 * step],
  ];
  return things[level % things.length]!;
};
const LAST: readonly ItemPair[] = [
  [14_005, 2],
  [14_005, 3],
  [75, 5],
];

export const passLevels = (): Level[] =>
  Array.from({ length: SEASONS * (TOP + 1) }, (_, at): Level => {
    const lv = at % (TOP + 1);
    const season = 1 + Math.floor(at / (TOP + 1));
    const privilege = PRIVILEGES[season - 1]![lv] ?? -1;
    const skin = SKINS[season - 1]![lv];
    return {
      id: at + 1,
      grounpId: season,
      lv,
      levelPoint: pointsOf(season, lv),
      accumulatedPoints: sumOf(season, lv),
      nType: 1,
      hType: 2,
      nReward: [lv === TOP ? LAST[season - 1]! : normal(lv)],
      hReward: privilege > 0 ? [] : [skin ? [skin, 1] : advanced(lv)],
      privilege,
    };
  });

// ---- tasks

const Kind = { Daily: 1, Cards: 2 } as const;
const Jump = { Operate: 2, Plant: 3, Feed: 5, Produce: 6, Screen: 7, None: 8, Cards: 10 } as const;
const CARGO = 10_008;
const FRIENDS = 26;
const RECHARGE = 21;

interface Row {
  kind?: number;
  name: string;
  /** # is replaced by the count. */
  desc: string;
  icon: number;
  target: Deed;
  of?: readonly number[];
  /** Count and points of each step. A step is shown once the previous one is claimed. */
  steps: readonly (readonly [count: number, points: number])[];
  jump: readonly [kind: number, parameter?: number];
}

const LOGIN: Row = {
  name: '登录游戏',
  desc: '登录游戏',
  icon: 1011,
  target: Deed.Login,
  steps: [[1, 10]],
  jump: [Jump.None],
};
const wins = (name: string, icon: number, target: Deed, page: number): Row => ({
  kind: Kind.Cards,
  name,
  desc: `赢#局${name}`,
  icon,
  target,
  steps: [
    [1, 5],
    [5, 10],
    [10, 15],
    [15, 20],
    [20, 30],
  ],
  jump: [Jump.Cards, page],
});

const FIRST_SEASONS: readonly Row[] = [
  LOGIN,
  { name: '种植', desc: '种植#次', icon: 1024, target: Deed.Plant, steps: [[100, 30]], jump: [Jump.Plant] },
  {
    name: '饲料生产',
    desc: '工厂生产#次',
    icon: 1026,
    target: Deed.Produce,
    steps: [[20, 30]],
    jump: [Jump.Produce],
  },
  { name: '动物养殖', desc: '喂养#次动物', icon: 1047, target: Deed.Feed, steps: [[20, 30]], jump: [Jump.Feed] },
  {
    name: '货栈订单',
    desc: '完成#个货栈订单',
    icon: 1014,
    target: Deed.Order,
    steps: [[10, 40]],
    jump: [Jump.Operate, CARGO],
  },
  wins('经典玩法', 1036, Deed.WinClassic, 1),
  wins('天地癞子', 1069, Deed.WinSkyAndFloor, 4),
];

const GOLD_USED = { icon: 1039, target: Deed.Spend, of: [GOLD], jump: [Jump.None] } as const;
const LAST_SEASON: readonly Row[] = [
  LOGIN,
  {
    kind: Kind.Cards,
    name: '赢局',
    desc: '赢#局斗地主',
    icon: 1040,
    target: Deed.Win,
    steps: [
      [1, 5],
      [3, 8],
      [5, 10],
      [10, 15],
      [20, 20],
      [30, 20],
    ],
    jump: [Jump.Cards, 1],
  },
  {
    name: '完成对局',
    desc: '完成#局斗地主',
    icon: 1036,
    target: Deed.Play,
    steps: [
      [1, 2],
      [5, 5],
      [10, 10],
      [20, 15],
    ],
    jump: [Jump.Cards, 1],
  },
  {
    name: '春天',
    desc: '打出#次春天',
    icon: 1042,
    target: Deed.Spring,
    steps: [
      [1, 10],
      [3, 20],
    ],
    jump: [Jump.Cards, 1],
  },
  {
    name: '农田种植',
    desc: '种植#次',
    icon: 1024,
    target: Deed.Plant,
    steps: [
      [5, 5],
      [10, 8],
      [20, 10],
      [40, 15],
    ],
    jump: [Jump.Plant],
  },
  {
    name: '动物喂养',
    desc: '喂养#次动物',
    icon: 1047,
    target: Deed.Feed,
    steps: [
      [5, 5],
      [10, 10],
      [20, 15],
    ],
    jump: [Jump.Feed],
  },
  {
    name: '工厂生产',
    desc: '生产#件产品',
    icon: 1026,
    target: Deed.Make,
    steps: [
      [5, 5],
      [15, 10],
      [30, 15],
    ],
    jump: [Jump.Produce],
  },
  {
    name: '货栈订单',
    desc: '完成#个货栈订单',
    icon: 1014,
    target: Deed.Order,
    steps: [
      [1, 5],
      [3, 10],
      [6, 15],
    ],
    jump: [Jump.Operate, CARGO],
  },
  {
    name: '充值',
    desc: '充值#次',
    icon: 1048,
    target: Deed.Recharge,
    steps: [[1, 20]],
    jump: [Jump.Screen, RECHARGE],
  },
  {
    name: '使用金条',
    desc: '使用#根金条',
    ...GOLD_USED,
    steps: [
      [5, 5],
      [20, 10],
      [50, 15],
    ],
  },
  {
    name: '使用钻石',
    desc: '使用#颗钻石',
    ...GOLD_USED,
    icon: 1010,
    of: [DIAMONDS],
    steps: [
      [10, 5],
      [30, 10],
      [60, 15],
    ],
  },
  {
    name: '拜访好友',
    desc: '拜访#座庄园',
    icon: 1025,
    target: Deed.Visit,
    steps: [
      [1, 5],
      [3, 10],
    ],
    jump: [Jump.Screen, FRIENDS],
  },
  {
    name: '赠送礼物',
    desc: '赠送好友#次礼物',
    icon: 1067,
    target: Deed.Gift,
    steps: [[3, 10]],
    jump: [Jump.Screen, FRIENDS],
  },
];

export function passTasks(): Task[] {
  const tasks: Task[] = [];
  [FIRST_SEASONS, FIRST_SEASONS, LAST_SEASON].forEach((rows, season) => {
    let taskId = 0;
    for (const { kind = Kind.Daily, name, desc, icon, target, of = [], steps, jump } of rows)
      steps.forEach(([count, points], step) => {
        taskId++;
        tasks.push({
          id: tasks.length + 1,
          grounpId: season + 1,
          taskId,
          taskType: kind,
          nextTask: step + 1 < steps.length ? taskId + 1 : -1,
          manorLevel: 1,
          name,
          desc: desc.replace('#', String(count)),
          icon,
          targetType: target,
          checkVal: count,
          conditionVals: of,
          passPoint: points,
          skipType: jump[0],
          skip: jump[1] ?? -1,
        });
      });
  });
  return tasks;
}

/** Gifts for reaching the farm levels 10, 20 and 30. */
export const levelGifts = (): ConfigRows['cfg_levelGift'][] =>
  [1, 2, 3].map((step) => {
    const gift: ItemPair[] = [
      [31_001 + step, 1],
      [GOLD, [20, 50, 60][step - 1]!],
      [14_005, [2, 3, 5][step - 1]!],
      [14_011, [2, 3, 5][step - 1]!],
      [BEANS, [500_000, 1_000_000, 5_000_000][step - 1]!],
    ];
    return { manorLevel: 10 * step, reward_man: gift, reward_girl: gift };
  });
