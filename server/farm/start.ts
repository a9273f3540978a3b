// A new farm: what the player finds on the first visit.

import { BuildingID } from '#client/forServer/tables.ts';
import { type Building, cellKey } from './land.ts';
import { BUILDINGS } from './tables.ts';

type Cells = readonly (readonly [m: number, n: number])[];

/** Decoration for a new farm. The player builds the fields. */
const PLACED: Partial<Record<BuildingID, Cells>> = {
  [BuildingID.HouseOne]: [[82, 70]],
  [BuildingID.AppleTree]: [
    [78, 62],
    [79, 61],
  ],
  [BuildingID.CherryTree]: [
    [82, 62],
    [88, 70],
  ],
  [BuildingID.LushTreeTwo]: [
    [78, 70],
    [86, 61],
  ],
  [BuildingID.SunFlower]: [
    [80, 68],
    [81, 68],
  ],
  [BuildingID.Rose]: [
    [88, 65],
    [88, 67],
  ],
};

const line = (length: number, at: (i: number) => readonly [number, number]): Cells =>
  Array.from({ length }, (_, i) => at(i));
/** Roads along the fields, and between the house and the warehouse. */
const ROADS: Cells = [...line(12, (i) => [83, 61 + i]), ...line(6, (i) => [84 + i, 69])];

export const firstBuildings = (): Building[] => [
  // House and warehouse stand where the config table says.
  ...[...BUILDINGS.values()]
    .filter(({ autoBuild }) => autoBuild === 1)
    .map(({ type, coordinate: [m = 0, n = 0] }) => ({ id: type, m, n })),
  ...Object.entries(PLACED).flatMap(([id, cells]) => cells.map(([m, n]) => ({ id: Number(id), m, n }))),
];

export const firstRoads = (): Record<string, number> =>
  Object.fromEntries(ROADS.map(([m, n]) => [cellKey(m, n), BuildingID.DirtyRoad]));
