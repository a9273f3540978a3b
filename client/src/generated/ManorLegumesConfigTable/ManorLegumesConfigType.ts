import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class ManorLegumesConfigType extends rowType({
  id: column.number,
  /** 1 titles of the card game, 2 ranks. */
  additionType: column.number,
  /** The title or the rank. */
  typeParameter: column.number,
  typeIcon: column.text,
  typeName: column.text,
  /** On top of the farm's income, in hundredths of a percent. */
  additionRatio: column.number,
  additionValue: column.number,
}) {}
