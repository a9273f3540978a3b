// The list of everything that can stand on the farm, one row each. `npm run write-tables` generates the tables of client and
// server and the enum `BuildingID` from it.

import type { ConfigRows } from '#client/src/generated/configTypes.ts';

/** Number, name in code, and name for players. */
export type Named = readonly [type: number, key: string, name: string];

/** Views shared by several buildings, and land that is being opened. */
export const SHARED: readonly Named[] = [
  [9998, 'Decorate', '装饰'],
  [9999, 'Common', '公共'],
  [10000, 'ExpandLand', '土地扩建'],
];

/** Buildings that every farm has. */
export const OWN: readonly (readonly [...Named, buildType: 1 | 2, more: Partial<ConfigRows['cfg_building']>])[] = [
  [10001, 'Compound', '我的大院', 1, { autoBuild: 1, buildNum: 1, populationCeiling: 50, coordinate: [84, 64] }],
  [10002, 'Warehouse', '仓库', 1, { autoBuild: 1, buildNum: 1, coordinate: [84, 70] }],
  [10003, 'Farmland', '农田', 2, { buildNum: 47 }],
];

/** With the number of residents. */
export const HOUSES: readonly (readonly [...Named, population: number])[] = [
  [10004, 'HouseOne', '小木屋', 5],
  [10005, 'HouseTwo', '白墙小屋', 10],
  [10006, 'HouseThree', '红砖小屋', 15],
  [10007, 'HouseFour', '阳台小楼', 20],
  [10019, 'HouseFive', '木筋房', 25],
  [10020, 'HouseSix', '花园小院', 30],
  [10021, 'HouseSeven', '风车小屋', 50],
  [10022, 'HouseEight', '圆土楼', 75],
  [10023, 'HouseNine', '联排小楼', 125],
  [10024, 'HouseTen', '泳池别墅', 150],
  [10025, 'HouseEleven', '阳台公寓', 175],
  [10036, 'HouseTwelve', '宝塔楼', 200],
  [10037, 'HouseThirteen', '空中花园', 225],
  [10038, 'HouseFourteen', '双子楼', 250],
  [10039, 'HouseFiveteen', '金顶高楼', 275],
];

/** Animal farms and factories, with the level at which each further one opens. */
export const WORKS: readonly (readonly [...Named, buildType: 2 | 3, levels: readonly number[]])[] = [
  [10009, 'DairyFarm', '奶牛场', 2, [8, 18, 28, 38]],
  [10010, 'FeedFactory', '饲料厂', 3, [8, 17, 27, 37]],
  [10011, 'ChickenFarm', '养鸡场', 2, [11, 20, 30, 40]],
  [10012, 'SheepFarm', '牧羊场', 2, [12, 22, 32, 42]],
  [10027, 'SugarFactory', '制糖厂', 3, [14, 26, 39]],
  [10028, 'DairyFactory', '乳品厂', 3, [13, 25, 36]],
  [10029, 'Bakery', '烘焙坊', 3, [16, 29, 41]],
  [10033, 'TextileMill', '纺织厂', 3, [22, 34]],
  [10034, 'ClothingFactory', '制衣厂', 3, [23, 35]],
];

/** With the level at which they open. Add buildings with their own behaviour here. */
export const SPECIALS: readonly (readonly [...Named, level: number])[] = [
  [10008, 'Goods', '货栈', 3],
  [10026, 'Market', '市集', 5],
  [10030, 'LuckyHouse', '幸运小屋', 10],
];

/** In the order in which they open. */
export const COMMUNITY: readonly Named[] = [
  [10013, 'GeneralStore', '杂货店'],
  [10014, 'BarberShop', '理发店'],
  [10015, 'SnackBar', '小吃店'],
  [10031, 'Laundry', '洗衣店'],
  [10032, 'PostOffice', '邮局'],
  [10018, 'Cafe', '咖啡馆'],
  [10016, 'School', '学校'],
  [10017, 'Hospital', '医院'],
  [10035, 'Cinema', '电影院'],
  [10040, 'BasketballCourt', '篮球场'],
  [10041, 'BadmintonCourt', '羽毛球场'],
  [10042, 'SwimmingPool', '游泳池'],
  [10043, 'BilliardsArena', '台球馆'],
  [10044, 'Bowlingalley', '保龄球馆'],
  [10045, 'FitnessCenter', '健身馆'],
];

