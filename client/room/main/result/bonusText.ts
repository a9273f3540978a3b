import { LevelName } from '#client/src/common/mod/labels.ts';
import { GamePattern, patternOf } from '#protocol/cards.ts';
import { rData } from '../tableinfo/RData.ts';

const MULTIPLE = 5;

const streak = (): number => (rData.isEyMode ? rData.energyResultInfo?.connWin : rData.resultScoreInfo.connWin) ?? 0;

/** The multiple that brought imprints. */
function multiple(): number | string {
  const isIt = ({ type }: { type: number }): boolean => type === MULTIPLE;
  const { isEyMode, energyResultInfo, resultScoreInfo } = rData;
  return (isEyMode ? energyResultInfo?.addInfos.findLast(isIt) : resultScoreInfo.bonusInfo.find(isIt))?.value ?? '';
}

/** Texts by kind of bonus. Some contain the bonus's value. */
const TEXTS: Readonly<Record<number, string | ((value: number) => string)>> = {
  1: () => `${patternOf(rData.gametype) === GamePattern.CLASSIC ? (LevelName[rData.gametype % 10] ?? '') : ''}加成`,
  2: () => `${streak()}连胜加成`,
  3: '头衔分数加成',
  4: '五虎上将专属组合技能加成',
  5: () => `打出${multiple()}倍数印记加成`,
  6: () => `${streak()}连胜额外印记加成`,
  7: '打出春天印记加成',
  8: '黄天当立专属组合技能加成',
  10: (value) => `在${value === 100 ? '双倍加成卡' : `${value}%加成卡`}生效期内,每局结算时头衔分额外加${value}%`,
  11: '在50%头衔加成卡生效期内,结算时头衔分额外加50%',
  12: (value) => `使用${value === 100 ? '双倍加成卡' : `${value}%加成卡`},每局结算时头衔分额外加${value}%`,
  13: '在头衔分保护卡生效期内,结算时免扣头衔分',
  14: '在50%头衔减免卡生效期内,结算时头衔分扣分减免50%',
  15: '使用头衔分保护卡,每局结算时免扣头衔分',
  16: '头衔掉等级时,获得一次等级保护',
  17: '月卡加成',
  18: '季卡加成',
  19: '在30%加成卡生效期内,每局结算时头衔分额外加30%',
  20: '周卡加成',
  21: '贵族加成',
};

/** Describes a bonus on the title score. */
export function bonusText(kind: number, value: number): string {
  const text = TEXTS[kind] ?? '';
  return typeof text === 'string' ? text : text(value);
}
