/** Pages of the player's profile. */
export enum PageIndexType {
  UserInfo,
  GamePlayRecord,
  Achievement,
  /** Opens as a separate dialog. */
  PromotionTitle,
  Earnings,
  Dress,
}
