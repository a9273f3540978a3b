// Loads bundles and assets, with everything that they need, and caches each asset.

import { report } from '../errors.ts';
import type { Class } from '../values.ts';
import { AheadOfNeed } from './ahead.ts';
import {
  DataFile,
  JsonAsset,
  SpriteAtlas,
  SpriteFrame,
  TextAsset,
  Texture,
  type Asset,
  type Route,
  type SceneAsset,
} from './asset.ts';
import { Bundle, type Entry } from './bundle.ts';
import { cache, drop, keep, release } from './cache.ts';
import { AudioClip } from './clip.ts';
import { readFile } from './files.ts';
import { AssetError, pageHost, type AssetHost, type FileProgress } from './host.ts';
import type { BundleList, Cut, Manifest } from './manifest.ts';

export interface LoadRequest {
  path?: string | string[];
  dir?: string;
  uuid?: string;
  type?: Class<Asset> | undefined;
  bundle?: string;
  /** The result is a list, also for one path. */
  list?: boolean;
}
export type Progress = (finished: number, total: number, item?: unknown) => void;
export type Done<T> = (error: Error | null, result?: T) => void;
/** The modules of each bundle: its assets that are code, and scripts. */
export type Scripts = Readonly<Record<string, () => Promise<{ default?: unknown }>>>;

/** One call of `load`: its progress, and references on its assets until the caller has them. */
class Load {
  readonly held: Asset[] = [];
  private total = 0;
  private finished = 0;
  constructor(private readonly report?: Progress | null) {}

  async part<T>(item: unknown, work: Promise<T>): Promise<T> {
    this.total++;
    const result = await work;
    this.report?.(++this.finished, this.total, item);
    return result;
  }
}

const nameOf = (path: string): string => path.slice(path.lastIndexOf('/') + 1);

const textOf = (data: ArrayBuffer): string => new TextDecoder().decode(data);

/** Waits for all, then fails with the first error. */
async function everything<T>(work: readonly Promise<T>[]): Promise<T[]> {
  const results = await Promise.allSettled(work);
  return results.map((result) => {
    if (result.status === 'rejected') throw result.reason;
    return result.value;
  });
}

function frameOf(texture: Texture, { rect, full, borders }: Cut): SpriteFrame {
  const { scale } = texture;
  const [x, y, w, h] = rect;
  const [width, height, left, top] = full ?? [w, h, 0, 0];
  const [l, t, r, b] = borders ?? [0, 0, 0, 0];
  return new SpriteFrame(texture, {
    rect: { x: x * scale, y: y * scale, width: w * scale, height: h * scale },
    width,
    height,
    trimmed: { x: left, y: height - top - h, width: w, height: h },
    borders: borders ? { left: l, top: t, right: r, bottom: b } : null,
  });
}

export class Assets {
  readonly bundles = new Map<string, Bundle>();
  readonly cache: ReadonlyMap<string, Asset> = cache;
  /** Calls that wait for files. Tests stop the clock meanwhile. */
  pending = 0;
  host: AssetHost = pageHost;
  /** Uploads a new picture to the graphics card before it is shown. */
  onPicture: ((texture: Texture) => Promise<void>) | null = null;
  private readonly ahead = new AheadOfNeed();
  private list: BundleList = {};
  private scripts: Scripts = {};
  private readonly opening = new Map<string, Promise<Bundle>>();
  private readonly loading = new Map<string, Promise<Asset>>();

  /** Sets the available bundles. */
  setUp(list: BundleList, scripts: Scripts): void {
    this.list = list;
    this.scripts = scripts;
  }

  bundleVersion(name: string): string {
    return this.list[name]?.version ?? '';
  }

  loadBundle(name: string, _options: object, done: Done<Bundle>): void {
    this.run(new Load(), () => this.open(name), done);
  }

  /** Removes the bundle's list. Its loaded assets stay. */
  removeBundle(bundle: Bundle): void {
    if (this.bundles.get(bundle.name) === bundle) this.bundles.delete(bundle.name);
  }

