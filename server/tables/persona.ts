// Makes bots for the tables: their names, money and temper.

import { FIRST_BOT } from '#protocol/numbers.ts';
import type { Player } from '../player.ts';
import { RANKED, type Room } from '../rooms.ts';
import { HEADS, headOf } from './heads.ts';
import { CALM, type Temper } from './mind.ts';

type Chance = (below: number) => number;

export interface Persona {
  uid: number;
  name: string;
  /** 0 female, 1 male. */
  sex: number;
  head: string;
  purse: number;
  /** The title, from 1. */
  level: number;
  games: number;
  temper: Temper;
}

const UIDS = 100_000_000;

const MEN = (
  '老街豆浆 江南钓叟 半山听雨 铁匠阿福 二牛不吹牛 船夫老周 一壶浊酒 北巷书生 阿木 王掌柜 胡同口大爷 清风不识字 ' +
  '麦田守夜人 老茶客 东篱采菊 大树下乘凉 石桥旧事 小镇青年 河边放牛娃 三缺一老陈 打更人 南瓜车夫 竹林小贤 豆腐西施他哥 ' +
  '阿旺今天早睡 慢牛上坡 晒谷场冠军 村口张三 西瓜大王 一叶扁舟 马路天使 老李头 稻花香里 飞鸟与鱼 山里有棵树 大力菠菜 北方的狼不饿'
).split(' ');
const WOMEN = (
  '梨花带雨 小荷才露 阿秀 晚风有信 柠檬不酸 桂花糕 豆蔻年华 青梅煮茶 糖炒栗子 南风知我意 月亮船 巧手二娘 ' +
  '小满 春眠不觉晓 橘子汽水 云朵收集员 隔壁王婶 花生仁儿 蓝布衫 采莲人 半糖去冰 阿桃 芝麻汤圆 织布机旁 ' +
  '一朵小棉花 甜豆花 杏仁露 喜鹊登枝 穿花裙的猫 小溪流呀流 红灯笼 雨巷丁香 茉莉香片 三月桃花开 暖暖 胖丫爱打牌 糯米团子'
).split(' ');

const pick = <T>(list: readonly T[], chance: Chance): T => list[chance(list.length)]!;

/** The most money of a bot in base scores, so that it fits the room. */
const MAX_BASE_SCORES = 2_500;

/** The bots' insight by the level of the room: they play better in expensive rooms. */
const INSIGHT = [10, 15, 30, 60, 100, 150];
/** Ranked games: the share of strong bots grows with the player's grade, from bronze to great king. */
const [GRADES, BEGINNER, EXPERT] = [8, 15, 150];

/** A random number from 0 to 1, more often small than large. */
const mostlySmall = (chance: Chance): number => (chance(1000) * chance(1000)) / 1_000_000;

/** How many names are remembered. With three players at a table, some names of each gender are still free. */
const REMEMBERED_NAMES = 10;
/** Player → who they met last: bots by name, players by uid. */
const met = new WeakMap<Player, string[]>();

/** Names to avoid at the next table, where the same bot would have different money. */
export const metBy = (player: Player): readonly string[] => met.get(player) ?? [];

export function meet(player: Player, names: readonly string[]): void {
  met.set(player, [...metBy(player), ...names].slice(-REMEMBERED_NAMES));
}

/** A bot for a free seat beside these players. `taken`: names and faces in use. */
export function newPersona(
  room: Room,
  players: readonly Player[],
  taken: readonly string[],
  site: string,
  chance: Chance,
): Persona {
  const sex = chance(2);
  const all = sex === 1 ? MEN : WOMEN;
  // The same name always has the same portrait.
  const faceOf = (name: string): string => headOf(site, sex, all.indexOf(name) % HEADS);
  const name = pick(
    all.filter((each) => !taken.includes(each) && !taken.includes(faceOf(each))),
    chance,
  );
  const grade = Math.max(1, ...players.map((player) => player.data('career').grade));
  const rankedInsight = (): number => (chance(GRADES) < grade - 1 ? EXPERT : BEGINNER);
  const insight = room === RANKED ? rankedInsight() : INSIGHT[room.gameType % 10];
  const least = room.min * 1.5;
  const most = room.bet * MAX_BASE_SCORES;
  return {
    uid: FIRST_BOT + chance(UIDS),
    name,
    sex,
    head: faceOf(name),
    purse: Math.round(least + (most - least) * mostlySmall(chance)),
    level: 1 + Math.min(37, (room.gameType % 10) * 5 + chance(9)),
    games: 20 + chance(3000),
    temper: {
      daring: (chance(201) - 100) / 100,
      thrift: chance(101) / 100,
      pace: 0.75 + chance(60) / 100,
      insight: insight ?? CALM.insight,
    },
  };
}
