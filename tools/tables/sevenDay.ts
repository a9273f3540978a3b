// Generates the tasks of a farmer's first seven days, and the chests that their points open.

import type { ItemPair } from '#client/framework/config/ConfigType.ts';
import type { ConfigRows } from '#client/src/generated/configTypes.ts';
import { Deed } from '#server/farm/deeds.ts';
import { titleName } from '#server/tables/titles.ts';
import { Jump } from './task.ts';

type Task = ConfigRows['cfg_sevenDayTask'];

const Category = { Cards: 1, Farm: 2 } as const;
const FARMLAND = 10_003;
const HOUSE = 10_004;
const STATION = 10_008;
const MARKET = 19;
const FRIENDS = 26;
const ROLE_TITLE = 44;
const TREE = 24_001;
const CLASSIC = 1;

interface Chain {
  name: string;
  category: number;
  target: Deed;
  /** # is replaced by the count. */
  text: string | ((count: number) => string);
  icon: number;
  /** For each day, how often the deed must be done; one task per count. */
  days: readonly (readonly number[])[];
  of?: number;
  jump?: readonly [kind: number, parameter?: number];
}

const farm = (
  name: string,
  target: Deed,
  text: string,
  icon: number,
  days: Chain['days'],
  more: Pick<Chain, 'of' | 'jump'> = {},
): Chain => ({ name, category: Category.Farm, target, text, icon, days, ...more });
const cards = (
  name: string,
  target: Deed,
  text: Chain['text'],
  icon: number,
  days: Chain['days'],
  more: Pick<Chain, 'of' | 'jump'> = { jump: [Jump.Cards, CLASSIC] },
): Chain => ({ name, category: Category.Cards, target, text, icon, days, ...more });

const HARVESTS = [[5, 10, 20], [40, 60], [80, 100], [150], [200], [250], [300]];
const WORK = [[], [], [5], [10, 20], [30, 50], [70, 90], [110, 150]];

const CHAINS: readonly Chain[] = [
  cards('每日登录', Deed.LoginDays, '累计登录#天', 1011, [[1], [2], [3], [4], [5], [6], [7]], {}),
  farm('庄园等级', Deed.Level, '庄园提升到#级', 1002, [[3, 5], [6, 7], [8, 9], [10], [11], [12], [13]]),
  farm('农田开垦', Deed.Build, '开垦#块农田', 1051, [[5, 6], [7], [8], [10], [11], [12], [14]], {
    of: FARMLAND,
    jump: [Jump.Build, FARMLAND],
  }),
  farm('农田种植', Deed.Plant, '种植#次作物', 1024, HARVESTS, { jump: [Jump.Plant] }),
  farm('农田收获', Deed.Harvest, '收获#次作物', 1024, HARVESTS, { jump: [Jump.Collect] }),
  farm('市集购物', Deed.Market, '在市集购买#次商品', 1016, [[1], [3], [5], [8], [12], [16], [20]], {
    jump: [Jump.Screen, MARKET],
  }),
  farm('货栈订单', Deed.Order, '完成#个货栈订单', 1014, [[1, 3], [5, 8], [12, 16], [20], [25], [30], [40]], {
    jump: [Jump.Operate, STATION],
  }),
  farm('动物喂养', Deed.Feed, '喂养#次动物', 1003, WORK, { jump: [Jump.Feed] }),
  farm('工厂生产', Deed.Produce, '生产#次产品', 1053, WORK, { jump: [Jump.Produce] }),
  farm('庄园装饰', Deed.Decorate, '装饰庄园花费#纸币', 1005, [[], [200], [400], [600], [1000], [1500], [2000]], {
    jump: [Jump.Build, TREE],
  }),
  farm('庄园人口', Deed.People, '庄园人口达到#', 1050, [[], [10], [30], [60], [90], [120], [160]], {
    jump: [Jump.Build, HOUSE],
  }),
  cards('对局', Deed.Play, '完成#局斗地主', 1036, [[1, 3, 5], [10, 15], [20], [30], [40], [50], [60]]),
  cards('赢局', Deed.Win, '赢#局斗地主', 1040, [[1, 2, 3], [5, 8], [12], [16], [20], [25], [30]]),
  cards('春天', Deed.Spring, '打出#次春天', 1042, [[], [1], [], [], [], [], [3]]),
  farm('拜访好友', Deed.Visit, '拜访#次好友庄园', 1025, [[], [], [1]], { jump: [Jump.Screen, FRIENDS] }),
  cards('头衔', Deed.CardTitle, (level) => `头衔达到${titleName(level)}`, 1007, [[2], [3], [4], [5], [6], [7], [8]]),
  farm('发家致富', Deed.Earn, '累计获得#纸币', 1013, [[100, 300], [600], [1000], [2000], [3000], [5000], [8000]]),
  cards('金条', Deed.Spend, '累计使用#金条', 1039, [[5], [10], [20], [30], [50], [80], [100]], {
    of: 10_003,
    jump: [Jump.None],
  }),
  cards('钻石', Deed.Spend, '累计使用#钻石', 1010, [[10], [50], [100], [150], [200], [300], [400]], {
    of: 5,
    jump: [Jump.None],
  }),
];
/** Added later, so it comes last and the ids of the others don't change. */
const TITLES = farm('庄园身份', Deed.Title, '获得#次身份晋升', 1043, [[1], [], [], [], [], [], [2]], {
  jump: [Jump.Screen, ROLE_TITLE],
});

