// Generates the tasks of the farm. The main tasks follow the levels: whatever a level unlocks has to be built, grown or made
// next.

import type { ItemPair } from '#client/framework/config/ConfigType.ts';
import type { ConfigRows } from '#client/src/generated/configTypes.ts';
import { Deed } from '#server/farm/deeds.ts';

type Task = ConfigRows['cfg_task'];

const Kind = { Main: 1, Daily: 3, Week: 4 } as const;
const Where = { Cards: 1, Farm: 2, Everywhere: 3 } as const;
/** Where the "go" button leads. */
export const Jump = {
  Build: 1,
  Operate: 2,
  Plant: 3,
  Collect: 4,
  Feed: 5,
  Produce: 6,
  Screen: 7,
  None: 8,
  Land: 9,
  Cards: 10,
  Club: 12,
} as const;

interface Goal {
  name: string;
  desc: string;
  target: Deed;
  count: number;
  of?: number;
  jump: readonly [kind: number, parameter?: number];
  /** Additional reward that the next task needs. */
  gift?: readonly ItemPair[];
}

const FIRST_ID = 1;
const LAST_ID = 146;
const LAST_LEVEL = 46;
const FARMLAND = 10003;
const DECORATION = 20000;
const FEED_MILL = 10010;
const STABLES: Readonly<Record<number, string>> = { 10009: '奶牛', 10011: '小鸡', 10012: '绵羊' };
const CREATE_ROLE = 5;
/** Screen that shows where an item comes from; used for experience. */
const WAYS = 48;

const COMPOUND = 10001;
const HOUSE = 10004;
const CARGO = 10008;
const MARKET = 10026;
const GOLD_BARS = 10003;
const DAIRY_FARM = 10009;
const COW_FEED = 13002;
const WHEAT = 11001;
const CORN = 11002;
const ROAD = 23001;
const TREE = 24001;

const WELCOME =
  'npc*欢迎来到豆豆村！我是庄园的管家。_role*你好，我该从哪里开始？_npc*先和乡亲们打一局斗地主吧，赢来的游戏豆可以用来建设庄园。';

/** Dialogues in which the butler explains something new, by task. */
const TALKS: Readonly<Record<string, string>> = {
  开垦2块农田:
    'npc*这就是你的庄园！别看现在空荡荡的，很快就会热闹起来。_role*我先做什么好呢？_npc*先开垦两块农田吧。点右下角的建造，把农田放到草地上就可以了。',
  建造1座货栈: 'npc*镇上的客人总在打听我们的农产品。_npc*建一座货栈，用货车把订单送出去，就能换回纸币和经验。',
  建造1座市集: 'npc*市集里每天都有新鲜货，缺什么材料，去逛逛准没错。',
  建造1座奶牛场:
    'npc*听见了吗？奶牛们等着搬新家呢。_role*它们吃什么？_npc*饲料厂会把小麦和玉米磨成饲料，喂饱了就有牛奶。',
  建造1座幸运小屋: 'npc*幸运小屋里住着好运气，有空来试试手气！',
};

interface Names {
  buildings: ReadonlyMap<number, string>;
  items: ReadonlyMap<number, string>;
}

const build = (names: Names, id: number, count: number): Goal => ({
  name: `${names.buildings.get(id)}建造`,
  desc: id === FARMLAND ? `开垦${count}块农田` : `建造${count}座${names.buildings.get(id)}`,
  target: Deed.Build,
  count,
  of: id,
  jump: [Jump.Build, id],
});

const sow = (count: number, crop: string, of: number): Goal => ({
  name: '农田种植',
  desc: `种植${count}次${crop}`,
  target: Deed.Plant,
  count,
  of,
  jump: [Jump.Plant],
});
const reap = (count: number, crop: string, of: number): Goal => ({
  name: '农田收获',
  desc: `收获${count}次${crop}`,
  target: Deed.Harvest,
  count,
  of,
  jump: [Jump.Collect, of],
});
const reach = (level: number): Goal => ({
  name: '庄园等级',
  desc: `庄园升到${level}级`,
  target: Deed.Level,
  count: level,
  jump: [Jump.Screen, WAYS],
});
const feed = (count: number, animal: string, barn: number): Goal => ({
  name: '动物喂养',
  desc: `喂养${animal}${count}次`,
  target: Deed.Feed,
  count,
  of: barn,
  jump: [Jump.Feed, barn],
});
const win = (count: number): Goal => ({
  name: '斗地主',
  desc: `赢${count}局斗地主`,
  target: Deed.Win,
  count,
  jump: [Jump.Cards, 1],
});