  load(request: LoadRequest, _options: object, progress: Progress | null, done: Done<Asset | Asset[]>): void {
    const load = new Load(progress);
    const work = async () => {
      const entries = await this.find(request);
      const found = await everything(entries.map((entry) => this.take(entry, load.held, load)));
      return (request.list ?? (Array.isArray(request.path) || request.dir !== undefined)) ? found : found[0]!;
    };
    this.run(load, work, done);
  }

  /** Loads the files into the browser's cache, without making assets of them. */
  preload(request: LoadRequest, { preset }: { preset?: string }, progress: Progress | null, done: Done<void>): void {
    const load = new Load(progress);
    const work = async () => {
      const files = new Set<string>();
      const seen = new Set<Entry>();
      for (const entry of await this.find(request)) await this.filesOf(entry, seen, files);
      await everything(
        [...files].map((file) =>
          load.part(
            file,
            this.ahead.add(() => this.host.warm(file), preset),
          ),
        ),
      );
    };
    this.run(load, work, done);
  }

  loadScene(bundle: Bundle, name: string, options: object, progress: Progress | null, done: Done<SceneAsset>): void {
    const path = bundle.getScene(name)?.path ?? name;
    this.load({ bundle: bundle.name, path }, options, progress, done as Done<Asset | Asset[]>);
  }