const POINTS = [10, 15, 20, 30, 35, 40, 50];
const MONEY = [20, 40, 80, 120, 180, 240, 300];
const BEANS = [50_000, 200_000, 500_000, 1_000_000, 2_000_000, 5_000_000, 8_000_000];

export function sevenDayTasks(): Task[] {
  let taskId = 1;
  const ofDay = (chains: readonly Chain[], day: number): Task[] =>
    chains.flatMap(({ name, category, target, text, icon, days, of, jump }) =>
      (days[day] ?? []).map((count) => ({
        taskId: taskId++,
        day: day + 1,
        taskCategory: category,
        taskName: name,
        taskDec: typeof text === 'string' ? text.replace('#', String(count)) : text(count),
        taskIcon: icon,
        taskType: target,
        checkVal: count,
        integral: POINTS[day]!,
        skipId: jump?.[1] ?? -1,
        skipType: jump?.[0] ?? -1,
        conditionVals: of === undefined ? [] : [of],
        taskReward: [
          [10000, MONEY[day]!],
          [50, BEANS[day]!],
        ],
      })),
    );
  return [CHAINS, [TITLES]].flatMap((chains) => POINTS.flatMap((_, day) => ofDay(chains, day)));
}

/** Points, icon, number of each card, beans, paper money. */
const CHESTS = [
  [300, 1000, 2, 200_000, 100],
  [600, 1001, 2, 500_000, 200],
  [1000, 1004, 4, 1_000_000, 500],
  [1500, 1004, 4, 2_000_000, 800],
  [2000, 1002, 6, 5_000_000, 1000],
  [2800, 1002, 8, 8_000_000, 1200],
  [3800, 1003, 10, 10_000_000, 1500],
] as const;
const LATE = 4;

export const sevenDayChests = (): ConfigRows['cfg_sevenDayActivity'][] =>
  CHESTS.map(([integral, chestIcon, kinds, beans, money], i) => {
    const drawings = i < LATE ? 1 : 2;
    const reward: ItemPair[] = [
      ...[51, 52, 53].map((id): ItemPair => [id, kinds]),
      [50, beans],
      [10003, 4],
      [14005, drawings],
      [14011, 2 * drawings],
      [10000, money],
    ];
    return { taskId: i + 1, integral, chestIcon, Reward: reward, Reward1: reward };
  });
