import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class ManorLegumesConfigType extends rowType({
  id: column.number,
  /** 1: title, 2: rank. */
  additionType: column.number,
  /** Number of the title or rank. */
  typeParameter: column.number,
  typeIcon: column.text,
  typeName: column.text,
  /** Bonus on the farm's income, in hundredths of a percent. */
  additionRatio: column.number,
  additionValue: column.number,
}) {}
