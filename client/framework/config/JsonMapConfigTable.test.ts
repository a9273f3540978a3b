import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { assets, JsonAsset } from '#engine';
import { res } from '../res/res-root.ts';
import { JsonMapConfigTable } from './JsonMapConfigTable.ts';

interface Row {
  id: number;
  name: string;
}
const makeTable = (): JsonMapConfigTable<Row> =>
  new JsonMapConfigTable<Row>({ bundle: 'tables', path: '/configs/cfg_test', type: JsonAsset }, 'id');

const rows = [
  { id: 3, name: 'first' },
  { id: 1, name: 'other' },
  { id: 3, name: 'later' },
];
const { host } = assets;
let listed: string[];
let data: string;

beforeEach(() => {
  [listed, data] = [['configs/cfg_test'], JSON.stringify(rows)];
  assets.setUp({ tables: { version: '1', file: 'manifest' } }, {});
  const manifest = { name: 'tables', deps: [], pages: [], frames: {}, atlases: [], sounds: {}, files: {} };
  assets.host = {
    density: 1,
    picture: vi.fn(),
    warm: vi.fn(),
    read: async (file) => {
      const list = { ...manifest, data: { file: 'data', json: listed, texts: [] } };
      return new TextEncoder().encode(file === 'data' ? data : JSON.stringify(list)).buffer;
    },
  };
});
afterEach(() => {
  assets.host = host;
  res.removeBundle({ bundleName: 'tables' });
  for (const asset of assets.cache.values()) assets.free(asset);
});

test('loads a table once for all callers and finds its rows by key', async () => {
  const table = makeTable();
  expect(table.load()).toBe(table.load());
  expect((await table.load()).ok).toBe(true);
  expect(table.load().isSuccess).toBe(true);
  expect([...table.datas.values()]).toEqual([rows[2], rows[1]]);
  expect(table.get(3)).toBe(table.datas.get(3));
  expect(table.get('3' as never)).toBeUndefined();
});

test.each([
  ['is missing', () => (listed = [])],
  ['is cut off', () => (data = '[{"id": 1')],
  ['is no list', () => (data = '{"id": 1}')],
  ['holds something other than rows', () => (data = '[{"id": 1}, null]')],
])('fails to load a table whose file %s, and logs its name', async (_, damage) => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  damage();
  const table = makeTable();
  expect((await table.load()).ok).toBe(false);
  expect(log.mock.lastCall?.[1]).toBe('配置表加载失败：cfg_test');
  expect([table.loaded, table.loadTask, table.datas.size]).toEqual([false, undefined, 0]);
});

test('retries a table whose download failed', async () => {
  vi.useFakeTimers();
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const read = vi.spyOn(assets.host, 'read').mockRejectedValueOnce(new Error('offline'));
  const table = makeTable();
  const loading = table.load();
  await vi.advanceTimersByTimeAsync(600);
  expect((await loading).ok).toBe(true);
  expect(read).toHaveBeenCalledTimes(3);
});
