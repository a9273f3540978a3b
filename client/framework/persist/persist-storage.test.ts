import { expect, test, vi } from 'vitest';
import { sys } from '#engine';
import { StorageBox } from '../storage/storage-box.ts';
import { PersistStorage, PersistStorageStrategy, type PersistStorageOptions } from './persist-storage.ts';
import { storage } from './storage.ts';

const defaults = { name: '', room: null as { bet: number } | null, setting: { music: 1, audio: 1 }, seen: [0] };

/** A device with these storage entries; `open` simulates a start of the program. */
function device(entries: Record<string, string> = {}) {
  const internal = {
    get: (key: string) => entries[key] ?? null,
    set: (key: string, value: string) => void (entries[key] = value),
    remove(key: string) {
      delete entries[key];
    },
  };
  const open = (options: PersistStorageOptions<typeof defaults> = {}) =>
    new PersistStorage('t', defaults, { version: { current: 0 }, internal, ...options });
  return { entries, internal, open };
}

test('keeps settings over a restart, each in its own entry', () => {
  const { entries, open } = device();
  const store = open();
  expect(entries).toEqual({ 't-storageInfo': '{"version":0,"keys":[]}' });
  store.data.name = '小明';
  store.data.setting.music = 0; // changed in place: written at the next sync
  expect(entries).toEqual({ 't-storageInfo': '{"version":0,"keys":["name"]}', 't-name': '"小明"' });
  store.set('setting', store.data.setting);
  store.data.room = { bet: 5 };
  store.data.room = null;
  expect(open().data).toEqual({ name: '小明', room: null, setting: { music: 0, audio: 1 }, seen: [0] });
  store.delete('setting');
  expect(open().data.setting).toEqual(defaults.setting);
  store.clear();
  expect(open().data).toEqual(defaults);
});

test('keeps the values that two tabs have set', () => {
  const { open } = device();
  const tabs = [open(), open()];
  tabs[0]!.data.name = '小明';
  tabs[1]!.data.seen = [1];
  tabs[0]!.set('seen', [...tabs[0]!.latest('seen'), 2]);
  expect(open().data).toMatchObject({ name: '小明', seen: [1, 2] });
});

test.each<[what: string, damage: Record<string, string>, left: object, errors: number]>([
  ['one entry', { 't-seen': '[1,' }, { name: '小明', seen: [0] }, 1],
  ['the index', { 't-storageInfo': '{"vers' }, { name: '小明', seen: [1, 2] }, 1],
  ['the form of the index', { 't-storageInfo': '5' }, { name: '小明', seen: [1, 2] }, 0],
  ['nothing but the version', { 't-storageInfo': '{"version":1,"keys":["name","seen"]}' }, { name: '', seen: [0] }, 1],
])('loses no more than the damaged part when the damage hits %s', (_, damage, left, errors) => {
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const { entries, open } = device();
  Object.assign(open().data, { name: '小明', seen: [1, 2] });
  Object.assign(entries, damage);
  expect(open().data).toMatchObject(left);
  expect(error).toHaveBeenCalledTimes(errors);
  expect(open().data).toMatchObject(left);
});

test("keeps values in memory when the device can't store them", () => {
  const { internal, open } = device();
  const store = open({ internal: { ...internal, set: () => {} } });
  store.data.name = '小明';
  expect([store.data.name, store.latest('name')]).toEqual(['小明', '小明']);
});

test('converts the values of an older version, and can delay writes to the end of the turn', () => {
  vi.useFakeTimers();
  const { entries, open } = device({ 't-storageInfo': '{"version":3,"keys":["old"]}', 't-old': '"小红"' });
  const converter = (values: object, version: number) => ({ name: `${(values as { old: string }).old}${version}` });
  const store = open({ version: { current: 4, converter }, strategy: PersistStorageStrategy.NextTick });
  expect(entries).toEqual({ 't-storageInfo': '{"version":4,"keys":["name"]}', 't-name': '"小红3"' });
  store.data.name = 'a';
  store.data.name = 'b';
  expect(entries['t-name']).toBe('"小红3"');
  vi.runAllTimers();
  expect(entries['t-name']).toBe('"b"');
  store.data.name = 'c';
  store.destroy();
  expect(vi.getTimerCount()).toBe(0);
});

test("writes the program's settings to the device at once", () => {
  storage.data.fastKey = 'k';
  expect(sys.storage.get('vaz-fastKey')).toBe('"k"');
  storage.clear();
  expect(sys.storage.get('vaz-fastKey')).toBe(null);
});

test('loads each field of a storage box with the type of its default', async () => {
  const target = { count: 0, name: '', list: [] as number[], none: null as string | null };
  const box = new StorageBox(target, [
    { key: 'count', default_val: 3 },
    { key: 'name', default_val: '' },
    { key: 'list', default_val: [] },
    { key: 'none', default_val: null },
  ]);
  Object.assign(target, { count: 5, name: '12', list: [1] });
  await box.save(['count', 'name', 'list']);
  Object.assign(target, { count: 0, name: '', list: [] });
  expect(await box.loadAll()).toBe(true);
  expect(target).toEqual({ count: 5, name: '12', list: [1], none: null });
  box.setLoadHook(() => Promise.resolve(false));
  expect(await box.load(['count'])).toBe(false);
  for (const key of Object.keys(target)) sys.storage.remove(key);
});
