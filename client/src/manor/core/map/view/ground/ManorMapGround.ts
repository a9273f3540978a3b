// Draws the ground: grass, water, sand, sidewalks and roads as layers of tiles, and wild trees on land that is not open.
// Editors change cells and have them drawn again here.

import { JsonAsset, type TiledLayer, type TiledMap } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { nextFrame } from '#client/framework/shared/utils/waiting.ts';
import { logger } from '#engine/log.ts';
import { BuildingID } from '../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { IsoRect, IsoVec } from '../../common/IsometricUtils.ts';
import { RectangularMap } from '../../common/RectangularMap.ts';
import {
  broadRoads,
  findTile,
  manorMapTileConfig,
  ManorMapRoadID,
  ManorMapTerrainID,
  roadJoints,
  tileEntryOf,
  type TileEntry,
} from '../../config/ManorMapTileConfig.ts';
import { rectOf } from '../../mods/land/ManorLandManager.ts';
import { ManorMapItemState } from '../../src/ManorMapItem.ts';
import { ManorMapViewMod } from '../ManorMapView.ts';

const log = logger('farm');

/** The valley's original ground: one string per m, starting at `m`, and one character per n, starting at `n`. */
interface Valley {
  m: number;
  n: number;
  rows: readonly string[];
}

const GROUND: Readonly<Record<string, number>> = {
  '~': ManorMapTerrainID.Water,
  ',': ManorMapTerrainID.Soil,
  p: ManorMapTerrainID.Soil,
};
const TREES: Readonly<Record<string, BuildingID>> = {
  a: BuildingID.LushTreeOne,
  b: BuildingID.LushTreeTwo,
  c: BuildingID.Cedar,
  f: BuildingID.FirTree,
  p: BuildingID.Palm,
};

/**
 * Corners of a tile, which lies half a cell lower than the cells. They are the cell itself and its neighbours at m + 1, at
 * both, and at n + 1.
 */
const CORNERS = 'trbl';
/** The ground at the four corners. */
type Kinds = readonly (number | undefined)[];
/** Neighbours of a cell: direction and offset. */
const SIDES = [
  ['n', 0, -1],
  ['e', 1, 0],
  ['s', 0, 1],
  ['w', -1, 0],
] as const;

/**
 * Offsets from a cell to the four cells around its lower corner. Subtracted, they lead from a corner to the four corners of
 * its cell.
 */
const AROUND_CORNER = [
  [0, 0],
  [1, 0],
  [0, 1],
  [1, 1],
] as const;

const { Grass, Water, Soil } = ManorMapTerrainID;
const { waterShader } = manorMapTileConfig;
/** From bottom to top. */
const GROUND_LAYERS = ['terrain_water', 'terrain_soil', 'terrain_grass', 'road', 'road_joint'] as const;
/** Colours and opacity of cells that are being painted. */
const PLACED = 0x00ff00;
const REMOVED = 0xff0000;
const MARK_OPACITY = 120;
/** All cells that the camera can reach. */
const SEEN = new IsoRect().fromVec(17, 17, 117, 116);
/** Painted in parts, one per frame, so that the clouds keep moving. */
const SEEN_PARTS = [17, 43, 68, 93].map((m) => new IsoRect().fromVec(m, 17, Math.min(m + 25, 117), 116));

export class ManorMapGround extends ManorMapViewMod {
  private valley: Valley = { m: 0, n: 0, rows: [] };
  /** Painted in an editor but not saved. It is drawn, but the map doesn't contain it yet. */
  readonly newTerrain = new RectangularMap<number>();
  readonly newRoad = new RectangularMap<number>();
  private tiled!: TiledMap;

  override async onInit(): Promise<void> {
    this.tiled = this.mapView.tiledMap!;
    const loaded = await this.retainer.load(R['gameJson-assets'].intoRes(JsonAsset, 'configs/defaultTerrain'));
    if (loaded.ok) this.valley = loaded.value.json as Valley;
    else log.error('default terrain failed to load', loaded.err);
  }

