import type { Asset } from '#engine';
import type { ResOptions } from '../res/res-options.ts';
import { res } from '../res/res-root.ts';
import type { AssetRoute, DirRoute, RemoteRoute, SceneRoute } from '../res/res-route.ts';
import { Task } from '../shared/task/task.ts';
import { RetainerReactive } from './retainer-reactive.ts';

/** Releases loaded assets when the owner ends. It holds exactly one reference to each. */
export class RetainerRes extends RetainerReactive {
  private readonly assets = new Set<Asset>();

  /**
   * Loads an asset and keeps it until the owner ends. If the owner has ended before the asset arrives, it is released at
   * once.
   */
  load<T extends Asset>(route: AssetRoute<T>, options?: ResOptions): Task<T> {
    return this.keep(options, (given) => res.load(route, given));
  }

  loadRemote<T extends Asset>(route: RemoteRoute, options?: ResOptions): Task<T> {
    return this.keep(options, (given) => res.loadRemote<T>(route, given));
  }

  loadDir<T extends Asset>(route: DirRoute<T>, options?: ResOptions): Task<T[]> {
    return this.keep(options, (given) => res.loadDir(route, given));
  }

  loadScene(route: SceneRoute, options?: ResOptions): Task<Asset> {
    return this.keep(options, (given) => res.loadScene(route, given));
  }

  /** `all` releases every reference; `free` frees the asset when none is left. */
  release(asset: Asset, all = false, free = false): boolean {
    this.assets.delete(asset);
    return res.release(asset, all, free);
  }

  releaseAll(all = false, free = false): void {
    for (const asset of this.assets) res.release(asset, all, free);
    this.assets.clear();
  }

  /** Tracks an asset that already has a reference. */
  addAsset(asset: Asset): void {
    if (this.disposed || this.assets.has(asset)) res.release(asset);
    else this.assets.add(asset);
  }

  /** @outside */
  removeAsset(asset: Asset, release = false): void {
    this.assets.delete(asset);
    if (release) res.release(asset);
  }

  override dispose(): void {
    this.releaseAll();
    super.dispose();
  }

  private keep<T extends Asset | Asset[]>(options: ResOptions = {}, load: (options: ResOptions) => Task<T>): Task<T> {
    return new Task<T>(async (task) => {
      options.ref = true;
      const result = await task.related(load(options));
      if (result.ok) {
        for (const asset of [result.value].flat() as Asset[]) {
          if (task.isSettled) res.release(asset);
          else this.addAsset(asset);
        }
      }
      task.resolve(result);
    });
  }
}
