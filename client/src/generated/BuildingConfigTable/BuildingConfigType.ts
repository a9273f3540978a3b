import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** Categories of the building table. */
export enum BuildType {
  House = 1,
  Farming,
  Factory,
  /** Decorations, ground and roads. */
  Trimming,
  Community,
  Special,
}

/** Kinds of decorations; the others have none. */
export enum ManorMapItemSubType {
  Terrain = 1,
  SidWalk,
  HighWay,
  Trees,
  Flowers,
  Decoration,
}

/** A building, a decoration or a kind of ground. */
export class BuildingConfigType extends rowType({
  id: column.number,
  buildType: column.number,
  typeName: column.text,
  secondarySubtype: column.number,
  secondarySubtypeName: column.text,
  /** The building, as everybody names it. */
  type: column.number,
  name: column.text,
  /** 1: the farm comes with it. */
  autoBuild: column.number,
  buildNum: column.number,
  buidIcon: column.text,
  unlock: column.number,
  lockLevel: column.number,
  /** Who moves in. */
  population: column.number,
  /** How many more may live on the farm. */
  populationCeiling: column.number,
  /** 1 on land only, 2 on water only. */
  terrainRestrictions: column.number,
  moving: column.text,
  highway: column.number,
  repair: column.number,
  freeAcceleration: column.number,
  aestheticValue: column.number,
  /** Where the farm's own buildings stand at first. */
  coordinate: column.numbers,
  /** Cells: along n and along m, the other way round for a turned building. */
  specifications: column.numbers,
  sell: column.items,
  /** What a community building takes besides. */
  additionalMaterials: column.items,
}) {}
