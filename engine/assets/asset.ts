// The kinds of assets: pictures, atlases, sounds, data. Assets are counted by reference, and hold one on each asset that
// they need.

import type { Class, Rect } from '../values.ts';
import { release } from './cache.ts';

/** Names an asset. Prefabs may use it in place of the asset. */
export interface Route {
  bundle: string;
  path: string;
  type?: Class<Asset> | undefined;
}

export class Asset {
  uuid = '';
  name = '';
  refCount = 0;
  /** False once the asset was freed, until it is loaded again. */
  isValid = true;
  /** The assets that it needs, each held by one reference. */
  needs: readonly Asset[] = [];

  addRef(): void {
    this.refCount++;
  }

  /** Drops one reference. `free` also frees the asset if that was the last one. */
  decRef(free = false): void {
    if (this.refCount > 0) this.refCount--;
    if (free && this.refCount === 0) release(this);
  }

  /** For assets that are code: the routes of the assets that they need. */
  routes(): Iterable<Route> {
    return [];
  }

  /** Frees memory that belongs to the asset. */
  dispose(): void {}
}

/** A picture in memory, `ImageData` with premultiplied alpha. Tests have none, but know its size. */
export type TextureSource = ImageData | ImageBitmap | HTMLCanvasElement | null;

export class Texture extends Asset {
  /** The renderer's texture, destroyed with this one. `update` uploads the source again. */
  view: { destroy(): void; update(): void } | null = null;

  constructor(
    public source: TextureSource,
    /** Pixels. */
    readonly width: number = source?.width ?? 0,
    readonly height: number = source?.height ?? 0,
    /** Pixels per design unit. */
    readonly scale = 1,
  ) {
    super();
  }

  override dispose(): void {
    this.view?.destroy();
    this.view = null;
    if (this.source && 'close' in this.source) this.source.close();
    this.source = null;
  }
}

export interface Insets {
  left: number;
  top: number;
  right: number;
  bottom: number;
}

/** A picture, mostly a part of an atlas page. */
export class SpriteFrame extends Asset {
  /** Its part of the texture in pixels, y down. */
  readonly rect: Rect;
  /** Size in design units, with the empty margin that the atlas leaves out. */
  readonly width: number;
  readonly height: number;
  /** The part of the whole picture that `rect` covers: design units from the lower left corner. */
  readonly trimmed: Rect;
  /** Nine-slice borders, which don't stretch, in design units. */
  readonly borders: Insets | null;

  constructor(
    readonly texture: Texture,
    cut?: { rect: Rect; width: number; height: number; trimmed: Rect; borders: Insets | null },
  ) {
    super();
    const { scale } = texture;
    this.rect = cut?.rect ?? { x: 0, y: 0, width: texture.width, height: texture.height };
    this.width = cut?.width ?? texture.width / scale;
    this.height = cut?.height ?? texture.height / scale;
    this.trimmed = cut?.trimmed ?? { x: 0, y: 0, width: this.width, height: this.height };
    this.borders = cut?.borders ?? null;
  }
}

export class SpriteAtlas extends Asset {
  constructor(private readonly frames: ReadonlyMap<string, SpriteFrame> = new Map()) {
    super();
  }

  getSpriteFrame(name: string): SpriteFrame | null {
    return this.frames.get(name) ?? null;
  }

  /** @outside */
  getSpriteFrames(): SpriteFrame[] {
    return [...this.frames.values()];
  }
}

export class JsonAsset extends Asset {
  constructor(readonly json: any = null) {
    super();
  }
}

export class TextAsset extends Asset {
  constructor(readonly text = '') {
    super();
  }
}

/** The small data files of a bundle, one on each line. */
export class DataFile extends Asset {
  constructor(readonly lines: readonly string[]) {
    super();
  }
}

export class BufferAsset extends Asset {
  constructor(readonly buffer: ArrayBuffer = new ArrayBuffer(0)) {
    super();
  }
}

export class VideoClip extends Asset {
  constructor(
    readonly data: ArrayBuffer = new ArrayBuffer(0),
    /** The MIME type. */
    readonly kind = 'video/mp4',
  ) {
    super();
  }
}

export class Font extends Asset {
  /** The family's name for labels. */
  constructor(readonly family = '') {
    super();
  }
}

export class BitmapFont extends Font {}
export class TiledMapAsset extends JsonAsset {}
export class ParticleAsset extends JsonAsset {}

/** A scene. It consists of the prefab of its node "Canvas". */
export class SceneAsset extends Asset {
  constructor(readonly canvas: Asset) {
    super();
  }

  override routes(): Iterable<Route> {
    return this.canvas.routes();
  }
}
