// What hands bring apart from money: title score in classic games, stars in ranked games, and a win streak in all.

import { GamePattern } from '#protocol/cards.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { type Grade, sink, rise } from './grades.ts';
import type { Happening, Seat } from './hand.ts';
import { offerStar, offerTitle } from './offers.ts';
import { pointsOf, total, type Points } from './points.ts';
import { type NewTitle, reachTitle, tellPrizes } from './prizes.ts';
import type { Settlement } from './settle.ts';
import type { Table } from './table.ts';
import { cardToPointOut, raise, soften, type Bonus } from './titleCards.ts';
import * as titles from './titles.ts';

declare global {
  interface AccountSections {
    /** The title of this season, the highest title ever, and the win streak. */
    title: titles.Standing & { best: number; streak: number };
  }
}

/** Adds the title score of one event of the hand and tells the player. */
export function scoreTitle(table: Table, happening: Happening): void {
  const earned = table.pattern === GamePattern.CLASSIC ? pointsOf(happening) : null;
  if (!earned) return;
  const player = table.playerAt(earned.seat);
  // While a round of the stamina challenge is open, other hands bring no title score.
  if (!table.room.isChallenge && player?.data('challenge').round) return;
  const own = table.state.points[earned.seat]!;
  for (const { type, score } of earned.points) {
    const part = own.find((other) => other.type === type);
    if (part) part.score += score;
    else own.push({ type, score });
    if (!player) continue;
    if (table.room.isChallenge) {
      const sumScore = (player.data('challenge').round?.score ?? 0) + total(own);
      player.push('energy', 'S2C_EY_MODE_UPDATE_SCORE', { sType: type, changeScore: score, sumScore });
      continue;
    }
    player.push('common', 'S2C_UPDATE_SCORE', {
      type,
      changeScore: score,
      score: player.data('title').score + total(own),
    });
  }
}

type TitleRecord = NonNullable<MessageFields<'common', 'S2C_TITLE_INFO'>['uInfo']>[number];

export function titleRecord(table: Table, seat: Seat): TitleRecord {
  const sitter = table.dealtIn[seat];
  if (!sitter) return {};
  const { uid, persona } = sitter;
  const { level, imprint, score } = persona
    ? { level: persona.level, imprint: 0, score: 0 }
    : table.accountAt(seat)!.data('title');
  // After a reconnect the player also sees the score of the running hand.
  const isCounting = table.state.phase === 'hand' && !table.room.isChallenge;
  const now = score + (isCounting ? total(table.state.points[seat]!) : 0);
  const lackScore = titles.isFull({ level, imprint, score }) ? 0 : Math.max(0, titles.needScore(level) - now);
  return { uid, level, name: titles.titleName(level), imprint, score: now, lackScore };
}

const LONG_STREAK = 5;

/** What a classic game did to the title. `reached`: after a win. `mayReturn`: whether an offer can undo the loss. */
export type TitleEnd =
  | { win: MessageFields<'common', 'S2C_ENDGAME_WIN_INFO'>; reached: NewTitle }
  | { loss: MessageFields<'common', 'S2C_ENDGAME_FAIL_INFO'>; before: titles.Standing; mayReturn: boolean };

/** Applies a classic game to the title. A new title brings beans at once. */
export function settleTitle(table: Table, player: Player, seat: Seat, settlement: Settlement): TitleEnd {
  const title = player.data('title');
  const before = { ...title };
  return settlement.wins[seat] ? win(table, player, seat, settlement, before) : lose(player, before);
}

/** The title as messages describe it. After the last imprint the bar stays full. */
const standing = (title: titles.Standing) => ({
  level: title.level,
  name: titles.titleName(title.level),
  imprint: title.imprint,
  needImprint: titles.needImprint(title.level),
  score: titles.isFull(title) ? titles.needScore(title.level) : title.score,
  needScore: titles.needScore(title.level),
});

const standingBefore = (from: titles.Standing) => {
  const { level, name, imprint, needImprint, score, needScore } = standing(from);
  return {
    preLevel: level,
    preName: name,
    preImprint: imprint,
    preNeedImprint: needImprint,
    preScore: score,
    preNeedScore: needScore,
  };
};

