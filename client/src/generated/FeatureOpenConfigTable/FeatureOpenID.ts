/** Features that unlock as the farm grows. */
export enum FeatureOpenID {
  Build = 1,
  Dress = 2,
  Friend = 3,
  Order = 4,
  Welfare = 5,
  DaySign = 6,
  Shop = 7,
  Card = 8,
  Firstcharge = 9,
  Pass = 10,
  Rank = 11,
  SevenDay = 12,
  Warehouse = 13,
}
