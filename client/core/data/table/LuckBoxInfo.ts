export interface RewardOffer {
  type: number;
  getType: number;
  minReward: number;
  maxReward: number;
}

export const noOffer = (): RewardOffer => ({ type: 0, getType: 0, minReward: 0, maxReward: 0 });

/** Value of `code` when no box is left. */
export const NO_BOX_LEFT = 1;

export class LuckBoxInfo {
  code = 0;
  /** Number of boxes that can still be opened. */
  rewardCount = 3;
  isShow = 1;
  dayCount = 0;
  showReward: RewardOffer[] = [noOffer()];
  /** Offered after the hand; type 0: nothing. */
  endGameReward: RewardOffer[] = [noOffer()];

  reset(): void {
    this.code = 0;
    this.rewardCount = 3;
    this.showReward = [noOffer()];
  }
}
