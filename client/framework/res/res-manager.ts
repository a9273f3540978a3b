// Loads all assets: loads the asset's bundle first, retries failed downloads and counts references. Assets without
// references are freed later, by the scan in `resRelease`.

import { Asset, type AssetHost, type AssetInfo, assets, type Bundle, SceneAsset } from '#engine';
import { logger } from '#engine/log.ts';
import { events } from '../event/event-hub.ts';
import { err, ok, type Result } from '../shared/task/result.ts';
import { Task } from '../shared/task/task.ts';
import { releaseAsset, ResLoadOp } from './loading.ts';
import { ResBundle } from './res-bundle.ts';
import { isMissing, ResError, ResErrorCode, ResLoadError } from './res-error.ts';
import type { ResOptions } from './res-options.ts';
import type { AnyRoute, AssetRoute, BundleRoute, DirRoute, RemoteRoute, SceneRoute } from './res-route.ts';
import { ResSettings } from './res-settings.ts';
import { __resUtils } from './res-utils.ts';

const log = logger('assets');

declare global {
  interface HubEvents {
    /** A download has failed. */
    FILE_MISSING: [];
  }
}

/** @outside */
export enum ResBundleOperate {
  Load = 0,
  Remove = 1,
}

/** A request as it was passed to the asset loader. */
export interface ResRequestRecord {
  op: ResLoadOp;
  requests: string | readonly string[];
  opts: ResOptions;
  bundle: ResBundle | undefined;
}

type Loads = 'load' | 'preload' | 'loadDir' | 'preloadDir' | 'loadScene' | 'preloadScene';

const REFERRING: ReadonlySet<ResLoadOp> = new Set([ResLoadOp.Load, ResLoadOp.LoadDir, ResLoadOp.LoadRemote]);
const refers = (op: ResLoadOp, options: ResOptions): boolean => Boolean(options.ref) && REFERRING.has(op);

/** Default pause between two attempts. */
const RETRY_DELAY_MS = 500;

const bundleNameOf = (route: Partial<BundleRoute & AssetRoute>): string => route.bundleName || route.bundle || '';

const cancelledError =
  (route: AnyRoute) =>
  (reason: unknown): ResLoadError => {
    const cause = reason instanceof Error ? reason : new Error(String(reason));
    return new ResLoadError(ResErrorCode.Cancelled, route, undefined, undefined, cause);
  };

export class ResManager {
  readonly settings = new ResSettings();
  readonly bundles = new Map<string, ResBundle>();
  /** Set an array here to record all requests to the asset loader. */
  requestHistory: ResRequestRecord[] | undefined;

  constructor() {
    for (const bundle of assets.bundles.values()) this.wrap(bundle);
  }

  /** All loaded assets, by uuid. */
  get assets(): ReadonlyMap<string, Asset> {
    return assets.cache;
  }

  // Parts of the asset loader, for debugging.
  /** @outside */
  get downloader(): AssetHost {
    return assets.host;
  }
  /** @outside */
  get parser(): typeof assets {
    return assets;
  }
  /** @outside */
  get cacheManager(): ReadonlyMap<string, Asset> {
    return assets.cache;
  }
  /** The main, resources and start-scene bundles, if bundles with these names exist. @outside */
  get mainBundle(): ResBundle | undefined {
    return this.bundles.get('main');
  }
  /** @outside */
  get resourcesBundle(): ResBundle | undefined {
    return this.bundles.get('resources');
  }
  /** @outside */
  get startSceneBundle(): ResBundle | undefined {
    return this.bundles.get('start-scene');
  }

  load<T extends Asset>(route: AssetRoute<T>, options?: ResOptions): Task<T> {
    return this.loadBundleThen(route, 'load', options);
  }

  preload(route: AssetRoute, options?: ResOptions): Task<unknown> {
    return this.loadBundleThen(route, 'preload', options);
  }

  loadDir<T extends Asset>(route: DirRoute<T>, options?: ResOptions): Task<T[]> {
    return this.loadBundleThen(route, 'loadDir', options);
  }

