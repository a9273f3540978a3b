import { describe, expect, test } from 'vitest';
import { FARM_ATLASES } from '#art/look/farm/frames.ts';
import { ATLASES, farmItemFrames } from '#art/look/frames.ts';
import { WarehouseID } from '#protocol/items.ts';
import { rowsOf } from '#server/configs.ts';
import { column, type ItemPair } from '../../framework/config/ConfigType.ts';
import { type ConfigRows, configTypes } from './configTypes.ts';
import { EmojiID } from './EmojiConfigTable/EmojiID.ts';
import { FeatureOpenID } from './FeatureOpenConfigTable/FeatureOpenID.ts';
import { RankListID } from './RankListConfigTable/RankListID.ts';

const files = Object.keys(configTypes) as (keyof ConfigRows)[];
const columnsOf = (file: keyof ConfigRows): Record<string, unknown> => configTypes[file].columns;
const items = new Map(rowsOf('cfg_item').map((row) => [row.itemId, row]));

const kindOf = (value: unknown): string => (Array.isArray(value) ? 'list' : typeof value);

test.each(files)('has the right columns and only existing items in %s', (file) => {
  const columns = columnsOf(file);
  for (const row of rowsOf(file) as readonly Record<string, unknown>[]) {
    expect(Object.keys(row)).toEqual(Object.keys(columns));
    for (const [name, sample] of Object.entries(columns)) {
      const value = row[name];
      if (name !== 'icon') expect(kindOf(value), name).toBe(kindOf(sample));
      const pairs = sample === column.items ? value : sample === column.item ? [value] : [];
      for (const [itemId, count] of pairs as ItemPair[]) {
        expect(items.has(itemId), `${name}: item ${itemId}`).toBe(true);
        expect(count).toBeGreaterThan(0);
      }
    }
  }
});

test.each([
  ['cfg_emoji', 'type', EmojiID],
  ['cfg_item', 'itemId', WarehouseID],
  ['cfg_feature_open', 'featureId', FeatureOpenID],
  ['cfg_rankList', 'type', RankListID],
] as const)('uses the same ids in %s as in the code', (file, key, ids) => {
  const named = (rowsOf(file) as readonly Record<string, unknown>[]).filter((row) => row.enum !== '-1');
  const members = Object.entries(ids).filter(([, id]) => typeof id === 'number');
  expect(new Map(named.map((row) => [row.enum, row[key]]))).toEqual(new Map(members));
});

describe('items', () => {
  const all = [...items.values()];
  const names = (frames: readonly { name: string }[]): Set<string> => new Set(frames.map(({ name }) => name));

  test('have the expected number in each tab', () => {
    const kept = (tab: number): number => all.filter((row) => row.storageType === tab).length;
    expect([all.length, kept(1), kept(2), kept(3)]).toEqual([211, 6, 23, 6]);
    expect(all.filter((row) => row.isShow === 1)).toEqual(all.filter((row) => row.storageType !== -1));
    expect(all.filter((row) => row.name === '鲜花')).toHaveLength(44);
    expect(all.filter((row) => row.contributeReward.length > 0)).toHaveLength(38);
  });

  test('include all ids that screens use', () => {
    const cards = [78, 81, 82, 93, 94, 95, 100, 102, 103, 104, 105, 109, 113];
    const boxes = [58, 59, 60, 61, 62, 63, 64, 70, 71, 72, 74];
    const looks = [21101, 21131, 21201, 21231, 32001, 33001, 34001, 400100, 400500];
    expect([...cards, 53, ...boxes, 117, ...looks].filter((id) => !items.has(id))).toEqual([]);
  });

  test('have a name, a description and all pictures', () => {
    const icons = names(ATLASES.prop());
    const pictures = names([...farmItemFrames(), ...FARM_ATLASES.items(), ...ATLASES.hero()]);
    for (const { itemId, name, dec, Icon, isManor, vizType, packWrite } of all) {
      expect([name, dec], String(itemId)).not.toContain('');
      expect(pictures.has(String(itemId)) || pictures.has(`public/items/${itemId}`), `picture of ${itemId}`).toBe(true);
      if (isManor === 0 || Icon !== '-1') expect(icons.has(Icon), `icon of ${itemId}`).toBe(true);
      if (vizType !== -1) expect(packWrite).toMatch(/^<color=#\w{6}>.+<\/c>$/);
    }
  });

  test('refer only to existing ways to get them', () => {
    const paths = new Set(rowsOf('cfg_itemPath').map((row) => row.pathId));
    for (const row of all) for (const path of row.pathId) expect(paths.has(path), `${row.name}: ${path}`).toBe(true);
  });
});

test('has a picture for every thrown prop', () => {
  const pictures = new Set(ATLASES.throw().map(({ name }) => name));
  for (const { icon } of rowsOf('cfg_emoji'))
    expect(pictures.has(icon[1].replace('expression/', '')), icon[1]).toBe(true);
});

test('grants each noble level all privileges of the lower ones', () => {
  let below: number[] = [];
  for (const { nobleLevel, privilege } of rowsOf('cfg_Noble')) {
    const kinds = privilege.map((id) => id - nobleLevel * 1000);
    expect(kinds).toEqual(expect.arrayContaining(below));
    below = kinds;
  }
  expect(below).toEqual([25, 27, 28, 26, 22, 19, 30, 20, 23]);
});
