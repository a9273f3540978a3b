// Generates the buildings of the farm: residents, maximum number, cost and required level.

import type { ItemPair } from '#client/framework/config/ConfigType.ts';
import { BuildingID as B } from '#client/src/generated/BuildingConfigTable/BuildingID.ts';
import type { ConfigRows } from '#client/src/generated/configTypes.ts';
import { cellsOf } from '../../art/look/farm/catalog.ts';
import { COMMUNITY, FLOWERS, GROUND, HOUSES, ORNAMENTS, OWN, SHARED, SPECIALS, TREES, WORKS } from './buildingList.ts';

type Building = ConfigRows['cfg_building'];
type Band = ConfigRows['cfg_formation'];

const MONEY = 10000;
const BEANS = 50;
const GOLD = 10003;
const PLANS = 14005;
const LAST_LEVEL = 46;

const TYPES = { 1: '房屋', 2: '耕种', 3: '工厂', 4: '装饰物', 5: '社区建筑', 6: '特殊' } as const;
const SUB_TYPES: Readonly<Record<number, string>> = {
  1: '地形',
  2: '人行道',
  3: '公路',
  4: '树木',
  5: '花卉',
  6: '摆件',
};

/** Rounds to two digits. `rising` and `even` interpolate between two amounts, exponentially and linearly. */
const easy = (amount: number): number => {
  const unit = Math.max(1, 10 ** (Math.floor(Math.log10(amount)) - 1));
  return Math.round(amount / unit) * unit;
};
const rising = (from: number, to: number, part: number): number => (part === 1 ? to : easy(from * (to / from) ** part));
const even = (from: number, to: number, part: number): number => Math.round(from + (to - from) * part);

const DECORATIONS = [
  [4, TREES],
  [5, FLOWERS],
  [6, ORNAMENTS],
] as const;
const WATER_PLANTS: readonly number[] = [B.WaterLilyOne, B.WaterLilyTwo];

// ---- the building table

const PLAIN = {
  buildType: -1 as number,
  typeName: '-1' as string,
  secondarySubtype: -1,
  secondarySubtypeName: '-1',
  autoBuild: 0,
  buildNum: -1,
  buidIcon: '-1',
  unlock: -1,
  lockLevel: -1,
  population: -1,
  populationCeiling: -1,
  terrainRestrictions: 1,
  moving: '-1',
  highway: -1,
  repair: -1,
  freeAcceleration: -1,
  aestheticValue: -1,
  coordinate: [] as readonly number[],
  specifications: [1, 1] as readonly number[],
  sell: [] as readonly ItemPair[],
  additionalMaterials: [] as readonly ItemPair[],
};

function row(
  id: number,
  type: number,
  name: string,
  buildType: keyof typeof TYPES | -1,
  more: Partial<typeof PLAIN> = {},
): Building {
  const [m, n] = cellsOf(type);
  const subType = more.secondarySubtype ?? -1;
  const {
    buildType: _none,
    typeName: _unnamed,
    secondarySubtype: _sub,
    secondarySubtypeName: _subName,
    ...rest
  } = PLAIN;
  return {
    id,
    buildType,
    typeName: buildType === -1 ? '-1' : TYPES[buildType],
    secondarySubtype: subType,
    secondarySubtypeName: SUB_TYPES[subType] ?? '-1',
    type,
    name,
    ...rest,
    specifications: [n, m],
    ...more,
  };
}

/** Three to five building materials; larger buildings need more. */
const materialsOf = (index: number): ItemPair[] =>
  [14006, 14007, 14008, 14009, 14010].slice(0, 3 + Math.floor(index / 5)).map((id) => [id, even(1, 14, index / 14)]);

