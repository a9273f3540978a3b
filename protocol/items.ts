/** Items that code refers to. `Rice` to `Strawberry` are the seeds, not the crops. */
export enum WarehouseID {
  GameBean = 1,
  FuQuan = 2,
  VIP = 4,
  Diamond = 5,
  MatchTickets = 6,
  Bean = 50,
  Marker = 51,
  SuperDouble = 52,
  Yuanbao = 55,
  BloodCoin = 119,
  Money = 10000,
  ManorExp = 10001,
  monthCard = 10002,
  Gold = 10003,
  Beautiful = 10005,
  Reputation = 10006,
  Rice = 11007,
  Corn = 11008,
  Carrot = 11009,
  Sugarane = 11010,
  Cotton = 11011,
  Strawberry = 11012,
  Chicken = 12001,
  Dairy = 12002,
  Sheep = 12003,
  FeedChicken = 13001,
  FeedDairy = 13002,
  FeedSheep = 13003,
  FeedPig = 13007,
  Egg = 13004,
  Milk = 13005,
  Wool = 13006,
  Baconic = 13008,
  Book = 14001,
  Search = 14002,
  Clover = 14003,
  ProductCreditCoupon = 14004,
}

/** Further items that code refers to. */
export const ItemID = {
  /** A look at the bottom cards. */
  FirstLook: 53,
  /** Keeps a winning streak after a loss. */
  StreakCard: 104,
  /** Credit for a mobile phone. */
  PhoneCard: 120,
  RenameCard: 1000,
} as const;