  /** Draws the ground before any item, one step per frame, so that the clouds above it keep moving. */
  override async onAfterInit(): Promise<void> {
    const layers = GROUND_LAYERS.flatMap((name) => this.layer(name) ?? []);
    for (const { node } of layers) node.active = false;
    const steps = [
      () => this.fillDefaults(),
      ...SEEN_PARTS.map((part) => () => this.paintTerrain(part)),
      () => this.paintRoads(SEEN),
      ...layers.map(
        ({ node }) =>
          () =>
            void (node.active = true),
      ),
    ];
    for (const step of steps) {
      await nextFrame();
      if (!this.isValid) return;
      step();
    }
    while (this.isValid && !layers.every((layer) => layer.isDrawn)) await nextFrame();
  }

  private fillDefaults(): void {
    const { defaultTerrain, defaultRoad } = this.map;
    if (defaultTerrain.map.size > 0) return;
    this.valley.rows.forEach((row, i) =>
      Array.from(row).forEach((sign, j) => {
        const [m, n] = [this.valley.m + i, this.valley.n + j];
        defaultTerrain.set(m, n, GROUND[sign] ?? Grass);
        defaultRoad.set(m, n, 0);
      }),
    );
  }

  layer(name: string): TiledLayer | null {
    return this.tiled.getLayer(name);
  }

  /** A tile's id across all tile sets. */
  private gid({ tileSetName }: TileEntry, tile: number): number {
    const set = this.tiled.tilesets.find(({ name }) => name === tileSetName);
    return set && tile >= 0 ? set.firstGid + tile : 0;
  }

  // ---- painting

  private terrainAt(m: number, n: number): number | undefined {
    return this.newTerrain.get(m, n) ?? this.map.getTerrain(m, n);
  }
  private roadAt(m: number, n: number): number | undefined {
    return this.newRoad.get(m, n) ?? this.map.getRoad(m, n);
  }

  /** Marks a painted cell: green for a new tile, red for a removed one. */
  mark(layer: 'road_effect' | 'terrain_effect', m: number, n: number, id: number | undefined): void {
    const { effect } = manorMapTileConfig;
    const effects = this.layer(layer);
    if (!effects) return;
    if (id !== undefined) effects.node.color = id === ManorMapRoadID.Broken ? REMOVED : PLACED;
    effects.node.opacity = MARK_OPACITY;
    effects.setTile(m, n, id === undefined ? 0 : this.gid(effect.road, effect.road.startID));
  }

  /** Draws the given cells, or all of them. */
  paint(rect?: IsoRect): void {
    this.paintTerrain(rect ?? SEEN);
    this.paintRoads(rect ?? SEEN);
  }

  paintTerrain({ mMin, nMin, mMax, nMax }: IsoRect): void {
    const [water, soil, grass] = GROUND_LAYERS.map((name) => this.layer(name));
    for (let m = mMin - 1; m <= mMax; m++) {
      let [top, right] = [this.terrainAt(m, nMin - 1), this.terrainAt(m + 1, nMin - 1)];
      for (let n = nMin - 1; n <= nMax; n++) {
        const [left, bottom] = [this.terrainAt(m, n + 1), this.terrainAt(m + 1, n + 1)];
        const kinds = [top, right, bottom, left];
        // Cells outside the valley are sea.
        const isWater = (top ?? Water) === Water;
        [top, right] = [left, bottom];
        water?.setTile(m, n, isWater ? this.gid(waterShader, waterShader.startID) : 0);
        soil?.setTile(m, n, this.shoreOf(kinds));
        grass?.setTile(m, n, this.grassAt(m, n, kinds));
      }
    }
  }

  private shoreOf(kinds: Kinds): number {
    const soil = manorMapTileConfig[Soil];
    const shore = findTile(manorMapTileConfig[Water], cornersOf(kinds, Water));
    if (shore !== undefined) return this.gid(soil, shore);
    return kinds.includes(Soil) ? this.gid(soil, soil.startID) : 0;
  }

  /** Cells in the middle of a meadow take turns between four tiles. */
  private grassAt(m: number, n: number, kinds: Kinds): number {
    const grass = manorMapTileConfig[Grass];
    const tile = findTile(grass, cornersOf(kinds, Grass));
    if (tile === undefined) return 0;
    return this.gid(grass, tile === 0 ? (m * 7 + n * 13 + ((m * n) % 5)) % 4 : tile);
  }

