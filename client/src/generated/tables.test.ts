import { expect, test } from 'vitest';
import { rowsOf } from '#server/configs.ts';
import { ConfigProp, type RowOf } from '../../framework/config/ConfigType.ts';
import { AnimalBuyConfigTable } from './AnimalBuyConfigTable/AnimalBuyConfigTable.ts';
import { CheckInConfigTable } from './CheckInConfigTable/CheckInConfigTable.ts';
import type { ConfigRows } from './configTypes.ts';
import { EmojiConfigTable } from './EmojiConfigTable/EmojiConfigTable.ts';
import { EmojiConfigType } from './EmojiConfigTable/EmojiConfigType.ts';
import { EmojiID } from './EmojiConfigTable/EmojiID.ts';
import { FeatureOpenConfigTable } from './FeatureOpenConfigTable/FeatureOpenConfigTable.ts';
import { FeedFacProConfigTable } from './FeedFacProConfigTable/FeedFacProConfigTable.ts';
import { FeedFactoryConfigTable } from './FeedFactoryConfigTable/FeedFactoryConfigTable.ts';
import { FirstChargeConfigTable } from './FirstChargeConfigTable/FirstChargeConfigTable.ts';
import { ManorFactoryConfigTable } from './ManorFactoryConfigTable/ManorFactoryConfigTable.ts';
import { ManorPassRewardConfigTable } from './ManorPassRewardConfigTable/ManorPassRewardConfigTable.ts';
import { PassBuyConfigTable } from './PassBuyConfigTable/PassBuyConfigTable.ts';
import { RankRewardConfigTable } from './RankRewardConfigTable/RankRewardConfigTable.ts';
import { RegisterConfigTable } from './RegisterConfigTable/RegisterConfigTable.ts';
import { StationLvConfConfigTable } from './StationLvConfConfigTable/StationLvConfConfigTable.ts';
import { WarehouseConfigTable } from './WarehouseConfigTable/WarehouseConfigTable.ts';
import { WarehouseGrowConfigTable } from './WarehouseGrowConfigTable/WarehouseGrowConfigTable.ts';

function filled<File extends keyof ConfigRows, Table extends { appendConfig(rows: readonly ConfigRows[File][]): void }>(
  table: Table,
  file: File,
): Table {
  table.appendConfig(rowsOf(file));
  return table;
}

test('reads and writes the plain row through a row object', () => {
  const raw: RowOf<EmojiConfigType> = { ...rowsOf('cfg_emoji')[0]! };
  const row = new EmojiConfigType(raw);
  expect([row.name, row.icon]).toEqual(['鸡蛋', ['0', 'emoji/egg']]);
  row.price = 5;
  expect([raw.price, row[ConfigProp]]).toEqual([5, raw]);
});

test('unlocks thrown props by member level, and offers them in order', () => {
  const emoji = filled(new EmojiConfigTable(), 'cfg_emoji');
  const open = (level: number): number => [...emoji.datas.keys()].filter((type) => emoji.isUnlock(level, type)).length;
  expect([open(-1), open(0)]).toEqual([12, 14]);
  expect([emoji.isUnlock(-1, EmojiID.WaterGun), emoji.isUnlock(3, 15)]).toEqual([false, false]);
  expect(emoji.getIconInfo(EmojiID.Bomb_Super)).toEqual({ isSuper: '1', fileName: 'emoji/boom' });
  const offered = [...emoji.datas.values()].sort((a, b) => a.order - b.order).map((row) => row.enum);
  const plain = ['Egg', 'Rose', 'Tea', 'Slipper', 'Brick', 'Bomb'];
  expect(offered).toEqual([...plain, ...plain.map((name) => `${name}_Super`), 'WaterGun', 'WaterGun_Super']);
});

