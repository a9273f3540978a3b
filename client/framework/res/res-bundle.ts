import { type Asset, type AssetInfo, assets, type Bundle } from '#engine';
import type { Task } from '../shared/task/task.ts';
import { releaseAsset, ResLoadOp } from './loading.ts';
import type { ResManager } from './res-manager.ts';
import type { ResOptions } from './res-options.ts';
import type { AssetRoute, DirRoute, SceneRoute } from './res-route.ts';
import { __resUtils } from './res-utils.ts';

/** One asset bundle: loads and releases its assets. */
export class ResBundle {
  readonly version: string;

  constructor(
    readonly manager: ResManager,
    readonly internal: Bundle,
    version?: string | null,
  ) {
    this.version = version ?? assets.bundleVersion(internal.name);
  }

  get name(): string {
    return this.internal.name;
  }

  get deps(): readonly string[] {
    return this.internal.deps;
  }

  load<T extends Asset>(route: AssetRoute<T>, options?: ResOptions): Task<T> {
    return this.run(ResLoadOp.Load, route, this.manager.settings.resLoadDefaultOptions, options);
  }

  preload(route: AssetRoute, options?: ResOptions): Task<unknown> {
    return this.run(ResLoadOp.Preload, route, this.manager.settings.resPreloadDefaultOptions, options);
  }

  loadDir<T extends Asset>(route: DirRoute<T>, options?: ResOptions): Task<T[]> {
    return this.run(ResLoadOp.LoadDir, route, this.manager.settings.resLoadDefaultOptions, options);
  }

  preloadDir(route: DirRoute, options?: ResOptions): Task<unknown> {
    return this.run(ResLoadOp.PreloadDir, route, this.manager.settings.resPreloadDefaultOptions, options);
  }

  loadScene(route: SceneRoute, options?: ResOptions): Task<Asset> {
    return this.run(ResLoadOp.LoadScene, route, this.manager.settings.resPreloadDefaultOptions, options);
  }

  preloadScene(route: SceneRoute, options?: ResOptions): Task<unknown> {
    return this.run(ResLoadOp.PreloadScene, route, this.manager.settings.resPreloadDefaultOptions, options);
  }

  /** The asset if it is loaded, else null. */
  get<T extends Asset>(route: AssetRoute<T>): T | null {
    return this.internal.get(route.path, route.type);
  }

  /** Releases one reference or all of them. With `free`, an asset without references is freed at once. */
  release(target: Asset | AssetRoute, all = false, free = false): boolean {
    const asset = 'refCount' in target ? target : this.get(target);
    if (!asset) return false;
    releaseAsset(asset, all, free);
    return true;
  }

  releaseDir(route: DirRoute, all = false, free = false): boolean {
    this.releaseInfos(this.getAssetInfosByDir(route).reverse(), all, free);
    return true;
  }

  releaseAll(all = false, free = false): boolean {
    const own = [...assets.cache.keys()].map((uuid) => this.getAssetInfoByUuid(uuid));
    this.releaseInfos(own.filter((info) => info !== null && !info.redirect) as AssetInfo[], all, free);
    return true;
  }

  /** @outside */
  releaseUnused(): void {
    assets.freeUnused(this.internal);
  }

  /** @outside */
  getAssetInfo(asset: Asset): AssetInfo | null {
    return this.getAssetInfoByUuid(asset.uuid);
  }

  getAssetInfoByUuid(uuid: string): AssetInfo | null {
    return this.internal.getInfoByUuid(uuid);
  }

  getAssetInfoByPath(route: AssetRoute): AssetInfo | null {
    return this.internal.getInfo(route.path, route.type);
  }

  getAssetInfosByDir(route: DirRoute, out: AssetInfo[] = []): AssetInfo[] {
    out.push(...this.internal.getDir(route.dir, route.type));
    return out;
  }

  getSceneInfo(route: SceneRoute): AssetInfo | null {
    return this.internal.getScene(route.sceneName);
  }

  private run<T>(
    op: ResLoadOp,
    route: AssetRoute | DirRoute | SceneRoute,
    defaults: ResOptions,
    options?: ResOptions,
  ): Task<T> {
    return this.manager.loadAny(op, route, __resUtils.parseOptions(defaults, options), this);
  }

  private releaseInfos(infos: AssetInfo[], all: boolean, free: boolean): void {
    for (const { uuid } of infos) {
      const asset = assets.cache.get(uuid);
      if (asset) releaseAsset(asset, all, free);
    }
  }
}
