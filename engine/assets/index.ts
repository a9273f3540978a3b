export * from './asset.ts';
export { Bundle, type AssetInfo } from './bundle.ts';
export { AudioClip } from './clip.ts';
export { AssetError, type AssetHost, type FileProgress } from './host.ts';
export { assets, type Done, type LoadRequest, type Progress, type Scripts } from './loader.ts';
export type { BundleList } from './manifest.ts';