  preloadDir(route: DirRoute, options?: ResOptions): Task<unknown> {
    return this.loadBundleThen(route, 'preloadDir', options);
  }

  loadScene(route: SceneRoute, options?: ResOptions): Task<Asset> {
    return this.loadBundleThen(route, 'loadScene', options);
  }

  preloadScene(route: SceneRoute, options?: ResOptions): Task<unknown> {
    return this.loadBundleThen(route, 'preloadScene', options);
  }

  loadRemote<T extends Asset>(route: RemoteRoute, options?: ResOptions): Task<T> {
    const completed = __resUtils.parseOptions<ResOptions>(this.settings.remoteLoadDefaultOptions, options);
    return this.loadAny(ResLoadOp.LoadRemote, route, completed);
  }

  /** Loads a bundle and, unless `autoLoadDependencies` is false, all bundles that it depends on. */
  loadBundle(route: BundleRoute, options?: ResOptions): Task<ResBundle> {
    const completed = __resUtils.parseOptions<ResOptions>(this.settings.bundleLoadDefaultOptions, options);
    return new Task<ResBundle>(async (task) => {
      const first = this.loadAny<ResBundle>(ResLoadOp.LoadBundle, route, completed);
      if (!completed.autoLoadDependencies) return task.resolve(first, { syncProgress: true });
      const failed = await this.loadNeeded(task, route.bundleName, task.related(first), completed);
      if (task.isSettled) return;
      if (failed) task.failure(new ResLoadError(ResErrorCode.DepBundleFailed, route, completed, undefined, failed.err));
      else task.resolve(first);
    }, cancelledError(route));
  }

  /** Loads the dependencies of each loaded bundle, each one once. Returns the first failure. */
  private async loadNeeded(
    task: Task<ResBundle>,
    name: string,
    first: Task<ResBundle>,
    options: ResOptions,
  ): Promise<Result<ResBundle> | undefined> {
    const seen = new Set([name]);
    const loads = [first];
    for (let load = loads.pop(); load; load = loads.pop()) {
      const result = await load;
      if (task.isSettled) return undefined;
      if (!result.ok) return result;
      for (const bundleName of result.value.deps) {
        if (seen.has(bundleName)) continue;
        seen.add(bundleName);
        loads.push(task.related(this.loadAny(ResLoadOp.LoadBundle, { bundleName }, { ...options, version: null })));
      }
    }
    return undefined;
  }

  /** Loads an asset, after loading its bundle if necessary. */
  loadBundleThen<T>(route: AssetRoute | DirRoute | SceneRoute, operation: Loads, options?: ResOptions): Task<T> {
    const run = (bundle: ResBundle): Task<T> => bundle[operation](route as never, options) as Task<never>;
    const known = this.getBundle(route);
    if (known) return run(known);
    return new Task<T>(async (task) => {
      const loaded = await task.related(this.loadBundle({ bundleName: bundleNameOf(route) }, { ...options }));
      if (task.isSettled) return;
      if (loaded.ok) task.resolve(run(loaded.value), { syncProgress: true });
      else task.failure(loaded.err);
    }, cancelledError(route));
  }

  /** Runs one load with its retries and its timeout. */
  loadAny<T>(op: ResLoadOp, route: AnyRoute, options: ResOptions, bundle?: ResBundle): Task<T> {
    return new Task<T>(async (task) => {
      const stopTimer = this.limitTime(task, route, options, bundle);
      const result = await this.attempt<T>(task, op, route, options, bundle);
      stopTimer();
      if (task.isSettled) {
        if (result.ok && refers(op, options)) this.setRef(result.value as Asset, false);
      } else if (!result.ok) {
        log.error(ResErrorCode.PipelineError, ' route:', route, result.err);
        task.failure(new ResLoadError(ResErrorCode.PipelineError, route, options, bundle, result.err));
      } else task.success(result.value);
    }, cancelledError(route));
  }

