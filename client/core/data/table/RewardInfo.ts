import type { Message } from '#protocol/messages.ts';
import { noOffer, type RewardOffer } from './LuckBoxInfo.ts';

export type GrantedReward = Message<'common', 'S2C_ADD_REWARD'>['reward'][number];
type ShownReward = Message<'common', 'S2C_SHOW_REWARD'>;
export type RewardShowInfo = Omit<ShownReward, 'breakInfo'> & { breakInfo: NonNullable<ShownReward['breakInfo']> };

export const noAid = (): RewardShowInfo['breakInfo'] => ({
  breakCount: 0,
  watchVoidCount: 0,
  giveCount: 0,
  popType: 1,
  rewardType: 0,
  dayBreakCount: 0,
  vipAddInfo: null,
  nobleLvInfo: null,
});

/** Rewards and offers after a hand. */
export class RewardInfo {
  /** 0: granted. */
  code = -1;
  /** `reward`: all rewards of this hand. `currenRewardInfo`: the latest. */
  reward: GrantedReward[] = [];
  currenRewardInfo = { type: 0, reward: [] as GrantedReward[] };
  respropReward = { type: 0, count: 0, rewardType: 0 };
  /** The offer to a player who has run out of beans. */
  rewardShowInfo: RewardShowInfo = {
    type: 0,
    reward: [],
    count: 0,
    safeBoxCoin: 0,
    code: 0,
    isBreak: 0,
    isPlayLimitCnt: 0,
    popInfoList: [],
    breakInfo: noAid(),
  };
  grade = -1;
  subGrade = -1;
  star = -1;
  /** Above 0: the player loses no star for this hand. */
  rewardStarCount = 0;
  isGradeProtect = false;
  dateTaskInfo = { tasktype: 0, taskSubType: 0, rewardinfo: [noOffer()] as RewardOffer[], haveText: 2 };
  isShowWinLottery = false;

  /**
   * Updates the offer after bankruptcy aid was claimed, for the case that the player needs aid again before the server's
   * next message.
   */
  noteAid({ used, left, coin }: Pick<Message<'common', 'S2C_BANKRUPT_INFO'>, 'used' | 'left' | 'coin'>): void {
    const { breakInfo, reward } = this.rewardShowInfo;
    const isRaised = reward[0] !== undefined && coin > reward[0].reward;
    Object.assign(breakInfo, { breakCount: left, giveCount: used + 1 });
    if (isRaised) breakInfo.watchVoidCount--;
  }

  /** The player has enough beans for another room. */
  endShortage(): void {
    this.rewardShowInfo.code = 0;
  }

  /** The offer to keep the star has already been made, before the result. */
  endStarOffer(): void {
    this.rewardStarCount = 0;
  }
}

/** The bonus offered after a hand. */
export class BounsRewardInfo {
  reward = { ...noOffer(), rewardTipsNum: 0, mReward: 0 };
  triRech = false;
  gameType = 0;
  baseScore = 0;
  changeCoin = 0;
  noLoseCount = -1;
  isShowNoLose = false;

  /** How many times the loss is refunded for sharing to a group. Later calls return 0. */
  takeTimes(): number {
    const { mReward } = this.reward;
    this.reward.mReward = 0;
    return mReward;
  }

  /** The player is asked only once. */
  endQuestion(): void {
    this.triRech = false;
  }
}

/** The winning streak in the current event. */
export class ContinueWinInfo {
  currentWin = 0;
  targetWin = 0;
  isEnd = 0;
}

/** Bankruptcy aid: beans for a player who has run out. */
export class BankRuptInfo {
  errcode = 0;
  used = 0;
  left = 0;
  coin = 0;
  showBankrupt = false;
  /** 2: bankrupt. */
  haveBankrupt = 0;
  isCanShow = true;
}