  /** Loads any address. Its ending tells the kind of asset, unless `ext` does. */
  loadRemote(url: string, options: { ext?: string; onFileProgress?: FileProgress }, done: Done<Asset>): void {
    const ending = options.ext || (/^(?:\w+:\/\/[^/]*)?[^?#]*\.(\w+)(?:$|[?#])/.exec(url)?.[1] ?? '');
    const make = () => readFile(this.host, url, ending, options.onFileProgress);
    const load = new Load();
    const known = /mp3/.test(ending) ? this.soundAt(url) : null;
    this.run(load, () => (known ? this.take(known, load.held, load) : this.once(url, nameOf(url), make)), done);
  }

  /** Frees an asset even if it is in use, and the assets that only it needed. */
  free(asset: Asset): void {
    release(asset);
  }

  /** Frees the assets that nothing refers to, of one bundle or of all. */
  freeUnused(bundle?: Bundle): void {
    for (const asset of cache.values())
      if (asset.refCount === 0 && (!bundle || bundle.getInfoByUuid(asset.uuid))) release(asset);
  }

  /** The asset of a route, if it is loaded. */
  get(route: Route): Asset | null {
    const bundle = this.bundles.get(route.bundle);
    const entry = bundle && this.locate(bundle, route);
    return entry ? (cache.get(entry.uuid) ?? null) : null;
  }

  /** The duration of a sound in seconds, known before it is loaded. */
  lengthOf(route: Route): number {
    const bundle = this.bundles.get(route.bundle);
    const entry = bundle && this.locate(bundle, route);
    return (entry && bundle.manifest.sounds[entry.path]?.seconds) ?? 0;
  }

  /** The entry of a sound that the server names by its address. It also has the spoken text. */
  private soundAt(url: string): Entry | null {
    for (const bundle of this.bundles.values())
      for (const [path, { file }] of Object.entries(bundle.manifest.sounds))
        if (url.endsWith(file)) return bundle.getInfo(path, AudioClip);
    return null;
  }

  private run<T>(load: Load, work: () => Promise<T>, done: Done<T>): void {
    this.pending++;
    const end = (error: Error | null, result?: T) => {
      this.pending--;
      try {
        done(error, result);
      } catch (thrown) {
        report(thrown, 'answer to a load');
      }
      drop(load.held);
    };
    void work().then(
      (result) => end(null, result),
      (error: unknown) => end(error instanceof Error ? error : new Error(String(error))),
    );
  }

  private async open(name: string): Promise<Bundle> {
    const there = this.bundles.get(name) ?? this.opening.get(name);
    if (there) return there;
    const opening = this.openNew(name).finally(() => this.opening.delete(name));
    this.opening.set(name, opening);
    return opening;
  }

  private async openNew(name: string): Promise<Bundle> {
    const listed = this.list[name];
    const script = this.scripts[name];
    if (!listed && !script) throw new AssetError(`There is no bundle ${name}`, true);
    const [manifest, code] = await Promise.all([
      listed && this.host.read(listed.file).then((data) => JSON.parse(textOf(data)) as Manifest),
      script?.(),
    ]);
    const bundle = new Bundle(name, manifest, code?.default ?? {});
    this.bundles.set(name, bundle);
    return bundle;
  }

  private async find({ bundle, uuid, path, dir, type }: LoadRequest): Promise<Entry[]> {
    const where = bundle === undefined ? [...this.bundles.values()] : [await this.open(bundle)];
    const first = (look: (one: Bundle) => Entry | null, what: string): Entry => {
      for (const one of where) {
        const entry = look(one);
        if (entry) return entry;
      }
      throw new AssetError(`${bundle ?? 'No bundle'} has no ${what}`, true);
    };
    if (uuid !== undefined) return [first((one) => one.getInfoByUuid(uuid), uuid)];
    if (dir !== undefined) {
      first((one) => one.getDir(dir)[0] ?? null, `folder ${dir}`);
      return where.flatMap((one) => one.getDir(dir, type));
    }
    return [path ?? []].flat().map((each) => first((one) => one.getInfo(each, type), `${type?.name ?? ''} ${each}`));
  }

  private locate(bundle: Bundle, route: Route): Entry | null {
    const infos = bundle.getInfos(route.path);
    return infos.length > 1 ? bundle.getInfo(route.path, route.type) : (infos[0] ?? null);
  }

  /** Loads an asset and adds a reference, which `held` keeps. */
  private async take(entry: Entry, held: Asset[], load: Load): Promise<Asset> {
    const making = entry.made
      ? this.takeCode(entry, load)
      : this.once(entry.uuid, nameOf(entry.path), (needs) => this.make(entry, needs, load));
    const asset = await load.part(entry, making);
    asset.addRef();
    held.push(asset);
    return asset;
  }

  /** Loads each asset only once, also when it is asked for again while it loads. */
  private async once(uuid: string, name: string, make: (needs: Asset[]) => Promise<Asset>): Promise<Asset> {
    const there = cache.get(uuid) ?? this.loading.get(uuid);
    if (there) return there;
    const needs: Asset[] = [];
    const loading = make(needs)
      .then((asset) => keep(asset, uuid, name, needs))
      .catch((error: unknown) => {
        drop(needs);
        throw error;
      })
      .finally(() => this.loading.delete(uuid));
    this.loading.set(uuid, loading);
    return loading;
  }

  /**
   * Prefabs may refer to each other in a circle, so the whole group enters the cache at once, when all its files are loaded.
   */
  private async takeCode(entry: Entry, load: Load): Promise<Asset> {
    const group = new Map<Entry, Asset[]>();
    const visit = async (one: Entry): Promise<void> => {
      if (cache.has(one.uuid) || group.has(one)) return;
      const needs: Asset[] = [];
      group.set(one, needs);
      // `routes` builds the prefab's description, which may take as long as a frame.
      await this.host.pause?.();
      await everything(
        Array.from(one.made!.routes(), async (route) => {
          const need = await this.follow(route, one);
          if (!need.made) {
            await this.take(need, needs, load);
            return;
          }
          await visit(need);
          need.made.addRef();
          needs.push(need.made);
        }),
      );
    };
    try {
      await visit(entry);
    } catch (error) {
      for (const needs of group.values()) drop(needs);
      throw error;
    }
    for (const [one, needs] of group) {
      if (cache.has(one.uuid)) drop(needs);
      else keep(one.made!, one.uuid, nameOf(one.path), needs);
    }
    return entry.made!;
  }

  private async follow(route: Route, from: Entry): Promise<Entry> {
    const entry = this.locate(await this.open(route.bundle), route);
    if (entry) return entry;
    throw new AssetError(`${from.bundle.name}/${from.path} needs ${route.bundle}${route.path}, which is missing`, true);
  }

  private async make({ bundle, path, type, index = 0, file = '' }: Entry, needs: Asset[], load: Load): Promise<Asset> {
    const { manifest, pages } = bundle;
    switch (type) {
      case Texture: {
        const { width, height } = manifest.pages[index]!;
        const [scale, address] = this.pageFile(bundle, index);
        const { source } = await this.host.picture(address);
        const texture = new Texture(source, width * scale, height * scale, scale);
        if (this.onPicture) {
          await this.onPicture(texture);
          // The upload ends within a frame. Code that uses the picture runs after it.
          await this.host.pause?.();
        }
        return texture;
      }
      case SpriteFrame: {
        const cut = manifest.frames[path]!;
        return frameOf((await this.take(pages[cut.page]!, needs, load)) as Texture, cut);
      }
      case SpriteAtlas: {
        const entries = bundle.getDir(path, SpriteFrame);
        const frames = await everything(entries.map((entry) => this.take(entry, needs, load)));
        return new SpriteAtlas(
          new Map(entries.map((entry, i) => [entry.path.slice(path.length + 1), frames[i] as SpriteFrame])),
        );
      }
      case AudioClip: {
        const sound = manifest.sounds[path]!;
        return new AudioClip(await this.host.read(sound.file), sound);
      }
      case DataFile: {
        const { file, json, texts } = manifest.data!;
        const lines = textOf(await this.host.read(file)).split('\n');
        // Public networks answer with a page of their own until the user has logged in.
        if (lines.length !== json.length + texts.length) throw new AssetError(`${file} holds something else`);
        return new DataFile(lines);
      }
      case JsonAsset:
      case TextAsset: {
        const { lines } = (await this.take(bundle.data, needs, load)) as DataFile;
        const value: unknown = JSON.parse(lines[index]!);
        return type === JsonAsset ? new JsonAsset(value) : new TextAsset(value as string);
      }
      default:
        return readFile(this.host, file, file.slice(file.lastIndexOf('.')));
    }
  }

  /** The smallest file that looks sharp on this screen. */
  private pageFile({ manifest }: Bundle, page: number): readonly [scale: number, file: string] {
    const { files } = manifest.pages[page]!;
    return files.find(([scale]) => scale >= this.host.density * 0.8) ?? files.at(-1)!;
  }

  private async filesOf(entry: Entry, seen: Set<Entry>, files: Set<string>): Promise<void> {
    if (seen.has(entry)) return;
    seen.add(entry);
    if (!entry.made) {
      for (const file of this.filesAt(entry)) files.add(file);
      return;
    }
    await this.host.pause?.();
    for (const route of entry.made.routes()) {
      // There are thousands of routes, so those in open bundles are found without waiting.
      const open = this.bundles.get(route.bundle);
      const need = (open && this.locate(open, route)) ?? (await this.follow(route, entry));
      if (need.made) await this.filesOf(need, seen, files);
      else for (const file of this.filesAt(need)) files.add(file);
    }
  }

  private filesAt({ bundle, path, type, index = 0, file }: Entry): string[] {
    const { frames, sounds, data } = bundle.manifest;
    const pageOf = (frame: string): string => this.pageFile(bundle, frames[frame]!.page)[1];
    if (type === Texture) return [this.pageFile(bundle, index)[1]];
    if (type === SpriteFrame) return [pageOf(path)];
    if (type === SpriteAtlas) return bundle.getDir(path, SpriteFrame).map((frame) => pageOf(frame.path));
    return [sounds[path]?.file ?? file ?? data!.file];
  }
}

/** Everything that the program loads. */
export const assets = new Assets();
