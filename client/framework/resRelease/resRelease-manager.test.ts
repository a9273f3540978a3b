import { expect, test, vi } from 'vitest';
import { Asset, engine } from '#engine';
import { cache } from '#engine/assets/cache.ts';
import { __releaseCfgUtil } from './resRelease-config.ts';
import { ResReleaseManager } from './resRelease-manager.ts';

test('scans 50 assets in every fourth frame, and keeps permanent and used ones', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {});
  const all = Array.from({ length: 120 }, (_, index) => {
    const asset = Object.assign(new Asset(), { uuid: String(index), refCount: index < 117 ? 1 : 0 });
    cache.set(asset.uuid, asset);
    return asset;
  });
  __releaseCfgUtil.uuidCacheMap.set('117', 'kept');
  const manager = new ResReleaseManager();
  const done = vi.fn();
  void manager.scanningSingle().then(done);
  const frames = async (count: number) => {
    for (let i = 0; i < count; i++) {
      engine.frame(1 / 60);
      await Promise.resolve();
    }
  };
  await frames(8);
  expect(manager.zeroRefCache.size).toBe(0);
  await frames(1);
  expect([...manager.zeroRefCache.keys()]).toEqual(['118', '119']);
  await frames(10);
  expect(all.filter(({ isValid }) => !isValid).map(({ uuid }) => uuid)).toEqual(['118', '119']);
  expect(done).toHaveBeenCalledOnce();
  __releaseCfgUtil.uuidCacheMap.clear();
});