/** The first tasks in order. The farm's guide refers to some of them by their position, so don't move them. */
const opening = (names: Names): Goal[] => [
  build(names, FARMLAND, 2),
  sow(1, '小麦', WHEAT),
  reap(1, '小麦', WHEAT),
  build(names, FARMLAND, 3),
  reap(6, '小麦', WHEAT),
  build(names, CARGO, 1),
  sow(3, '玉米', CORN),
  build(names, FARMLAND, 5),
  reach(6),
  build(names, HOUSE, 2),
  { name: '货栈订单', desc: '完成2个货栈订单', target: Deed.Order, count: 2, jump: [Jump.Operate, CARGO] },
  { name: '庄园收益', desc: '领取1次庄园收益', target: Deed.Income, count: 1, jump: [Jump.Operate, COMPOUND] },
  build(names, MARKET, 1),
  win(3),
  build(names, FARMLAND, 6),
  reach(8),
  { ...build(names, DAIRY_FARM, 1), gift: [[COW_FEED, 3]] },
  feed(1, '奶牛', DAIRY_FARM),
  build(names, FEED_MILL, 1),
  reap(6, '玉米', CORN),
  {
    name: '工厂生产',
    desc: '生产1次奶牛饲料',
    target: Deed.Produce,
    count: 1,
    of: COW_FEED,
    jump: [Jump.Produce],
  },
  feed(5, '奶牛', DAIRY_FARM),
  build(names, HOUSE, 3),
  { ...reach(9), gift: [[GOLD_BARS, 30]] },
  { name: '土地扩建', desc: '扩建1块土地', target: Deed.Land, count: 1, jump: [Jump.Land, 1] },
];
const PLANTING_TREES: Goal = {
  name: '庄园装饰',
  desc: '摆放1棵茂盛大树',
  target: Deed.Build,
  count: 1,
  of: TREE,
  jump: [Jump.Build, TREE],
};
const PAVING: Goal = {
  name: '道路铺设',
  desc: '铺设10格砂石路',
  target: Deed.Build,
  count: 10,
  of: ROAD,
  jump: [Jump.Build, ROAD],
};
/** Fixed ids of these tasks. */
export const PLANTING_TREES_ID = 27;
const PAVING_ID = 41;
export const ORDERS_ID = 11;
/** First level whose tasks are generated from the tables. */
const OPENED = 9;

/** The tasks of one level. */
function goalsOf(level: number, rows: Sources, names: Names): Goal[] {
  const { plants, products, levels } = rows;
  const crop = plants.filter(({ needLevel }) => needLevel <= level).at(-1)!;
  const [item] = crop.harvest[0]!;
  const cropName = names.items.get(item)!;
  const opened = levels.find((row) => row.level === level)!;
  const goals: Goal[] = opened.unlockBuilding
    .filter((id) => id < DECORATION && id !== FARMLAND)
    .map((id) => build(names, id, 1));
  for (const id of opened.unlockBuilding) {
    const animal = STABLES[id];
    if (animal) goals.push(feed(5, animal, id));
  }
  for (const { productId, harvest } of products.filter(({ needLevel }) => needLevel === level)) {
    const [made] = harvest[0]!;
    const jump = productId === FEED_MILL ? ([Jump.Produce] as const) : ([Jump.Operate, productId] as const);
    const desc = `生产3次${names.items.get(made)}`;
    goals.push({ name: '工厂生产', desc, target: Deed.Produce, count: 3, of: made, jump });
  }
  const harvests = 4 * Math.ceil(level / 3);
  goals.push(level % 2 === 1 ? sow(harvests, cropName, item) : reap(harvests, cropName, item));
  if (level % 4 === 2) goals.push(build(names, FARMLAND, level));
  if (level % 3 === 0) goals.push(win(level));
  if (level < LAST_LEVEL) goals.push(reach(level + 1));
  return goals;
}

export interface Sources {
  plants: readonly ConfigRows['cfg_plant'][];
  products: readonly ConfigRows['cfg_ManorFactory'][];
  levels: readonly ConfigRows['cfg_manorLevel'][];
}

