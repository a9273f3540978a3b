// The cache of loaded assets.

import type { Asset } from './asset.ts';

/** All loaded assets by uuid. */
export const cache = new Map<string, Asset>();

/** Adds a loaded asset. The caller has added the references on the assets that it needs. */
export function keep<T extends Asset>(asset: T, uuid: string, name: string, needs: readonly Asset[]): T {
  Object.assign(asset, { uuid, name, needs, isValid: true });
  cache.set(uuid, asset);
  return asset;
}

/** Drops a reference on each. */
export function drop(assets: readonly Asset[], free = false): void {
  for (const asset of assets) asset.decRef(free);
}

/** Disposes of an asset, and of the assets that only it referred to. */
export function release(asset: Asset): void {
  if (!asset.isValid) return;
  asset.isValid = false;
  if (cache.get(asset.uuid) === asset) cache.delete(asset.uuid);
  asset.dispose();
  const { needs } = asset;
  asset.needs = [];
  drop(needs, true);
}