test('finds rewards by day, sex and rank', () => {
  const register = filled(new RegisterConfigTable(), 'cfg_login_activity');
  expect(register.getSignDataByTypeAndDay(2, 7)?.icon).toBe(1001);
  expect(register.getSignDataByTypeAndDay(2, 4)).toBeUndefined();
  const checkIn = filled(new CheckInConfigTable(), 'cfg_checkIn');
  expect([1, 2, 3].map((kind) => checkIn.getDynamicRewardData(kind).length)).toEqual([7, 6, 0]);
  const firstCharge = filled(new FirstChargeConfigTable(), 'cfg_firstCharge');
  expect([firstCharge.getSexReward(1, 0)?.[0], firstCharge.getSexReward(1, 1)?.[0]]).toEqual([
    [21130, 1],
    [21230, 1],
  ]);
  expect(firstCharge.getSexReward(4, 0)).toBeUndefined();
  const rank = filled(new RankRewardConfigTable(), 'cfg_rankReward');
  expect(rank.getWeekByType(1, 7)).toHaveLength(7);
  expect(rank.getRewardByRange(2, 1, 4)).toBe(rank.getRewardByRange(2, 1, [4, 10]));
  expect([rank.getRewardByRange(2, 1, 101), rank.getRewardByRange(6, 1, 1)]).toEqual([undefined, undefined]);
});

test('returns no position for features without a button', () => {
  const features = filled(new FeatureOpenConfigTable(), 'cfg_feature_open');
  expect(features.getFeaturePos(2)).toEqual({ region: 1, row: 1, column: 4 });
  expect([features.getFeaturePos(5), features.getFeaturePos(99)]).toEqual([undefined, undefined]);
});

test('tells which items the warehouse stores, and what its levels cost', () => {
  const items = filled(new WarehouseConfigTable(), 'cfg_item');
  expect([10003, 5, 51, 99999].map((id) => items.isManorItem(id))).toEqual([true, true, false, false]);
  expect([51, 10003, 99999].map((id) => items.isPackerItem(id))).toEqual([true, false, false]);
  expect(items.getPropsTypeNums()).toEqual([1, 2, 3]);
  expect(items.getAllShowProps()[0]?.itemId).toBe(11001);
  expect([items.get(117)?.name, items.get(1875)]).toMatchObject(['鲜花', { name: '鲜花', count: 1888 }]);
  const levels = filled(new WarehouseGrowConfigTable(), 'cfg_warehouseGrow');
  expect([1, 11].map((level) => levels.getPropsByType(level))).toEqual([[], []]);
  expect([levels.getManorLvByType(11), levels.getGrowInfoByLv(11)]).toEqual([0, undefined]);
  expect(levels.getPropsByType(10)).toHaveLength(5);
});

test('finds troughs by animal farm and number, and pass levels by season', () => {
  const troughs = filled(new AnimalBuyConfigTable(), 'cfg_animalBuy');
  expect([6, 7].map((place) => troughs.getBuyInfoByTypeAndBuyId(10009, place)?.price)).toEqual([
    [[10003, 16]],
    undefined,
  ]);
  const pass = filled(new ManorPassRewardConfigTable(), 'cfg_manorPassReward');
  expect(pass.getAllInfoArr('2')).toEqual(pass.getAllInfoArr(2));
  expect(pass.getAllInfoArr(2)).toHaveLength(31);
  const prices = filled(new PassBuyConfigTable(), 'cfg_passBuy');
  expect(prices.get(3)).toMatchObject({ grounpId: 3, discountedPrice: 30 });
});

test('returns levels and upgrade materials of the cargo station', () => {
  const levels = filled(new StationLvConfConfigTable(), 'cfg_StationLvConf');
  expect([levels.getCargoMaxLevel(), levels.getCargoMaxOrder()]).toEqual([9, 0]);
  expect([3, 10].map((level) => levels.getExpansionNeedItems(level))).toEqual([[{ id: 10_000, needNum: 300 }], []]);
});

test('has the same values for the feed mill in both tables', () => {
  const feeds = filled(new FeedFactoryConfigTable(), 'cfg_feedFactory').getFeedFactory();
  const products = filled(new ManorFactoryConfigTable(), 'cfg_ManorFactory');
  expect(feeds.map(({ feedName }) => feedName)).toEqual(['奶牛饲料', '鸡饲料', '绵羊饲料']);
  for (const { feedType, feedName: _, ...recipe } of feeds)
    expect([...products.datas.values()].find(({ productType }) => productType === feedType)).toMatchObject(recipe);
  expect(filled(new FeedFacProConfigTable(), 'cfg_feedFacPro').getAllProps()[3]!.currency).toEqual([[10_003, 12]]);
});
