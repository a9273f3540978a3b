import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** The levels at which the merchant weighs his goods anew. No table holds them: the server weighs. @outside */
export class ShopWeightConfigType extends rowType({ manorLevel: column.number }) {}