export const GROUND: readonly (readonly [...Named, level: number])[] = [
  [21001, 'Grass', '草坪', 1],
  [21002, 'Water', '水面', 12],
  [21003, 'Soil', '沙地', 30],
  [22001, 'Stone', '紫英石地板', 1],
  [22002, 'Wood', '木地板', 12],
  [22003, 'RedBrickFloor', '红砖地板', 30],
  [23001, 'CobbledRoad', '砂石路', 1],
  [23002, 'DirtyRoad', '石子路', 12],
  [23003, 'ConcreteRoad', '公路', 30],
];

/** Decorations in order of their price. Cost and beauty follow from the position. */
export const TREES: readonly Named[] = [
  [24001, 'LushTreeOne', '茂盛大树'],
  [24002, 'LushTreeTwo', '茂密绿树'],
  [24003, 'LushTreeThree', '圆冠小树'],
  [24004, 'Cedar', '雪松'],
  [24005, 'FirTree', '冷杉'],
  [24006, 'Palm', '棕榈树'],
  [24007, 'AppleTree', '苹果树'],
  [24008, 'CherryTree', '樱花树'],
  [24009, 'SpringWater', '山泉'],
  [24010, 'ParkPool', '公园水池'],
  [24011, 'Willow', '垂柳'],
  [24012, 'PearBlossom', '梨花树'],
  [24013, 'CoconutTree', '椰子树'],
  [24014, 'BigTree', '老榕树'],
  [24015, 'MapleLeafTreeY', '黄枫树'],
  [24016, 'MapleLeafTreeR', '红枫树'],
  [24017, 'Peach', '桃树'],
];

export const FLOWERS: readonly Named[] = [
  [25001, 'SunFlower', '向日葵'],
  [25002, 'WaterLilyOne', '粉睡莲'],
  [25003, 'WaterLilyTwo', '白睡莲'],
  [25004, 'Daffodil', '水仙花'],
  [25005, 'Rose', '玫瑰'],
  [25006, 'Peony', '牡丹'],
  [25007, 'AfricanDaisy', '非洲菊'],
  [25008, 'FlowerField', '花田'],
  [25009, 'FlowerBed', '花坛'],
  [25010, 'Hyacinth', '风信子'],
  [25011, 'ChinaRose', '月季'],
  [25012, 'Hibiscus', '木槿'],
  [25013, 'Blossoms', '繁花'],
  [25014, 'Float', '花船'],
  [25015, 'FlowerShrubs', '花丛'],
  [25016, 'FlowerBedOne', '圆花坛'],
  [25017, 'FlowerBedTwe', '方花坛'],
];

export const ORNAMENTS: readonly Named[] = [
  [26001, 'ParkPath', '公园小径'],
  [26002, 'SunLounger', '日光躺椅'],
  [26003, 'IceCreamTruck', '冰淇淋车'],
  [26004, 'PandaStatue', '熊猫雕像'],
  [26005, 'TigerStatue', '老虎雕像'],
  [26006, 'LionFigurine', '狮子石像'],
  [26007, 'GardenFountain', '花园喷泉'],
  [26008, 'OceanFountain', '海洋喷泉'],
  [26009, 'GreenFountain', '翠绿喷泉'],
  [26010, 'CelebrityFountain', '名人喷泉'],
  [26011, 'Slide', '滑梯'],
  [26012, 'Telescope', '望远镜'],
  [26013, 'VegetationLounge', '藤编躺椅'],
  [26014, 'CoconutLounge', '椰影躺椅'],
  [26015, 'Inflatablswimmingpool', '充气泳池'],
  [26016, 'GamesConsole', '游戏机'],
  [26017, 'BearCar', '小熊车'],
];

const ALL = [SHARED, OWN, HOUSES, WORKS, SPECIALS, COMMUNITY, GROUND, TREES, FLOWERS, ORNAMENTS]
  .flatMap((rows) => rows.map(([type, key, name]) => ({ type, key, name })))
  .sort((a, b) => a.type - b.type);

/** Source code of the enum `BuildingID`. */
export const buildingIds =
  (): string => `/** Everything that can stand on the farm. Generated by \`npm run write-tables\`. */
export enum BuildingID {
${ALL.map(({ type, key, name }) => `  /** ${name} */\n  ${key} = ${type},`).join('\n')}
}
`;