/** Icons (item ids) for tasks without an item of their own. Card games use beans. */
const PICTURES: Readonly<Record<number, number>> = {
  [Deed.Plant]: 11001,
  [Deed.Feed]: 13002,
  [Deed.Produce]: 15300,
  [Deed.Order]: 71,
  [Deed.Level]: 10001,
  [Deed.Login]: 70,
  [Deed.Market]: 14011,
  [Deed.Enter]: 10000,
  [Deed.Visit]: 117,
  [Deed.GameClub]: 117,
};

const row = (taskId: number, taskType: number, goal: Goal, more: Partial<Task>): Task => ({
  taskId,
  taskType,
  manorLevel: 1,
  environment: goal.target >= 1000 ? Where.Everywhere : Where.Farm,
  sortGroup: -1,
  name: goal.name,
  icon: String(goal.of ?? PICTURES[goal.target] ?? 50),
  desc: goal.desc,
  npc: -1,
  dialogue: '-1',
  targetType: goal.target,
  checkVal: goal.count,
  conditionVals: goal.of === undefined ? [] : [goal.of],
  reward: [],
  activity: -1,
  activityW: -1,
  skipType: goal.jump[0],
  skip: goal.jump[1] ?? -1,
  ...more,
});

/** Rounds to two digits. */
const round = (count: number): number => {
  const unit = 10 ** Math.max(0, Math.floor(Math.log10(count)) - 1);
  return Math.round(count / unit) * unit;
};

function mainLine(rows: Sources, names: Names): Task[] {
  const first = row(
    133,
    Kind.Main,
    { name: '斗地主', desc: '完成1局斗地主', target: Deed.Play, count: 1, jump: [Jump.Cards, 1] },
    { npc: 1, dialogue: WELCOME, reward: [[50, 50_000]] },
  );
  const second = row(
    134,
    Kind.Main,
    { name: '进入庄园', desc: '进入庄园', target: Deed.Enter, count: 1, jump: [Jump.Screen, CREATE_ROLE] },
    {
      environment: Where.Everywhere,
      reward: [
        [10001, 1],
        [10000, 50],
        [50, 5_000_000],
      ],
    },
  );
  const ids = Array.from({ length: LAST_ID }, (_, i) => FIRST_ID + i).filter((id) => id !== 133 && id !== 134);
  const levels = Array.from({ length: LAST_LEVEL - OPENED + 1 }, (_, i) => OPENED + i);
  const goals = [...opening(names), ...levels.flatMap((level) => goalsOf(level, rows, names))];
  goals.splice(PLANTING_TREES_ID - FIRST_ID, 0, PLANTING_TREES);
  goals.splice(PAVING_ID - FIRST_ID, 0, PAVING);
  return [
    first,
    second,
    ...ids.map((id, i) => {
      const step = i + 2;
      const reward: ItemPair[] = [
        [10001, step],
        [10000, round(20 + 6 * step)],
        [50, round(20_000 * step)],
        ...(goals[i]!.gift ?? []),
      ];
      const talk = TALKS[goals[i]!.desc];
      return row(id, Kind.Main, goals[i]!, { reward, ...(talk && { npc: 1, dialogue: talk }) });
    }),
  ];
}

/** Task, points, and the reward in beans and paper money. */
type Everyday = readonly [
  id: number,
  goal: Goal,
  points: number,
  beans: number,
  money: number,
  more?: readonly ItemPair[],
];

const cards = (name: string, desc: string, target: Deed, count: number, page = 1): Goal => ({
  name,
  desc,
  target,
  count,
  jump: [Jump.Cards, page],
});
const login = (desc: string, count: number): Goal => ({
  name: '登录游戏',
  desc,
  target: Deed.Login,
  count,
  jump: [Jump.None],
});
const club = (desc: string, target: Deed): Goal => ({ name: '游戏圈', desc, target, count: 1, jump: [Jump.Club] });

