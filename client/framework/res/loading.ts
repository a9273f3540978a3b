import { type Asset, assets } from '#engine';

export enum ResLoadOp {
  Load = 0,
  Preload = 1,
  LoadScene = 2,
  PreloadScene = 3,
  LoadBundle = 4,
  LoadRemote = 5,
  LoadDir = 6,
  PreloadDir = 7,
}

/** Releases one reference or all of them. The count never falls below 0, so the next reference always holds. */
export function releaseAsset(asset: Asset, all: boolean, free: boolean): void {
  if (all && asset.refCount > 1) asset.refCount = 1;
  if (asset.refCount > 0) asset.decRef(free);
  else if (free) assets.free(asset);
}