function win(
  table: Table,
  player: Player,
  seat: Seat,
  { multiples }: Settlement,
  before: AccountSections['title'],
): TitleEnd {
  const points = table.state.points[seat]!;
  const { streak } = before;
  const score = total(points);
  const more = raise(player, table.room, titles.isFull(before) ? 0 : score);
  const extra: Bonus[] = [
    { type: 5, percentage: titles.imprintsFor(multiples[seat]!), value: multiples[seat]! },
    { type: 6, percentage: streak >= LONG_STREAK ? 1 : 0 },
    { type: 7, percentage: table.hand!.state.factors.spring > 1 ? 1 : 0 },
  ];
  const sum = (bonuses: Bonus[]): number => bonuses.reduce((all, { percentage }) => all + percentage, 0);
  const changeScore = Math.round((score * (100 + sum(more))) / 100);
  const { to, imprints } = titles.climb(before, changeScore, sum(extra));
  const reached = reachTitle(player, to);
  const info = {
    ...standing(to),
    ...standingBefore(before),
    changeImprint: imprints,
    changeScore,
    connWin: streak,
    bonusInfo: [...more, ...extra].filter(({ percentage }) => percentage > 0),
    tipId: cardToPointOut(player, true),
    levelFull: titles.isFull(to) ? 1 : 0,
    scoreInfo: points,
  };
  return { win: info, reached };
}

function lose(player: Player, before: AccountSections['title']): TitleEnd {
  const { to, imprints, lost, kept, cards } = soften(player, before);
  Object.assign(player.data('title'), to);
  const isLost = to.level !== before.level || to.imprint !== before.imprint || to.score !== before.score;
  const mayReturn = isLost && offerTitle(player, before);
  const info = {
    ...standing(to),
    ...standingBefore(before),
    changeImprint: imprints,
    changeScore: lost,
    percentage: titles.lossPercentage(before.level),
    bonusInfo: cards,
    tipId: cardToPointOut(player, false),
    isProtcet: kept ? 1 : 0,
    protName: titles.titleName(titles.PROTECTED),
    isTrigOffset: mayReturn ? 1 : 0,
    seeLevel: before.level,
    seeImprint: before.imprint,
    seeNeedImprint: titles.needImprint(before.level),
    seeScore: standing(before).score,
    seeNeedScore: titles.needScore(before.level),
    chgImprint: imprints,
  };
  return { loss: info, before, mayReturn };
}

/** Tells the current state: an offer may have undone the loss already. */
export function tellTitle(player: Player, end: TitleEnd): void {
  if ('win' in end) {
    player.push('common', 'S2C_ENDGAME_WIN_INFO', end.win);
    tellPrizes(player, end.reached);
    return;
  }
  const isBack = end.mayReturn && !player.data('offer').title;
  const undone = isBack ? { ...standing(end.before), changeImprint: 0, isTrigOffset: 0 } : {};
  player.push('common', 'S2C_ENDGAME_FAIL_INFO', { ...end.loss, ...undone });
}

/** Stars won or lost in a ranked game. */
export interface GradeEnd {
  before: Grade;
  after: Grade;
  change: -1 | 0 | 1;
}

export function settleGrade(player: Player, wins: boolean): GradeEnd {
  const career = player.data('career');
  player.data('season').ranked = true;
  const gradeOf = ({ grade, subGrade, star }: Grade): Grade => ({ grade, subGrade, star });
  const before = gradeOf(career);
  Object.assign(career, wins ? rise(career, 1) : sink(career, 1));
  const after = gradeOf(career);
  const isSame = after.grade === before.grade && after.subGrade === before.subGrade && after.star === before.star;
  const change = isSame ? 0 : wins ? 1 : -1;
  if (change < 0) offerStar(player, before);
  return { before, after, change };
}

/** The stars in the message that ends the hand. An offer may have returned a lost one already. */
export function gradeOnResult(
  player: Player,
  { before, after, change }: GradeEnd,
): Partial<MessageFields<'ranking', 'S2C_END_RANKING_GAME'>> {
  const isBack = change < 0 && !player.data('offer').grade;
  const { grade: pGrade, subGrade: pSubGrade, star: pStar } = before;
  return { ...(isBack ? before : after), pGrade, pSubGrade, pStar, changeStar: isBack ? 0 : change };
}

/** The title score of this hand by source. */
export function titleScore(parts: readonly Points[]): MessageFields<'common', 'S2C_TITLE_SCORE'> {
  const score = ({ type }: Points): number => parts.find((part) => part.type === type)?.score ?? 0;
  const { beaten, double, superDouble, straight, pairStraight, plane, bomb, trio } = titles.Points;
  return {
    playScore: score(beaten),
    mulScore: score(double),
    supMulScore: score(superDouble),
    ssScore: score(straight),
    psScore: score(pairStraight),
    tsScore: score(plane),
    bombScore: score(bomb),
    trioScore: score(trio),
  };
}

export const career: Module = (server) => {
  server.keep('title', () => ({ level: 1, imprint: 0, score: 0, best: 1, streak: 0 }));
  server.on('common', {
    C2S_TITLE_REWARD_INFO: (player) =>
      say('common', 'S2C_TITLE_REWARD_INFO', titles.titleRules(player.data('title').best)),
  });
};
