// The isometric ground of a map. Each layer is drawn as a few large meshes, one for each texture.

import { Asset, type Route, type SpriteFrame } from './assets/index.ts';
import type { Texture } from './assets/index.ts';
import { Component } from './component.ts';
import { loaded } from './prefab.ts';
import { Changed, type Drawn, type Pen, type Quad } from './view.ts';
import { watched } from './watched.ts';

/** Pictures of tiles. A cell has the number of a tile: `firstGid` plus its index in the set. */
export class TileSet extends Asset {
  firstGid = 1;
  frames: readonly (SpriteFrame | Route | null)[] = [];

  static of(set: { name: string; firstGid: number; frames: TileSet['frames'] }): TileSet {
    return Object.assign(new TileSet(), set);
  }

  override routes(): Route[] {
    return this.frames.filter((frame) => frame !== null && !(frame instanceof Asset)) as Route[];
  }
}

/**
 * The parent of the layers. A step along a row goes half a tile right and down, a step along a column half a tile left and
 * down. The upper corner of the first cell is at the node's anchor.
 */
export class TiledMap extends Component {
  tilesets: readonly TileSet[] = [];
  tileWidth = 208;
  tileHeight = 104;

  getLayer(name: string): TiledLayer | null {
    return this.node.getChildByName(name)?.getComponent(TiledLayer) ?? null;
  }

  frameOf(gid: number): SpriteFrame | null {
    const set = this.tilesets.findLast(({ firstGid }) => firstGid <= gid);
    return loaded(set?.frames[gid - set.firstGid] ?? null) as SpriteFrame | null;
  }
}

/** The tiles of one texture. `tiles` has to be counted before the first `add`. */
class Mesh {
  tiles = 0;
  private added = 0;
  private corners: NonNullable<Quad['mesh']> | null = null;

  constructor(private readonly texture: Texture) {}

  /** `x` and `y`: the lower left corner of the whole tile. */
  add({ rect, trimmed }: SpriteFrame, x: number, y: number): void {
    this.corners ??= { points: new Float32Array(this.tiles * 8), uvs: new Float32Array(this.tiles * 8) };
    const at = this.added++ * 8;
    const [left, bottom] = [x + trimmed.x, y + trimmed.y];
    box(this.corners.points, at, left, bottom + trimmed.height, left + trimmed.width, bottom);
    const { width, height } = this.texture;
    const [u, v] = [rect.x / width, rect.y / height];
    box(this.corners.uvs, at, u, v, u + rect.width / width, v + rect.height / height);
  }

  draw(pen: Pen, look: Quad['look']): void {
    pen.quad({ texture: this.texture, source: WHOLE, target: WHOLE, mesh: this.corners!, look });
  }
}

const WHOLE = { x: 0, y: 0, width: 1, height: 1 };

/** Writes the corners of a box, clockwise from the upper left one. */
function box(into: Float32Array, at: number, left: number, top: number, right: number, bottom: number): void {
  into[at] = into[at + 6] = left;
  into[at + 2] = into[at + 4] = right;
  into[at + 1] = into[at + 3] = top;
  into[at + 5] = into[at + 7] = bottom;
}

/** The layer is divided into bands of so many diagonals. A changed tile rebuilds its band alone. */
const BAND = 8;
/** About how many tiles are rebuilt in a frame. */
const TOGETHER = 700;

/** A layer of tiles: a number for each cell, 0 for none. Cells outside read as 0, and can't be set. */
export class TiledLayer extends Component implements Drawn {
  columns = 120;
  rows = 120;
  @watched look: 'normal' | 'grey' = 'normal';
  private tiles = new Uint16Array(0);
  private map: TiledMap | null = null;
  private readonly bands: Mesh[][] = [];
  /** Bands that have to be rebuilt. */
  private readonly stale = new Set<number>();

  private at(x: number, y: number): number {
    return x >= 0 && y >= 0 && x < this.columns && y < this.rows ? x * this.rows + y : -1;
  }

  /** @outside */
  getTile(x: number, y: number): number {
    return this.tiles[this.at(x, y)] ?? 0;
  }

  /** The tile is drawn in the next frame, or a few frames later when much has changed. */
  setTile(x: number, y: number, gid: number): void {
    const at = this.at(x, y);
    if (this.tiles.length === 0) this.tiles = new Uint16Array(this.columns * this.rows);
    if (at < 0 || this.tiles[at] === gid) return;
    this.tiles[at] = gid;
    this.stale.add(Math.floor((x + y) / BAND));
    this.refresh();
  }

  refresh(): void {
    this.node.view?.changed(Changed.quads);
  }

  /** Whether all changes have been drawn. */
  get isDrawn(): boolean {
    return this.stale.size === 0 || !this.node.view;
  }

  paint(pen: Pen): void {
    this.map ??= this.node.parent?.getComponent(TiledMap) ?? null;
    if (!this.map) return;
    let made = 0;
    for (const band of this.stale) {
      if (made > TOGETHER) {
        pen.later();
        break;
      }
      made += this.build(this.map, band);
      this.stale.delete(band);
    }
    for (const meshes of this.bands) for (const mesh of meshes ?? []) mesh.draw(pen, this.look);
  }

  /** Rebuilds a band and returns how many tiles it has. */
  private build(map: TiledMap, band: number): number {
    const meshes = new Map<Texture, Mesh>();
    const kinds = new Map<number, { frame: SpriteFrame; mesh: Mesh } | null>();
    let count = 0;
    this.eachTile(band, (gid) => {
      let kind = kinds.get(gid);
      if (kind === undefined) {
        const frame = map.frameOf(gid);
        const mesh = frame && (meshes.get(frame.texture) ?? new Mesh(frame.texture));
        if (mesh) meshes.set(frame.texture, mesh);
        kinds.set(gid, (kind = mesh && { frame, mesh }));
      }
      if (!kind) return;
      kind.mesh.tiles++;
      count++;
    });
    this.eachTile(band, (gid, x, depth) => {
      const kind = kinds.get(gid);
      kind?.mesh.add(kind.frame, ((2 * x - depth - 1) * map.tileWidth) / 2, (-(depth + 2) * map.tileHeight) / 2);
    });
    this.bands[band] = [...meshes.values()];
    return count;
  }

  /** From the back to the front. */
  private eachTile(band: number, call: (gid: number, x: number, depth: number) => void): void {
    const { columns, rows, tiles } = this;
    const end = Math.min((band + 1) * BAND, columns + rows - 1);
    for (let depth = band * BAND; depth < end; depth++) {
      const last = Math.min(depth, columns - 1);
      for (let x = Math.max(0, depth - rows + 1); x <= last; x++) {
        const gid = tiles[x * rows + depth - x];
        if (gid) call(gid, x, depth);
      }
    }
  }
}
