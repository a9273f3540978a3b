import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** Farm levels at which the merchant's goods change their weights. No table uses it, since the server draws. @outside */
export class ShopWeightConfigType extends rowType({ manorLevel: column.number }) {}
