// Generates the levels of the farmer's skills, and the farm's bonus for titles and ranks in the card game.

import { GRADES } from '#art/look/grades.ts';
import { TITLES } from '#art/look/titles.ts';
import type { ItemPair } from '#client/framework/config/ConfigType.ts';
import type { ConfigRows } from '#client/src/generated/configTypes.ts';

type Level = readonly [needExp: number, effectNum: number, titleName: string, beans?: number];

/** The same levels for each skill. */
const LEVELS: readonly Level[] = [
  [1000, 0, '学徒'],
  [5000, -500, '出师', 50_000],
  [10_000, -1000, '杰出', 100_000],
  [100_000, -1200, '精英', 200_000],
  [100_000, -1500, '宗师', 200_000],
];
const EFFECTS = ['种植作物时间{0}', '动物喂养时间{0}', '饲料生产时间{0}'];
const BEANS = 50;

export const knowledgeLevels = (
  knowledge: readonly ConfigRows['cfg_knowledge'][],
): ConfigRows['cfg_knowledgeLvTitle'][] =>
  knowledge.flatMap(({ subId, subName, type }, i) =>
    LEVELS.map(([needExp, effectNum, titleName, beans], j) => ({
      id: i * LEVELS.length + j + 1,
      subId,
      level: j + 1,
      name: subName,
      needExp,
      effectType: type,
      effectNum,
      effectDec: EFFECTS[i]!,
      title: j + 1,
      titleName,
      titleIcon: subId,
      titleReward: beans ? [[BEANS, beans] satisfies ItemPair] : [],
    })),
  );

/** First title and bonus in hundredths of a percent. */
const BY_TITLE: readonly (readonly [from: number, ratio: number])[] = [
  [1, 0],
  [5, 500],
  [10, 1000],
  [16, 1500],
  [21, 2000],
  [25, 2500],
  [28, 3000],
  [31, 4000],
  [34, 5000],
  [35, 6000],
  [36, 7000],
  [37, 8000],
  [38, 9000],
  [39, 10_000],
];
const BY_RANK = [0, 500, 2000, 4000, 6000, 8000, 10_000];

export function incomeBonuses(): ConfigRows['cfg_manor_addtion'][] {
  const titles = TITLES.map((typeName, i) => ({
    additionType: 1,
    typeParameter: i + 1,
    typeIcon: `titleHead_0${i + 1}`,
    typeName,
    additionRatio: BY_TITLE.findLast(([from]) => from <= i + 1)![1],
  }));
  const ranks = BY_RANK.map((additionRatio, i) => ({
    additionType: 2,
    typeParameter: i + 1,
    typeIcon: String(i + 1),
    typeName: GRADES[i]!.name,
    additionRatio,
  }));
  return [...titles, ...ranks].map((row, i) => ({ id: i + 1, ...row, additionValue: -1 }));
}