export function buildings(): Building[] {
  let id = 0;
  const next = (...rest: [number, string, keyof typeof TYPES, Partial<typeof PLAIN>?]): Building => row(++id, ...rest);
  return [
    row(-1, 9997, '空', -1, { terrainRestrictions: -1 }),
    ...SHARED.map(([type, , name]) => row(-1, type, name, -1, { terrainRestrictions: -1 })),
    ...OWN.map(([type, , name, buildType, more]) => next(type, name, buildType, more)),
    ...HOUSES.map(([type, , name, population], i) =>
      next(type, name, 1, { buildNum: 6, population, freeAcceleration: i === 0 ? 2 : -1 }),
    ),
    ...SPECIALS.map(([type, , name]) => next(type, name, 6, { buildNum: 1, freeAcceleration: 1 })),
    ...WORKS.map(([type, , name, buildType, levels]) => next(type, name, buildType, { buildNum: levels.length })),
    ...COMMUNITY.map(([type, , name], i) =>
      next(type, name, 5, {
        buildNum: 1,
        populationCeiling: rising(130, 2250, i / 14),
        additionalMaterials: materialsOf(i),
      }),
    ),
    ...GROUND.map(([type, , name]) =>
      next(type, name, 4, { secondarySubtype: Math.floor(type / 1000) - 20, terrainRestrictions: -1 }),
    ),
    ...DECORATIONS.flatMap(([secondarySubtype, rows]) =>
      rows.map(([type, , name], i) =>
        next(type, name, 4, {
          secondarySubtype,
          aestheticValue: even(2, 36, i / 16),
          sell: [[MONEY, rising(100, 1800, i / 16)]],
          ...(WATER_PLANTS.includes(type) && { terrainRestrictions: 2 }),
        }),
      ),
    ),
  ];
}

// ---- conditions for the next building of a kind

/** Residents required for the n-th field, from the seventh on. */
const FIELD_PEOPLE: readonly (readonly [field: number, people: number])[] = [
  [7, 10],
  [12, 90],
  [17, 260],
  [22, 510],
  [27, 930],
  [32, 1880],
  [37, 3380],
  [42, 5280],
  [47, 7630],
];
function fieldPeople(field: number): number {
  const after = FIELD_PEOPLE.findIndex(([one]) => one >= field);
  const [to, most] = FIELD_PEOPLE[after]!;
  const [from, least] = FIELD_PEOPLE[after - 1] ?? [to - 1, most];
  return field < 7 ? -1 : Math.round((least + ((most - least) * (field - from)) / (to - from)) / 10) * 10;
}

const band = (
  buildingId: number,
  cntRange: readonly [number, number],
  needManorLv: number,
  more: Partial<Omit<Band, 'id' | 'type'>> = {},
): Omit<Band, 'id'> => ({
  type: 1,
  buildingId,
  cntRange,
  needManorLv,
  needPeople: -1,
  needPeopleUp: -1,
  buildTime: -1,
  exp: 0,
  buildCash: [],
  goldCash: [],
  ...more,
});

const MINUTE = 60;
/** Cost in money, interpolated between the first and the last building of a kind. */
const paid = (part: number, from: number, to: number): ItemPair[] => [[MONEY, rising(from, to, part)]];

const LAND: readonly (readonly [
  from: number,
  to: number,
  level: number,
  plans: number,
  money: number,
  beans: number,
  gold: number,
])[] = landBands();

/** 37 price ranges for plots of land, interpolated between three known ones. */
function landBands(): [number, number, number, number, number, number, number][] {
  const starts = Array.from({ length: 37 }, (_, i) =>
    i <= 6 ? [1, 3, 5, 7, 8, 10, 12][i]! : even(15, 191, (i - 7) / 29),
  );
  return starts.map((from, i) => {
    const to = i === 36 ? 199 : starts[i + 1]! - 1;
    const early = i <= 6;
    const part = early ? i / 6 : (i - 6) / 30;
    const pick = (a: number, b: number, c: number, round = easy): number =>
      i === 0 ? a : i === 6 ? b : i === 36 ? c : round(early ? a * (b / a) ** part : b * (c / b) ** part);
    return [
      from,
      to,
      early ? even(10, 15, part) : even(15, 46, part),
      early ? (i < 3 ? 1 : 2) : even(2, 5, part),
      pick(10, 520, 11630),
      pick(60_000, 1_620_000, 36_720_000),
      pick(30, 110, 1420),
    ];
  });
}