const WINS = [1, 3, 5, 10, 20, 30, 40];
const MATERIALS = 14011;
/** Additional rewards for some numbers of wins. */
const WON_BESIDES: Readonly<Record<number, readonly ItemPair[]>> = {
  3: [[MATERIALS, 1]],
  5: [[GOLD_BARS, 1]],
  10: [[MATERIALS, 2]],
  20: [[GOLD_BARS, 2]],
};
const DAILY: readonly Everyday[] = [
  [4000, login('登录游戏', 1), 1, 100_000, 20, [[2, 1]]],
  ...WINS.map((count, i): Everyday => {
    const goal = cards('赢局', `今日赢${count}局斗地主`, Deed.Win, count);
    return [4001 + i, goal, [2, 4, 6, 10, 15, 20, 20][i]!, 20_000 * count, 10 * count, WON_BESIDES[count]];
  }),
  ...[1, 5, 10, 20].map((count, i): Everyday => {
    const goal = cards('完成对局', `今日完成${count}局斗地主`, Deed.Play, count);
    return [4008 + i, goal, [1, 3, 6, 10][i]!, 10_000 * count, 5 * count];
  }),
  ...[2, 6].map((count, i): Everyday => {
    const goal = cards('天地癞子', `今日赢${count}局天地癞子`, Deed.WinSkyAndFloor, count, 4);
    return [4012 + i, goal, [4, 8][i]!, 30_000 * count, 15 * count];
  }),
  ...[2, 6].map((count, i): Everyday => {
    const goal = cards('经典场', `今日赢${count}局经典场`, Deed.WinClassic, count);
    return [4014 + i, goal, [4, 8][i]!, 30_000 * count, 15 * count];
  }),
  [4016, cards('春天', '今日打出1次春天', Deed.Spring, 1), 10, 200_000, 50],
  ...[5, 10, 20, 40].map((count, i): Everyday => {
    const goal: Goal = {
      name: '农田种植',
      desc: `今日种植${count}次`,
      target: Deed.Plant,
      count,
      jump: [Jump.Plant],
    };
    return [4017 + i, goal, [2, 4, 6, 10][i]!, 4_000 * count, 5 * count];
  }),
  ...[5, 10, 20].map((count, i): Everyday => {
    const goal: Goal = {
      name: '动物喂养',
      desc: `今日喂养${count}次动物`,
      target: Deed.Feed,
      count,
      jump: [Jump.Feed],
    };
    return [4021 + i, goal, [3, 6, 10][i]!, 6_000 * count, 6 * count];
  }),
  ...[3, 8, 15].map((count, i): Everyday => {
    const desc = `今日生产${count}次`;
    const goal: Goal = { name: '工厂生产', desc, target: Deed.Produce, count, jump: [Jump.Produce] };
    return [4024 + i, goal, [3, 6, 10][i]!, 8_000 * count, 8 * count];
  }),
  ...[1, 3, 6].map((count, i): Everyday => {
    const desc = `今日完成${count}个订单`;
    const goal: Goal = { name: '货栈订单', desc, target: Deed.Order, count, jump: [Jump.Operate, 10008] };
    return [4027 + i, goal, [3, 6, 10][i]!, 25_000 * count, 20 * count];
  }),
  ...[1, 5].map((count, i): Everyday => {
    const desc = `今日在市集购买${count}次`;
    const goal: Goal = { name: '市集购物', desc, target: Deed.Market, count, jump: [Jump.Screen, 19] };
    return [4030 + i, goal, [3, 6][i]!, 20_000 * count, 10 * count];
  }),
  ...[1, 3].map((count, i): Everyday => {
    const desc = `今日拜访${count}座庄园`;
    const goal: Goal = { name: '拜访好友', desc, target: Deed.Visit, count, jump: [Jump.Screen, 26] };
    return [4032 + i, goal, [3, 6][i]!, 20_000 * count, 10 * count];
  }),
  ...[1, 3].map((count, i): Everyday => {
    const desc = `今日进入${count}次庄园`;
    return [4034 + i, { name: '庄园', desc, target: Deed.Enter, count, jump: [Jump.None] }, [1, 2][i]!, 20_000, 10];
  }),
  [3002, club('进入1次游戏圈', Deed.GameClub), 5, 1_000_000, 0],
  [3003, club('在游戏圈点赞1次', Deed.GameClubLike), 5, 1_000_000, 0],
];

