import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class ManorPrivilegeConfigType extends rowType({
  privilegeId: column.number,
  /** Who grants it: 1 member cards, 2 the farm pass, 4 titles of the farm, 5 noble levels. */
  privilegeSource: column.number,
  privilegeType: column.number,
  /** A number, or a rate in hundredths of a percent. */
  effectValue: column.number,
  effectIcon: column.text,
  effectName: column.text,
  /** With "{0}" for the value. */
  effectDec: column.text,
}) {}
