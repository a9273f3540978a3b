/** The pages of a player's centre. */
export enum PageIndexType {
  UserInfo,
  GamePlayRecord,
  Achievement,
  /** A dialog of its own. */
  PromotionTitle,
  Earnings,
  Dress,
}