const WEEKLY: readonly Everyday[] = [
  ...[3, 5, 7].map((days, i): Everyday => [
    5000 + i,
    login(`本周累计登录${days}天游戏`, days),
    [1, 3, 6][i]!,
    100_000 * days,
    50 * days,
  ]),
  ...[20, 50, 100, 150].map((count, i): Everyday => {
    const goal = cards('赢局', `本周赢${count}局斗地主`, Deed.Win, count);
    return [5003 + i, goal, [4, 6, 8, 10][i]!, 20_000 * count, 5 * count];
  }),
  ...[30, 80, 160].map((count, i): Everyday => {
    const desc = `本周种植${count}次`;
    const goal: Goal = { name: '农田种植', desc, target: Deed.Plant, count, jump: [Jump.Plant] };
    return [5007 + i, goal, [4, 6, 10][i]!, 6_000 * count, 4 * count];
  }),
  ...[30, 80].map((count, i): Everyday => {
    const desc = `本周喂养${count}次动物`;
    const goal: Goal = { name: '动物喂养', desc, target: Deed.Feed, count, jump: [Jump.Feed] };
    return [5010 + i, goal, [5, 10][i]!, 8_000 * count, 4 * count];
  }),
  ...[20, 60].map((count, i): Everyday => {
    const desc = `本周生产${count}次`;
    const goal: Goal = { name: '工厂生产', desc, target: Deed.Produce, count, jump: [Jump.Produce] };
    return [5012 + i, goal, [5, 10][i]!, 12_000 * count, 5 * count];
  }),
  ...[5, 15].map((count, i): Everyday => {
    const desc = `本周完成${count}个订单`;
    const goal: Goal = { name: '货栈订单', desc, target: Deed.Order, count, jump: [Jump.Operate, 10008] };
    return [5014 + i, goal, [5, 10][i]!, 40_000 * count, 20 * count];
  }),
  ...[30, 80, 150].map((count, i): Everyday => {
    const goal = cards('完成对局', `本周完成${count}局斗地主`, Deed.Play, count);
    return [5016 + i, goal, [6, 8, 10][i]!, 10_000 * count, 2 * count];
  }),
  ...[10, 30].map((count, i): Everyday => {
    const goal = cards('经典场', `本周赢${count}局经典场`, Deed.WinClassic, count);
    return [5019 + i, goal, [6, 10][i]!, 20_000 * count, 5 * count];
  }),
  ...[10, 30].map((count, i): Everyday => {
    const goal = cards('天地癞子', `本周赢${count}局天地癞子`, Deed.WinSkyAndFloor, count, 4);
    return [5021 + i, goal, [6, 10][i]!, 20_000 * count, 5 * count];
  }),
  [5023, cards('春天', '本周打出3次春天', Deed.Spring, 3), 8, 500_000, 100],
  ...[5, 20].map((count, i): Everyday => {
    const desc = `本周在市集购买${count}次`;
    const goal: Goal = { name: '市集购物', desc, target: Deed.Market, count, jump: [Jump.Screen, 19] };
    return [5024 + i, goal, [6, 10][i]!, 20_000 * count, 10 * count];
  }),
  ...[5, 15].map((count, i): Everyday => {
    const desc = `本周拜访${count}座庄园`;
    const goal: Goal = { name: '拜访好友', desc, target: Deed.Visit, count, jump: [Jump.Screen, 26] };
    return [5026 + i, goal, [6, 10][i]!, 20_000 * count, 10 * count];
  }),
  ...[5, 15].map((count, i): Everyday => {
    const desc = `本周赠送好友${count}次礼物`;
    const goal: Goal = { name: '赠送礼物', desc, target: Deed.Gift, count, jump: [Jump.Screen, 26] };
    return [5028 + i, goal, [6, 10][i]!, 20_000 * count, 10 * count];
  }),
  ...[7, 20].map((count, i): Everyday => {
    const desc = `本周进入${count}次庄园`;
    return [5030 + i, { name: '庄园', desc, target: Deed.Enter, count, jump: [Jump.None] }, [6, 9][i]!, 100_000, 50];
  }),
];

const everyday = (kind: number, list: readonly Everyday[]): Task[] =>
  list.map(([id, goal, points, beans, money, more = []], i) =>
    row(id, kind, goal, {
      environment: goal.target === Deed.Login ? Where.Everywhere : goal.target >= 1000 ? Where.Cards : Where.Farm,
      sortGroup: i + 1,
      reward: [[50, beans], ...(money > 0 ? [[10000, money] as const] : []), ...more],
      ...(kind === Kind.Daily ? { activity: points } : { activityW: points }),
    }),
  );

export const tasks = (rows: Sources, names: Names): Task[] => [
  ...mainLine(rows, names),
  ...everyday(Kind.Daily, DAILY),
  ...everyday(Kind.Week, WEEKLY),
];
