import { column, rowType } from '../../../framework/config/ConfigType.ts';

export class ManorPrivilegeConfigType extends rowType({
  privilegeId: column.number,
  /** 1: member cards, 2: farm pass, 4: farm titles, 5: noble levels. */
  privilegeSource: column.number,
  privilegeType: column.number,
  /** A number, or a rate in hundredths of a percent. */
  effectValue: column.number,
  effectIcon: column.text,
  effectName: column.text,
  /** "{0}" stands for the value. */
  effectDec: column.text,
}) {}
