import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** Categories of the building table. */
export enum BuildType {
  House = 1,
  Farming,
  Factory,
  /** Includes ground and roads. */
  Trimming,
  Community,
  Special,
}

/** Subtypes of `BuildType.Trimming`. */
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
  /** The `BuildingID`. */
  type: column.number,
  name: column.text,
  /** 1: every farm has it from the start. */
  autoBuild: column.number,
  buildNum: column.number,
  buidIcon: column.text,
  unlock: column.number,
  lockLevel: column.number,
  /** Number of people who move in. */
  population: column.number,
  /** How much it raises the farm's population limit. */
  populationCeiling: column.number,
  /** 1: only on land, 2: only on water. */
  terrainRestrictions: column.number,
  moving: column.text,
  highway: column.number,
  repair: column.number,
  freeAcceleration: column.number,
  aestheticValue: column.number,
  /** Initial position, for buildings that every farm has. */
  coordinate: column.numbers,
  /** Size in cells along n and m; swapped if the building is turned. */
  specifications: column.numbers,
  sell: column.items,
  /** Further materials that a community building needs. */
  additionalMaterials: column.items,
}) {}
