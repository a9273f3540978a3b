import { column, rowType } from '../../../framework/config/ConfigType.ts';

/**
 * Farm levels at which the prizes of the lucky house change their weights. No table uses it, since the server draws.
 * @outside
 */
export class LuckyHouseWeightConfigType extends rowType({ manorLevel: column.number }) {}
