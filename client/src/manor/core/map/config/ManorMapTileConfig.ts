// Chooses the tiles of ground, sidewalks and roads from the neighbouring cells (auto-tiling).

export enum ManorMapTerrainID {
  Default = 0,
  Grass = 21001,
  Water,
  Soil,
}

export enum ManorMapSidewalkID {
  Broken = -1,
  Default = 0,
  Stone = 22001,
  Wood,
  RedBrickFloor,
}

export enum ManorMapRoadID {
  Broken = -1,
  Default = 0,
  CobbledRoad = 23001,
  DirtyRoad,
  ConcreteRoad,
}

/** Eight edges and corners in turn, clockwise from the edge toward n - 1. */
type Wang = readonly [number, number, number, number, number, number, number, number];

export interface TileEntry {
  tileSetName: string;
  /** The tile to use when no row fits; -1 for none. */
  startID: number;
  /** Tile → the edges or corners where it continues. */
  wangsetInfo: ReadonlyMap<number, Wang>;
}

const EDGES = 'nesw';
const CORNERS = 'rblt';
const slots = (parts: string, value: number): Wang =>
  Array.from({ length: 8 }, (_, i) => {
    const part = i % 2 ? CORNERS[(i - 1) / 2]! : EDGES[i / 2]!;
    return parts.includes(part) ? value : 0;
  }) as unknown as Wang;

const table = (first: number, rows: readonly (string | null)[], value: number): TileEntry['wangsetInfo'] =>
  new Map(rows.flatMap((parts, i) => (parts === null ? [] : [[first + i, slots(parts, value)] as const])));

const plain = (startID: number, tileSetName = 'tiles'): TileEntry => ({
  tileSetName,
  startID,
  wangsetInfo: new Map(),
});

/** n: up right, e: down right, s: down left, w: up left. */
const BENDS = ['nw', 'ne', 'sw', 'es', 'nes', 'esw', 'new', 'nsw', 'e', 's', 'n', 'w', 'nesw'];
const ROAD = ['ns', 'ew', ...BENDS];
const CONCRETE = ['ns', 'ew', 'ew', 'ns', 'ns', 'ew', ...BENDS];
const GRASS = 'trbl trbl trbl trbl rbl rlt rbt blt bt rl b t l r rb rt bl lt'.split(' ');
const WATER = ['t', 'b', 'l', 'r', 'rl', 'bt', 'rlt', 'rbl', 'rbt', 'blt', 'lt', 'bl', 'rt', 'rb', null, 'rblt'];

export const manorMapTileConfig = {
  /** Highlights the cells that are being painted. */
  effect: { road: plain(76), terrain: plain(76) },
  /** The water surface below every water cell. */
  waterShader: plain(76, 'water'),
  [ManorMapSidewalkID.Stone]: plain(40),
  [ManorMapSidewalkID.Wood]: plain(41),
  [ManorMapSidewalkID.RedBrickFloor]: plain(77),
  [ManorMapRoadID.DirtyRoad]: { ...plain(42), wangsetInfo: table(42, ROAD, 1) },
  [ManorMapRoadID.ConcreteRoad]: { ...plain(57), wangsetInfo: table(57, CONCRETE, 2) },
  [ManorMapRoadID.CobbledRoad]: { ...plain(78), wangsetInfo: table(78, ROAD, 3) },
  [ManorMapTerrainID.Soil]: plain(19),
  [ManorMapTerrainID.Grass]: { ...plain(0), wangsetInfo: table(0, GRASS, 1) },
  [ManorMapTerrainID.Water]: { ...plain(24, 'water'), wangsetInfo: table(24, WATER, 1) },
  [ManorMapTerrainID.Default]: plain(-1, ''),
} as const;

/**
 * Covers the grass at a corner where four road cells meet. The concrete road also has rows for the line between its lanes.
 */
export const roadJoints: Readonly<Record<number, TileEntry>> = {
  [ManorMapRoadID.CobbledRoad]: plain(101),
  [ManorMapRoadID.DirtyRoad]: plain(102),
  [ManorMapRoadID.ConcreteRoad]: { ...plain(103), wangsetInfo: table(104, ['ns', 'ew'], 2) },
};

/** Tiles for road cells at such a corner, without the crossings and lines of narrow roads. */
export const broadRoads: Readonly<Record<number, TileEntry>> = {
  [ManorMapRoadID.ConcreteRoad]: {
    ...plain(106),
    wangsetInfo: table(
      106,
      BENDS.filter((sides) => sides.length > 1),
      2,
    ),
  },
};

/** The tile set of a road, a sidewalk or a kind of ground. */
export const tileEntryOf = (id: number): TileEntry | undefined =>
  (manorMapTileConfig as unknown as Readonly<Record<number, TileEntry>>)[id];

/** The first row that fits. Rows of roads hold the kind of road, so only zero and non-zero are compared. */
function searchTile({ wangsetInfo }: TileEntry, parts: string): number | undefined {
  const wanted = slots(parts, 1);
  for (const [tile, row] of wangsetInfo)
    if (row.every((value, i) => Boolean(value) === Boolean(wanted[i]))) return tile;
  return undefined;
}

/** Cache: a farm asks thousands of times for the same few tiles. */
const found = new WeakMap<TileEntry, Map<string, number | undefined>>();

/** The tile that continues at these edges or corners. Their letters always come in the same order. */
export function findTile(entry: TileEntry, parts: string): number | undefined {
  let tiles = found.get(entry);
  if (!tiles) found.set(entry, (tiles = new Map()));
  if (!tiles.has(parts)) tiles.set(parts, searchTile(entry, parts));
  return tiles.get(parts);
}
