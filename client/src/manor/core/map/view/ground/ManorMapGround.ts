// Grass, water, sand, sidewalks and roads: the tiled layers follow the map's ground, and wild trees stand where nobody
// has opened the land. Editors set cells of the map and have them painted here.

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

/** The valley before anybody built in it: one text for each m from `m` on, one character for each n from `n` on. */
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

/** Corners of a tile, which lies half a cell lower: the cell itself, and its neighbours to m, to both, and to n. */
const CORNERS = 'trbl';
/** The ground at these corners. */
type Kinds = readonly (number | undefined)[];
/** Cells around a cell. */
const SIDES = [
  ['n', 0, -1],
  ['e', 1, 0],
  ['s', 0, 1],
  ['w', -1, 0],
] as const;

/** From a cell to those around its lower corner; backwards, from a corner to the others of its cell. */
const AROUND_CORNER = [
  [0, 0],
  [1, 0],
  [0, 1],
  [1, 1],
] as const;

const { Grass, Water, Soil } = ManorMapTerrainID;
const { waterShader } = manorMapTileConfig;
/** From below. */
const GROUND_LAYERS = ['terrain_water', 'terrain_soil', 'terrain_grass', 'road', 'road_joint'] as const;
/** How cells are marked that are being painted. */
const PLACED = 0x00ff00;
const REMOVED = 0xff0000;
const MARK = 120;
/** All cells that the camera can show. */
const SEEN = new IsoRect().fromVec(17, 17, 117, 116);
/** To paint them all at once would hold up the clouds. */
const SEEN_PARTS = [17, 43, 68, 93].map((m) => new IsoRect().fromVec(m, 17, Math.min(m + 25, 117), 116));

export class ManorMapGround extends ManorMapViewMod {
  private valley: Valley = { m: 0, n: 0, rows: [] };
  /** Painted by an editor and not saved yet: it shows, but the map does not know it. */
  readonly newTerrain = new RectangularMap<number>();
  readonly newRoad = new RectangularMap<number>();
  private tiled!: TiledMap;

  override async onInit(): Promise<void> {
    this.tiled = this.mapView.tiledMap!;
    const loaded = await this.retainer.load(R['gameJson-assets'].intoRes(JsonAsset, 'configs/defaultTerrain'));
    if (loaded.ok) this.valley = loaded.value.json as Valley;
    else log.error('the valley did not arrive', loaded.err);
  }

  /** Before anything stands on it. Each step has a frame of its own: the clouds, which hide it all, move on. */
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

  /** The global number of a tile. */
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

  /** Tints a cell that an editor has painted: red where something goes. */
  mark(layer: 'road_effect' | 'terrain_effect', m: number, n: number, id: number | undefined): void {
    const { effect } = manorMapTileConfig;
    const effects = this.layer(layer);
    if (!effects) return;
    if (id !== undefined) effects.node.color = id === ManorMapRoadID.Broken ? REMOVED : PLACED;
    effects.node.opacity = MARK;
    effects.setTile(m, n, id === undefined ? 0 : this.gid(effect.road, effect.road.startID));
  }

  /** These cells, or all. */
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
        // Beyond the valley lies the sea.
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

  /** Full meadows differ a little from each other. */
  private grassAt(m: number, n: number, kinds: Kinds): number {
    const grass = manorMapTileConfig[Grass];
    const tile = findTile(grass, cornersOf(kinds, Grass));
    if (tile === undefined) return 0;
    return this.gid(grass, tile === 0 ? (m * 7 + n * 13 + ((m * n) % 5)) % 4 : tile);
  }

  paintRoads({ mMin, nMin, mMax, nMax }: IsoRect): void {
    const [road, joints] = [this.layer('road'), this.layer('road_joint')];
    // The lines of a joint look at the joints around it.
    for (let m = mMin - 2; m <= mMax + 1; m++) {
      for (let n = nMin - 2; n <= nMax + 1; n++) {
        road?.setTile(m, n, this.roadTile(m, n));
        joints?.setTile(m, n, this.jointTile(m, n));
      }
    }
  }

  /** Whether roads meet all around the lower corner of the cell. */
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

  /** Wild trees that stand there go. */
  fellTrees(areas: readonly IsoRect[]): void {
    const { map } = this;
    const cells = cellsOf(areas);
    for (const item of map.getItems().values())
      if (item.state === ManorMapItemState.Cannot && cells.has(item.id)) map.removeItem(item);
  }

  /** The land that the farmer has opened, or is opening. */
  get openedLand(): IsoRect[] {
    const { beenExpandLand, expandingLand } = this.map.land;
    return [...beenExpandLand.values(), ...[...expandingLand.values()].map((one) => one.expansion)].map(rectOf);
  }

  /** Those that nobody planted. */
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

/** The corners that have this kind of ground. */
function cornersOf(kinds: Kinds, kind: number): string {
  let parts = '';
  for (let i = 0; i < CORNERS.length; i++) if (kinds[i] === kind) parts += CORNERS[i]!;
  return parts;
}

const isRoad = (id: number | undefined): boolean => id !== undefined && id > BuildingID.CobbledRoad - 1;