  paintRoads({ mMin, nMin, mMax, nMax }: IsoRect): void {
    const [road, joints] = [this.layer('road'), this.layer('road_joint')];
    // Paints one more cell on each side, because the tile of a joint depends on its neighbours.
    for (let m = mMin - 2; m <= mMax + 1; m++) {
      for (let n = nMin - 2; n <= nMax + 1; n++) {
        road?.setTile(m, n, this.roadTile(m, n));
        joints?.setTile(m, n, this.jointTile(m, n));
      }
    }
  }

  /** True if all four cells around the cell's lower corner are road. */
  private isJoint(m: number, n: number): boolean {
    return AROUND_CORNER.every(([dm, dn]) => isRoad(this.roadAt(m + dm, n + dn)));
  }

  private jointTile(m: number, n: number): number {
    const entry = roadJoints[this.roadAt(m, n) || 0];
    if (!entry || !this.isJoint(m, n)) return 0;
    const count = (...sides: boolean[]): number => sides.filter(Boolean).length;
    const along = count(this.isJoint(m - 1, n), this.isJoint(m + 1, n));
    const across = count(this.isJoint(m, n - 1), this.isJoint(m, n + 1));
    const lines = along > across ? 'ew' : across > along ? 'ns' : '';
    return this.gid(entry, findTile(entry, lines) ?? entry.startID);
  }

  private roadTile(m: number, n: number): number {
    const id = this.roadAt(m, n) || 0;
    const isBroad = id in broadRoads && AROUND_CORNER.some(([dm, dn]) => this.isJoint(m - dm, n - dn));
    const entry = isBroad ? broadRoads[id] : tileEntryOf(id);
    if (!entry || entry.startID < 0) return 0;
    let parts = '';
    if (entry.wangsetInfo.size > 0)
      for (const [name, dm, dn] of SIDES) if (isRoad(this.roadAt(m + dm, n + dn))) parts += name;
    return this.gid(entry, findTile(entry, parts) ?? entry.startID);
  }

  // ---- trees

  /** Removes the wild trees in these areas. */
  fellTrees(areas: readonly IsoRect[]): void {
    const { map } = this;
    const cells = cellsOf(areas);
    for (const item of map.getItems().values())
      if (item.state === ManorMapItemState.Cannot && cells.has(item.id)) map.removeItem(item);
  }

  /** Plots that are open or being opened. */
  get openedLand(): IsoRect[] {
    const { beenExpandLand, expandingLand } = this.map.land;
    return [...beenExpandLand.values(), ...[...expandingLand.values()].map((one) => one.expansion)].map(rectOf);
  }

  /** Adds the wild trees of the valley. */
  growTrees(): void {
    const { map, openedLand } = this;
    const opened = cellsOf(openedLand);
    this.fellTrees(openedLand);
    this.valley.rows.forEach((row, i) =>
      Array.from(row).forEach((sign, j) => {
        const type = TREES[sign];
        const cell = new IsoVec(this.valley.m + i, this.valley.n + j);
        const id = cell.toBitvec();
        if (type === undefined || opened.has(id)) return;
        const tree = map.instantiateItem(id, type);
        tree.isoRect = new IsoRect().fromSize(cell, { width: 1, height: 1 });
        tree.state = ManorMapItemState.Cannot;
        map.addItem(tree);
      }),
    );
  }
}

const cellsOf = (areas: readonly IsoRect[]): Set<number> =>
  new Set(areas.flatMap((area) => [...area.cells()].map((cell) => cell.toBitvec())));

/** The corners with this kind of ground. */
function cornersOf(kinds: Kinds, kind: number): string {
  let parts = '';
  for (let i = 0; i < CORNERS.length; i++) if (kinds[i] === kind) parts += CORNERS[i]!;
  return parts;
}

const isRoad = (id: number | undefined): boolean => id !== undefined && id > BuildingID.CobbledRoad - 1;
