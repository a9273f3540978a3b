export interface RewardOffer {
  type: number;
  getType: number;
  minReward: number;
  maxReward: number;
}

export const noOffer = (): RewardOffer => ({ type: 0, getType: 0, minReward: 0, maxReward: 0 });

/** Of `code`. */
export const NO_BOX_LEFT = 1;

export class LuckBoxInfo {
  code = 0;
  /** Boxes left to open. */
  rewardCount = 3;
  isShow = 1;
  dayCount = 0;
  showReward: RewardOffer[] = [noOffer()];
  /** After the hand; type 0: none. */
  endGameReward: RewardOffer[] = [noOffer()];

  reset(): void {
    this.code = 0;
    this.rewardCount = 3;
    this.showReward = [noOffer()];
  }
}
