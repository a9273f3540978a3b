// The ladder of season titles: wins in classic games bring score, score fills imprints, and imprints raise the title.

import type { MessageFields } from '#protocol/messages.ts';

export interface Standing {
  /** 1 to 39. */
  level: number;
  imprint: number;
  /** Score for the next imprint. */
  score: number;
}

const NAMES = (
  '包身工 短工 长工 中农 富农 掌柜 商人 小财主 大财主 县尉 县丞 县令 通判 主事 知府 员外郎 郎中 侍郎 巡抚 总督 ' +
  '尚书 大学士 中书令 尚书令 太保 太傅 太师 三等伯 二等伯 一等伯 三等侯 二等侯 一等侯 辅国公 镇国公 郡王 亲王 至尊 斗神'
).split(' ');
export const TOP = NAMES.length;
export const titleName = (level: number): string => NAMES[level - 1] ?? '';

/** Titles up to this one can't be lost. */
export const PROTECTED = 18;
export const isProtected = (level: number): boolean => level <= PROTECTED || level === TOP;

export const needImprint = (level: number): number => 2 + Math.floor(level / 4);
export const needScore = (level: number): number => 40 + level * 5;
/** How much of an imprint's score a loss costs, in percent. */
export const lossPercentage = (level: number): number => Math.min(40, 10 + Math.floor(level / 2) * 2);

const STREAK_LEAST = 5;
const STREAK_MOST = 10;
/** Extra score for a win streak, in percent: five after two wins, one more for each further win. */
export const streakBonus = (streak: number): number =>
  streak < 2 ? 0 : Math.min(STREAK_MOST, STREAK_LEAST + streak - 2);

/** Extra score for the title itself, in percent: from nothing for the first to double for the last. */
export const titleBonus = (level: number): number => Math.round((100 * (level - 1)) / (TOP - 1));

/** Title score for plays, with the types used in messages. */
export const Points = {
  beaten: { type: 1, score: 2 },
  double: { type: 2, score: 5 },
  superDouble: { type: 3, score: 10 },
  straight: { type: 4, score: 4 },
  pairStraight: { type: 5, score: 6 },
  plane: { type: 6, score: 8 },
  bomb: { type: 7, score: 10 },
  trio: { type: 8, score: 3 },
} as const;

/**
 * Extra imprints for a win by its multiple. Multiples are divisible by 3 and never equal a limit, so "above" and "below" in
 * the client's text are exact.
 */
const BANDS = [
  { minMul: 40, maxMul: 95, imprint: 1 },
  { minMul: 95, maxMul: 380, imprint: 2 },
  { minMul: 380, maxMul: -1, imprint: 3 },
];
export const imprintsFor = (multiple: number): number =>
  BANDS.findLast(({ minMul }) => multiple > minMul)?.imprint ?? 0;

/** Prizes of a title, with the types used in messages. */
export const Prize = { beans: 1, look: 2, counter: 3, superDouble: 4 } as const;

export interface TitlePrize {
  type: number;
  count: number;
}

/** The prizes for reaching a title for the first time: always beans, and cards at some levels. */
export function prizesFor(level: number): [beans: TitlePrize, ...cards: TitlePrize[]] {
  const count = Math.ceil(level / 10);
  return [
    { type: Prize.beans, count: 25_000 * level },
    ...(level % 2 === 0 ? [{ type: Prize.counter, count }] : []),
    ...(level % 3 === 0 ? [{ type: Prize.look, count }] : []),
    ...(level % 6 === 0 || level === TOP ? [{ type: Prize.superDouble, count }] : []),
  ];
}

export function climb(from: Standing, score: number, extra: number): { to: Standing; imprints: number } {
  const to = { ...from, score: from.score + score };
  let imprints = 0;
  const earn = (): void => {
    imprints++;
    to.imprint++;
    if (to.imprint < needImprint(to.level) || to.level === TOP) return;
    to.level++;
    to.imprint = 0;
  };
  while (to.score >= needScore(to.level) && !isFull(to)) {
    to.score -= needScore(to.level);
    earn();
  }
  for (let i = 0; i < extra && !isFull(to); i++) earn();
  if (isFull(to)) to.score = 0;
  return { to, imprints };
}

export const isFull = ({ level, imprint }: Standing): boolean => level === TOP && imprint >= needImprint(TOP);

/** `share`: how much of the usual loss applies, in percent. */
export function fall(from: Standing, share = 100): { to: Standing; imprints: number; lost: number; kept: boolean } {
  const lost = Math.floor((needScore(from.level) * lossPercentage(from.level) * share) / 10_000);
  const score = from.score - lost;
  if (score >= 0) return { to: { ...from, score }, imprints: 0, lost, kept: false };
  if (from.imprint > 0) {
    const to = { ...from, imprint: from.imprint - 1, score: score + needScore(from.level) };
    return { to, imprints: 1, lost, kept: false };
  }
  if (from.level === 1 || isProtected(from.level)) {
    return { to: { ...from, score: 0 }, imprints: 0, lost: from.score, kept: true };
  }
  const level = from.level - 1;
  return {
    to: { level, imprint: needImprint(level) - 1, score: needScore(level) + score },
    imprints: 1,
    lost,
    kept: false,
  };
}

/** Takes one imprint. `kept`: there was none left, and the title is protected. */
export function dropImprint({ level, imprint, score }: Standing): { to: Standing; kept: boolean } {
  if (imprint > 0) return { to: { level, imprint: imprint - 1, score }, kept: false };
  if (level === 1 || isProtected(level)) return { to: { level, imprint, score }, kept: true };
  return { to: { level: level - 1, imprint: needImprint(level - 1) - 1, score: 0 }, kept: false };
}

/** The title after this many imprints, counted from the first title. */
export function standingOf(imprints: number): Standing {
  let level = 1;
  let imprint = imprints;
  while (level < TOP && imprint >= needImprint(level)) imprint -= needImprint(level++);
  return { level, imprint: Math.min(imprint, needImprint(level)), score: 0 };
}

/** Titles up to this one are kept between seasons. Above it only a share of the levels is kept. */
const KEPT_BELOW = 5;
const KEPT_SHARE = 0.6;

/** What a title becomes in the next season. */
export function inherit({ level, imprint }: Pick<Standing, 'level' | 'imprint'>): Standing {
  if (level <= KEPT_BELOW) return { level, imprint, score: 0 };
  const next = KEPT_BELOW + Math.floor((level - KEPT_BELOW) * KEPT_SHARE);
  return { level: next, imprint: Math.min(Math.floor(imprint / 2), needImprint(next) - 1), score: 0 };
}

/** The rules in the form that the client's explanation needs. */
export function titleRules(best: number): MessageFields<'common', 'S2C_TITLE_REWARD_INFO'> {
  const levels = NAMES.map((_, index) => index + 1);
  const { beaten, trio, double, superDouble, straight, pairStraight, plane, bomb } = Points;
  return {
    lInfo: levels.map((level) => ({ level, imprint: needImprint(level), isProtcet: isProtected(level) ? 1 : 0 })),
    maxLevel: best,
    aInfo: levels.slice(1).map((level) => ({ level, rInfo: prizesFor(level) })),
    sInfo: [beaten, trio, double, superDouble, straight, pairStraight, plane, bomb].map(({ score }) => ({ score })),
    mInfo: BANDS,
  };
}
