import { afterEach, beforeEach, expect, test } from 'vitest';
import { FARM_ATLASES } from '#art/look/farm/frames.ts';
import { ATLASES, farmItemFrames } from '#art/look/frames.ts';
import { HEROES } from '#art/look/roster.ts';
import { DRESS_UP } from '#client/hall/dressUp/dressUpTable.ts';
import '#client/hall/dressUp/DressUpConfig.ts';
import { rowsOf } from '#server/configs.ts';
import { warehouseConfigTable } from '../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ConfigMgr } from './ConfigMgr.ts';
import { HeroCfg } from './theCard/HeroCfg.ts';
import { HeroCbtCfg } from './theCard/HeroCombinationCfg.ts';

beforeEach(() => warehouseConfigTable.appendConfig(rowsOf('cfg_item')));
afterEach(() => warehouseConfigTable.datas.clear());

const rewards: (readonly [kind: number, id: number | string])[] = [
  ...[...DRESS_UP].flatMap(([kind, { rows }]) => [...rows.keys()].map((id) => [kind, id] as const)),
  ...rowsOf('cfg_item').map((row) => [4, row.itemId] as const),
  ...Object.keys(HeroCfg).map((id) => [5, Number(id)] as const),
];

test('has a name and a picture for every reward, and a description for all but heroes', () => {
  const hero = ATLASES.hero().map(({ name }) => name);
  const items = [...farmItemFrames(), ...FARM_ATLASES.items()].map(({ name }) => name);
  const pictures = new Set([...ATLASES.prop(), ...ATLASES.dress()].map(({ name }) => name).concat(hero, items));
  for (const [kind, id] of rewards) {
    const { name, url, write } = ConfigMgr.getConfigInfo(kind, id, 'headUrl');
    const picture = kind === 4 && warehouseConfigTable.isManorItem(Number(id)) ? String(id) : url;
    expect(name, `${kind} ${id}`).toBeTruthy();
    expect(pictures.has(picture) || pictures.has(picture.replace(/.*\//, '')), `${kind} ${id}: ${picture}`).toBe(true);
    if (kind !== 5 && id !== '6001_1') expect(write, `${kind} ${id}`).toBeTruthy();
  }
});

test.each([
  [4, 99999, '', { name: '', url: '', write: '', type: '' }],
  [4, '50', '', { name: '', url: '', write: '', type: '' }],
  [4, 58, '', { name: '抽奖券', url: 'icon_prop', type: 2 }],
  [5, 400100, '', { name: '关羽', url: '', write: '' }],
  [5, 400100, 'headUrl', { name: '关羽', url: 'public/items/400100' }],
  [6, 3, 'spfUrl', { name: '桃园结义', url: 'combination/com_yuan' }],
  [6, 2, 'spfUrl', { name: '天下无双', url: '' }],
  [1, 124, '', { name: '浩瀚星空(7天)', url: 'texture/border/border_123' }],
  [1, 999, '', { name: undefined, url: '', write: '' }],
  [8, 1, '', { name: '', url: '', write: '' }],
])('describes kind %i, id %s, with picture "%s"', (kind, id, field, info) => {
  expect(ConfigMgr.getConfigInfo(kind, id, field)).toMatchObject(info);
});

test('labels a prize with its kind', () => {
  expect([1, 2, 3, 4, 5, 6, 7].map((kind) => ConfigMgr.getPropTypeName(kind))).toEqual(
    ['装扮:', '装扮:', '装扮:', '道具:', '名人:', '', ''], // card faces have none
  );
});

test('uses the names on the hero cards', () => {
  expect(new Map(Object.entries(HeroCfg).map(([id, { name }]) => [Number(id), name]))).toEqual(
    new Map(HEROES.map(({ id, name }) => [id, name])),
  );
  const drawn = new Set(ATLASES.hero().map(({ name }) => name));
  for (const { spfUrl, txtUrl } of Object.values(HeroCbtCfg))
    for (const url of [spfUrl, txtUrl]) expect(url === '' || drawn.has(url), url).toBe(true);
});