  private limitTime(task: Task<unknown>, route: AnyRoute, options: ResOptions, bundle?: ResBundle): () => void {
    const limit = options.timeout ?? -1;
    if (limit === -1) return () => {};
    const timer = setTimeout(() => {
      const error = new ResLoadError(ResErrorCode.Timeout, route, options, bundle);
      log.error(error);
      task.failure(error);
    }, limit);
    const stop = (): void => clearTimeout(timer);
    task.onCancel(stop);
    return stop;
  }

  private async attempt<T>(
    task: Task<T>,
    op: ResLoadOp,
    route: AnyRoute,
    options: ResOptions,
    bundle?: ResBundle,
  ): Promise<Result<T>> {
    for (let left = options.retry ?? 0; ; left--) {
      try {
        return ok(await this.internalLoad<T>(op, task, route, options, refers(op, options), bundle));
      } catch (error) {
        if (task.isSettled || left === 0 || isMissing(error)) return err(error);
        log.error(ResErrorCode.PipelineError, ' route:', route, error);
        if (!(await this.mayRetry(error, route, options)))
          return err(new ResError(ResErrorCode.OnRetryInterceptError, error));
      }
      await Task.sleep(options.retryInterval ?? RETRY_DELAY_MS);
      if (task.isSettled) return err(undefined);
    }
  }

  private async mayRetry(error: unknown, route: AnyRoute, options: ResOptions): Promise<boolean> {
    try {
      return (await options.onRetry?.(error)) !== false;
    } catch {
      log.error(ResErrorCode.OnRetryThrowError, ' route:', route);
      return true;
    }
  }

  /** Sends one request to the asset loader. */
  internalLoad<T>(
    op: ResLoadOp,
    task: Task<T>,
    route: AnyRoute,
    options: ResOptions,
    ref = false,
    bundle?: ResBundle,
  ): Promise<T> {
    return new Promise((resolve, reject) => {
      const done = (error: Error | null, result?: unknown): void => {
        if (error) {
          events.emit('FILE_MISSING');
          return reject(error);
        }
        if (ref && result) this.setRef(result as Asset, true);
        resolve((result ?? 1) as T);
      };
      const progress = (finished: number, total: number, item?: unknown): void =>
        task.updateProgress((finished / total) * 100, item);
      this.send(op, route, options, bundle, progress, done);
    });
  }

  private send(
    op: ResLoadOp,
    route: AnyRoute,
    options: ResOptions,
    bundle: ResBundle | undefined,
    progress: (finished: number, total: number, item?: unknown) => void,
    done: (error: Error | null, result?: unknown) => void,
  ): void {
    const note = (kind: ResLoadOp, requests: string | readonly string[]): void => {
      this.requestHistory?.push({ op: kind, requests, opts: options, bundle });
    };
    switch (op) {
      case ResLoadOp.Load:
      case ResLoadOp.Preload: {
        const { path, paths, type } = route as AssetRoute;
        const request = path || [...(paths ?? [])];
        note(op, request);
        const wanted = { path: request, type, bundle: bundle?.name, list: Array.isArray(request) };
        if (op === ResLoadOp.Load) assets.load(wanted, options, progress, done);
        else assets.preload(wanted, options, progress, done);
        return;
      }
      case ResLoadOp.LoadDir:
      case ResLoadOp.PreloadDir: {
        const { dir, type } = route as DirRoute;
        note(op - ResLoadOp.LoadDir, dir);
        const wanted = { dir, type, bundle: bundle?.name, list: true };
        if (op === ResLoadOp.LoadDir) assets.load(wanted, options, progress, done);
        else assets.preload(wanted, options, progress, done);
        return;
      }
      case ResLoadOp.LoadScene:
      case ResLoadOp.PreloadScene: {
        const { sceneName } = route as SceneRoute;
        note(op, sceneName);
        if (op === ResLoadOp.LoadScene) assets.loadScene(bundle!.internal, sceneName, options, progress, done);
        else {
          const path = bundle!.internal.getScene(sceneName)?.path ?? sceneName;
          assets.preload({ path, type: SceneAsset, bundle: bundle!.name }, options, progress, done);
        }
        return;
      }
      case ResLoadOp.LoadBundle: {
        const { bundleName } = route as BundleRoute;
        note(op, bundleName);
        assets.loadBundle(bundleName, options, (error, loaded) => {
          if (error || !loaded) return done(error ?? new Error(bundleName));
          done(null, this.wrap(loaded, options.version));
        });
        return;
      }
      case ResLoadOp.LoadRemote: {
        const { url, ext } = route as RemoteRoute;
        note(op, url);
        const onFileProgress = (loaded: number, total: number): void => {
          progress(loaded, total);
          options.onFileProgress?.(loaded, total);
        };
        assets.loadRemote(url, { ...options, ...(ext && { ext }), onFileProgress }, done);
        return;
      }
    }
  }

