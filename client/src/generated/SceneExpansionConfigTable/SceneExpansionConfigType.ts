import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** A plot of the farm's land. */
export class SceneExpansionConfigType extends rowType({
  id: column.number,
  /** 1: open from the start, 2: for sale, 3: never opens. */
  openingMode: column.number,
  /** Position m and n, then the size in cells along m and n. */
  expansion: column.numbers,
}) {}
