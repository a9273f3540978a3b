import type { Class } from '../values.ts';
import {
  Asset,
  BufferAsset,
  DataFile,
  Font,
  JsonAsset,
  SceneAsset,
  SpriteAtlas,
  SpriteFrame,
  TextAsset,
  Texture,
  VideoClip,
} from './asset.ts';
import { cache } from './cache.ts';
import { AudioClip } from './clip.ts';
import type { Manifest } from './manifest.ts';

export interface AssetInfo {
  uuid: string;
  path: string;
  type: Class<Asset>;
  /** The bundle that really holds the asset. */
  redirect?: string;
}

/** Where the loader finds the asset: `made` is an asset that is code, `index` its place in a list of the manifest. */
interface Source {
  made?: Asset;
  file?: string;
  index?: number;
}

export class Entry implements AssetInfo {
  readonly made?: Asset;
  readonly file?: string;
  readonly index?: number;
  private id = '';

  constructor(
    readonly bundle: Bundle,
    readonly path: string,
    readonly type: Class<Asset>,
    source?: Source,
  ) {
    if (source) Object.assign(this, source);
  }

  /** Built on first use: there are thousands of entries, and most are never used. */
  get uuid(): string {
    this.id ||= `${this.bundle.name}/${this.path}:${this.type.name}`;
    return this.id;
  }
}

const FILE_TYPES: Readonly<Record<string, Class<Asset>>> = { mp4: VideoClip, webm: VideoClip, woff2: Font, ttf: Font };

/** A path without "/" or "./" at its start and "/" at its end. */
const plain = (path: string): string => path.replace(/^\.?\//, '').replace(/\/$/, '');

const is = (info: AssetInfo, type?: Class<Asset>): boolean =>
  !type || info.type === type || info.type.prototype instanceof type;

const nothing: Manifest = {
  name: '',
  deps: [],
  pages: [],
  frames: {},
  atlases: [],
  sounds: {},
  data: null,
  files: {},
};

/** The list of a bundle's assets. Looking one up loads nothing. */
export class Bundle {
  private readonly paths = new Map<string, Entry[]>();
  /** Atlas pages and single pictures. */
  readonly pages: readonly Entry[];
  readonly data: Entry;

  constructor(
    readonly name: string,
    readonly manifest: Manifest = nothing,
    code: object = {},
  ) {
    const { pages, atlases, frames, sounds, data, files } = manifest;
    // Assets of several types may share a path. A request without a type gets the first one.
    for (const path of atlases) this.add(path, SpriteAtlas);
    for (const path of Object.keys(frames)) this.add(path, SpriteFrame);
    const users = pages.map(() => [] as string[]);
    for (const [path, cut] of Object.entries(frames)) users[cut.page]!.push(path);
    this.pages = users.map(([path, other], index) =>
      path !== undefined && other === undefined
        ? this.add(path, Texture, { index })
        : new Entry(this, `page${index}`, Texture, { index }),
    );
    for (const path of Object.keys(sounds)) this.add(path, AudioClip);
    this.data = new Entry(this, 'data', DataFile);
    data?.json.forEach((path, index) => this.add(path, JsonAsset, { index }));
    data?.texts.forEach((path, index) => this.add(path, TextAsset, { index: data.json.length + index }));
    for (const [path, file] of Object.entries(files))
      this.add(path, FILE_TYPES[file.slice(file.lastIndexOf('.') + 1)] ?? BufferAsset, { file });
    for (const [file, made] of Object.entries(code))
      if (made instanceof Asset)
        this.add(plain(file).replace(/\.\w+$/, ''), made.constructor as Class<Asset>, { made });
  }

  get deps(): readonly string[] {
    return this.manifest.deps;
  }

  /** The asset at a path; without a type the first one there. */
  getInfo(path: string, type?: Class<Asset>): Entry | null {
    return this.getInfos(path).find((info) => is(info, type)) ?? null;
  }

  getInfos(path: string): Entry[] {
    // Most paths need no cleaning, and animated figures look up their pictures in every frame.
    return this.paths.get(path) ?? this.paths.get(plain(path)) ?? [];
  }

  /** All assets below a folder. */
  getDir(dir: string, type?: Class<Asset>): Entry[] {
    const folder = plain(dir) && `${plain(dir)}/`;
    const found: Entry[] = [];
    for (const infos of this.paths.values()) {
      if (!infos[0]!.path.startsWith(folder)) continue;
      for (const info of infos) if (is(info, type)) found.push(info);
    }
    return found;
  }

  getInfoByUuid(uuid: string): Entry | null {
    if (!uuid.startsWith(`${this.name}/`)) return null;
    const path = uuid.slice(this.name.length + 1, uuid.lastIndexOf(':'));
    return this.paths.get(path)?.find((info) => info.uuid === uuid) ?? null;
  }

  getScene(name: string): Entry | null {
    return this.getDir('', SceneAsset).find(({ path }) => path === name || path.endsWith(`/${name}`)) ?? null;
  }

  /** The asset if it is loaded. */
  get<T extends Asset>(path: string, type?: Class<T>): T | null {
    const info = this.getInfo(path, type);
    return info && ((cache.get(info.uuid) as T | undefined) ?? null);
  }

  private add(path: string, type: Class<Asset>, source?: Source): Entry {
    const entry = new Entry(this, path, type, source);
    const there = this.paths.get(path);
    if (there) there.push(entry);
    else this.paths.set(path, [entry]);
    return entry;
  }
}
