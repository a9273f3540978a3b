// The company at the table: names, purses and tempers of computer players.

import { FIRST_COMPANY } from '#protocol/numbers.ts';
import type { Player } from '../player.ts';
import { RANKED, type Room } from '../rooms.ts';
import { HEADS, headOf } from './heads.ts';
import { CALM, type Temper } from './mind.ts';

type Chance = (below: number) => number;

export interface Persona {
  uid: number;
  name: string;
  /** 1 male. */
  sex: number;
  head: string;
  purse: number;
  /** Title, from 1. */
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

/** In base scores: people sit where their money fits. */
const RICHEST = 2_500;

/** By the level of the room: the dearer, the better they play. */
const INSIGHT = [10, 15, 30, 60, 100, 150];
/** In ranked games there are more experts with each of the player's grades, from bronze to great king. */
const [GRADES, BEGINNER, EXPERT] = [8, 15, 150];

/** More often near 0 than near 1. */
const seldomMuch = (chance: Chance): number => (chance(1000) * chance(1000)) / 1_000_000;

/** With three players at a table, somebody is still left of each sex. */
const REMEMBERED = 10;
/** Whom each player met last: computer players by their names, others by their numbers. */
const met = new WeakMap<Player, string[]>();

/** Nobody comes back at the next table with another purse. */
export const metBy = (player: Player): readonly string[] => met.get(player) ?? [];

export function meet(player: Player, names: readonly string[]): void {
  met.set(player, [...metBy(player), ...names].slice(-REMEMBERED));
}

/** A bot for a free seat beside these players. `taken` are the names and faces that it can't have. */
export function newPersona(
  room: Room,
  players: readonly Player[],
  taken: readonly string[],
  site: string,
  chance: Chance,
): Persona {
  const sex = chance(2);
  const all = sex === 1 ? MEN : WOMEN;
  // Whoever is met again has the same face.
  const faceOf = (name: string): string => headOf(site, sex, all.indexOf(name) % HEADS);
  const name = pick(
    all.filter((each) => !taken.includes(each) && !taken.includes(faceOf(each))),
    chance,
  );
  const grade = Math.max(1, ...players.map((player) => player.data('career').grade));
  const rankedInsight = (): number => (chance(GRADES) < grade - 1 ? EXPERT : BEGINNER);
  const insight = room === RANKED ? rankedInsight() : INSIGHT[room.gameType % 10];
  const least = room.min * 1.5;
  const most = room.bet * RICHEST;
  return {
    uid: FIRST_COMPANY + chance(UIDS),
    name,
    sex,
    head: faceOf(name),
    purse: Math.round(least + (most - least) * seldomMuch(chance)),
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
