// Handles what a hand did to the player's title.

import { user } from '#client/core/data/WxUserData.ts';
import type { Message } from '#protocol/messages.ts';
import { fillDeclared } from '../tableinfo/fill.ts';
import { model } from '../tableinfo/RData.ts';
import { TitleInfo } from '../tableinfo/TitleScoreInfo.ts';

type Win = Message<'common', 'S2C_ENDGAME_WIN_INFO'>;
type Loss = Message<'common', 'S2C_ENDGAME_FAIL_INFO'>;
type Parts = Win['scoreInfo'];

const DOUBLING = 2;
const SUPER_DOUBLING = 3;

export function updateTitleInfo({ uInfo }: Message<'common', 'S2C_TITLE_INFO'>): void {
  model.titleInfo = uInfo.map((info) => fillDeclared(new TitleInfo(), info));
  const own = uInfo.find(({ uid }) => uid === user.uid);
  if (own) model.changeScoreInfo.score = own.score;
}

/** The title before and after the hand. */
function updateLevels(data: Win | Loss): void {
  const { level, name, imprint, needImprint, score, needScore } = data;
  model.resultScoreInfo.curLevelInfo = { level, name, imprint, needImprint, score, needScore };
  model.resultScoreInfo.beforeLevelInfo = {
    level: data.preLevel,
    name: data.preName,
    imprint: data.preImprint,
    needImprint: data.preNeedImprint,
    score: data.preScore,
    needScore: data.preNeedScore,
  };
  user.titleLevel = level;
  user.titlePrint = imprint;
}

export function updateWinResultScore(data: Win): void {
  updateLevels(data);
  const { changeImprint, changeScore, connWin, bonusInfo, tipId } = data;
  const levelFull = data.levelFull === 1;
  const result = { isWin: true, changeImprint, changeScore, connWin, bonusInfo, levelFull, tipId };
  Object.assign(model.resultScoreInfo, result);
  model.resultScoreInfo.scoreInfo = foldDoubling([...model.resultScoreInfo.scoreInfo, ...data.scoreInfo]);
}

/** Adds the score for super doubling to that for doubling. */
function foldDoubling(all: Parts): Parts {
  const parts = all.filter(({ type, score }) => type && score).map((part) => ({ ...part }));
  const supers = parts.filter(({ type }) => type === SUPER_DOUBLING);
  const others = parts.filter(({ type }) => type !== SUPER_DOUBLING);
  if (supers.length === 0) return others;
  const sum = supers.reduce((total, { score }) => total + score, 0);
  const doubling = others.find(({ type }) => type === DOUBLING);
  if (!doubling) return [{ type: DOUBLING, score: sum }, ...others];
  doubling.score += sum;
  return others;
}

export function updateFailResultInfo(data: Loss): void {
  updateLevels(data);
  const { bonusInfo, changeImprint, changeScore, protName, isProtcet, percentage, tipId, connWin: connWin1 } = data;
  const result = { isWin: false, bonusInfo, changeImprint, changeScore, protName, isProtcet, percentage, tipId };
  Object.assign(model.resultScoreInfo, result, { isTrigOffset: data.isTrigOffset === 1, connWin1 });
  fillDeclared(model.resultScoreInfo.seeObj, data);
}