export function bands(): Band[] {
  const all: Omit<Band, 'id'>[] = [
    ...Array.from({ length: LAST_LEVEL }, (_, i) =>
      band(B.Farmland, i === 0 ? [1, 2] : [i + 2, i + 2], i + 1, { needPeople: fieldPeople(i + 2), exp: i + 1 }),
    ),
    ...HOUSES.flatMap(([type], i) =>
      [0, 1, 2].map((step) =>
        band(type, [step * 2 + 1, step * 2 + 2], 6 + i * 3 + step, {
          buildTime: i === 0 ? MINUTE : Math.round(rising(3, 480, i / 14)) * MINUTE,
          exp: rising(2, 600, i / 14),
          buildCash: i === 0 ? [[MONEY, 10]] : paid((i - 1 + step / 3) / 14, 60, 26_000),
          needPeople: i < 6 ? -1 : rising(460, 6400, (i - 6) / 8),
        }),
      ),
    ),
    ...WORKS.flatMap(([type, , , , levels]) =>
      levels.map((level, i) =>
        band(type, [i + 1, i + 1], level, {
          buildTime: Math.round(rising(2, 300, (level - 8) / 34)) * MINUTE,
          exp: rising(10, 900, (level - 8) / 34),
          buildCash: paid((level - 8) / 34, 50, 18_000),
        }),
      ),
    ),
    ...SPECIALS.map(([type, , , level]) =>
      band(type, [1, 1], level, { buildTime: level * MINUTE, exp: level * 2, buildCash: [[MONEY, level * 10]] }),
    ),
    ...COMMUNITY.map(([type], i) =>
      band(type, [1, 1], even(9, 44, i / 14), {
        buildTime: Math.round(rising(5, 720, i / 14)) * MINUTE,
        exp: rising(20, 1500, i / 14),
        buildCash: paid(i / 14, 100, 30_000),
      }),
    ),
    ...GROUND.map(([type, , , level]) => band(type, [1, 2000], level)),
    ...DECORATIONS.flatMap(([, rows]) =>
      rows.map(([type], i) =>
        band(type, [1, 2000], even(1, 42, i / 16), {
          buildCash: [
            [MONEY, rising(200, 3600, i / 16)],
            [BEANS, rising(10_000, 2_000_000, i / 16)],
          ],
        }),
      ),
    ),
    ...LAND.map(([from, to, level, plans, money, beans, gold]) =>
      band(-1, [from, to], level, {
        buildTime: Math.round(rising(5, 480, (level - 10) / 36)) * MINUTE,
        exp: rising(5, 400, (level - 10) / 36),
        buildCash: [
          [PLANS, plans],
          [MONEY, money],
          [BEANS, beans],
        ],
        goldCash: [[GOLD, gold]],
      }),
    ),
  ];
  return all.map((one, i) => ({ id: i + 1, ...one, type: one.buildingId === -1 ? 2 : 1 }));
}

// ---- places in the factories

/** The first three troughs of each animal farm are free. */
export const troughs = (): ConfigRows['cfg_animalBuy'][] =>
  (
    [
      [10011, '鸡', 12001],
      [10009, '奶牛', 12002],
      [10012, '绵羊', 12003],
    ] as const
  ).flatMap(([animalType, animalName, animal], farm) =>
    [0, 0, 0, 8, 12, 16].map((gold, i) => ({
      id: farm * 6 + i + 1,
      animalType,
      animalName,
      buyId: i + 1,
      price: gold ? [[GOLD, gold] as const] : [],
      buyIcon: gold ? animal : -1,
    })),
  );

export const factoryPlaces = (): ConfigRows['cfg_ManorFacPos'][] =>
  WORKS.filter(([, , , buildType]) => buildType === 3).flatMap(([productId], factory) =>
    [0, 0, 0, 8, 12, 16].map((gold, i) => ({
      id: factory * 6 + i + 1,
      productId,
      positionId: i + 1,
      currency: gold ? [[GOLD, gold] as const] : [],
    })),
  );
