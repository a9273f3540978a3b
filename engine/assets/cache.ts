import type { Asset } from './asset.ts';

/** All loaded assets by uuid. */
export const cache = new Map<string, Asset>();

/** Takes a loaded asset in. The references on what it needs were taken while it loaded. */
export function keep<T extends Asset>(asset: T, uuid: string, name: string, needs: readonly Asset[]): T {
  Object.assign(asset, { uuid, name, needs, isValid: true });
  cache.set(uuid, asset);
  return asset;
}

export function drop(assets: readonly Asset[], free = false): void {
  for (const asset of assets) asset.decRef(free);
}

/** Frees an asset, and with it what nobody else refers to. */
export function release(asset: Asset): void {
  if (!asset.isValid) return;
  asset.isValid = false;
  if (cache.get(asset.uuid) === asset) cache.delete(asset.uuid);
  asset.dispose();
  const { needs } = asset;
  asset.needs = [];
  drop(needs, true);
}