  /** Adds one reference to each asset, or removes one without freeing the asset. */
  setRef(target: Asset | readonly Asset[], add: boolean): void {
    for (const asset of Array.isArray(target) ? (target as readonly Asset[]) : [target as Asset]) {
      if (add) asset.addRef();
      else releaseAsset(asset, false, false);
    }
  }

  /** The asset if it is loaded, else null. */
  get<T extends Asset>(route: AssetRoute<T>): T | null {
    return this.getBundle(route)?.get(route) ?? null;
  }

  getBundle(route: Partial<BundleRoute & AssetRoute>): ResBundle | undefined {
    const internal = assets.bundles.get(bundleNameOf(route));
    return internal && this.wrap(internal);
  }

  /** Wraps bundles when they are first used: the asset loader also opens some by itself, for prefabs. */
  private wrap(internal: Bundle, version?: string | null): ResBundle {
    const known = this.bundles.get(internal.name);
    if (known?.internal === internal) return known;
    const wrapper = new ResBundle(this, internal, version);
    this.bundles.set(internal.name, wrapper);
    return wrapper;
  }

  removeBundle(route: BundleRoute): boolean {
    const bundle = this.getBundle(route);
    if (!bundle) return false;
    this.bundles.delete(route.bundleName);
    assets.removeBundle(bundle.internal);
    return true;
  }

  /** Releases one reference or all of them. With `free`, an asset without references is freed at once. */
  release(target: Asset | AssetRoute, all = false, free = false): boolean {
    if (!(target instanceof Asset)) return this.getBundle(target)?.release(target, all, free) ?? false;
    releaseAsset(target, all, free);
    return true;
  }

  releaseDir(route: DirRoute, all = false, free = false): boolean {
    return this.getBundle(route)?.releaseDir(route, all, free) ?? false;
  }

  releaseAll(all = false, free = false): void {
    for (const asset of assets.cache.values()) releaseAsset(asset, all, free);
  }

  /** @outside */
  releaseBundle(route: BundleRoute, all = false, free = false): boolean {
    return this.getBundle(route)?.releaseAll(all, free) ?? false;
  }

  /** @outside */
  releaseUnused(): void {
    assets.freeUnused();
  }

  /** @outside */
  getAssetInfo(asset: Asset, route?: BundleRoute): AssetInfo | null {
    return this.getAssetInfoByUuid(asset.uuid, route);
  }

  /** Without a route, searches all bundles, the first loaded first. */
  getAssetInfoByUuid(uuid: string, route?: BundleRoute): AssetInfo | null {
    if (route) return this.getBundle(route)?.getAssetInfoByUuid(uuid) ?? null;
    for (const bundle of this.bundles.values()) {
      const info = bundle.getAssetInfoByUuid(uuid);
      if (info) return info;
    }
    return null;
  }

  getAssetInfoByPath(route: AssetRoute): AssetInfo | null {
    return this.getBundle(route)?.getAssetInfoByPath(route) ?? null;
  }

  getAssetInfosByDir(route: DirRoute, out?: AssetInfo[]): AssetInfo[] {
    return this.getBundle(route)?.getAssetInfosByDir(route, out) ?? out ?? [];
  }

  getSceneInfo(route: SceneRoute & Partial<BundleRoute>): AssetInfo | null {
    return this.getBundle(route)?.getSceneInfo(route) ?? null;
  }
}
