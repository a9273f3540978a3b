import { column, rowType } from '../../../framework/config/ConfigType.ts';

/** The levels at which the lucky house weighs its prizes anew. No table holds them: the server weighs. @outside */
export class LuckyHouseWeightConfigType extends rowType({ manorLevel: column.number }) {}
