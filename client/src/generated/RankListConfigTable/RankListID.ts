export enum RankListID {
  ManorLevel = 1,
  OrderList = 2,
}
