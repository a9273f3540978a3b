import { user } from '#client/core/data/WxUserData.ts';
import type { Message } from '#protocol/messages.ts';

type WinInfo = Message<'common', 'S2C_ENDGAME_WIN_INFO'>;

const newTitle = () => ({ level: 0, name: '书生', imprint: 0, needImprint: 0, score: 0, needScore: 0 });

/** What a hand did to the player's title. */
export class ResultScoreInfo {
  beforeLevelInfo = newTitle();
  curLevelInfo = newTitle();
  isWin = true;
  changeImprint = 0;
  changeScore = 0;
  /** The streak after a win, then after a loss. */
  connWin = 0;
  connWin1 = 0;
  bonusInfo: WinInfo['bonusInfo'] = [];
  scoreInfo: WinInfo['scoreInfo'] = [];
  protName = '';
  isProtcet = 0;
  /** Part of the needed score that a loss takes, in percent. */
  percentage = 0;
  levelFull = false;
  /** The lost score can be returned. `seeObj` is the title that this would restore. */
  isTrigOffset = false;
  needRecall = false;
  /** Item that the backpack should point out. */
  tipId: number | undefined = 0;
  seeObj = {
    seeLevel: 0,
    seeImprint: 0,
    seeScore: 0,
    chgImprint: 0,
    seeLevelFull: false,
    seeNeedScore: 0,
    seeNeedImprint: 0,
  };

  /** The lost score has been returned. */
  parseBackScore(): void {
    const { seeObj } = this;
    const { name } = this.beforeLevelInfo;
    this.beforeLevelInfo = { ...this.curLevelInfo };
    this.curLevelInfo = {
      level: seeObj.seeLevel,
      name,
      imprint: seeObj.seeImprint,
      needImprint: seeObj.seeNeedImprint,
      score: seeObj.seeScore,
      needScore: seeObj.seeNeedScore,
    };
    user.titleLevel = seeObj.seeLevel;
    user.titlePrint = seeObj.seeImprint;
    this.changeImprint = seeObj.chgImprint;
    this.levelFull = seeObj.seeLevelFull;
    this.isTrigOffset = false;
  }

  /** The score was returned together with the lost beans, and the result panel has to show it. */
  takeBack(): void {
    if (!this.isTrigOffset) return;
    this.parseBackScore();
    this.needRecall = true;
  }

  /** Returns true once, when the panel has to show the returned score. */
  takeRecall(): boolean {
    const { needRecall } = this;
    this.needRecall = false;
    return needRecall;
  }

  /** The panel has nothing more to animate. */
  overRideScore(): void {
    this.beforeLevelInfo = this.curLevelInfo;
    this.changeImprint = 0;
  }
}

export class TitleInfo {
  uid = 0;
  level = 0;
  imprint = 0;
  name = '书生';
  score = 0;
  lackScore = 0;
}

export class TitleDeltailInfo {
  playScore = 0;
  mulScore = 0;
  supMulScore = 0;
  ssScore = 0;
  psScore = 0;
  tsScore = 0;
  bombScore = 0;
  trioScore = 0;
}

export class ChangeScoreInfo {
  type = 0;
  changeScore = 0;
  score = 0;
}
