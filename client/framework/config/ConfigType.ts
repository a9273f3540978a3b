// Rows of the configuration tables. A column list defines both the type of the raw rows and the class of the row objects.

/** The property under which a row object keeps its raw row. */
export const ConfigProp: unique symbol = Symbol('ConfigProp');

/** A row as an object. Its columns read and write the raw row, which is shared. */
export class ConfigType<Row extends object = object> {
  readonly [ConfigProp]: Row;

  constructor(row: Row) {
    this[ConfigProp] = row;
  }
}

/** The raw row of a row type, as read from the file. All readers share it, so it must not be changed. */
export type RowOf<Type> = Readonly<Omit<Type, typeof ConfigProp>>;

/** An item and its amount. */
export type ItemPair = readonly [itemId: number, count: number];

/** The kinds of columns, with an example value for their type. -1 or "-1" means none. */
export const column = {
  number: 0,
  text: '',
  numbers: [] as readonly number[],
  texts: [] as readonly string[],
  /** A cost, a price or a reward. */
  items: [] as readonly ItemPair[],
  /** Inclusive at both ends. */
  range: [0, 0] as readonly [low: number, high: number],
  item: [0, 0] as ItemPair,
} as const;

type Loose<T> = T extends number ? number : T extends string ? string : T;
type Row<Columns> = { -readonly [Name in keyof Columns]: Loose<Columns[Name]> };

/** Creates the base class for one table's rows, with a property for each column. */
export function rowType<Columns extends object>(
  columns: Columns,
): (new (row: RowOf<Row<Columns>>) => ConfigType & Row<Columns>) & { readonly columns: Columns } {
  class Type extends ConfigType<Record<string, unknown>> {
    static readonly columns = columns;
  }
  for (const name of Object.keys(columns)) {
    Object.defineProperty(Type.prototype, name, {
      get(this: Type) {
        return this[ConfigProp][name];
      },
      set(this: Type, value: unknown) {
        this[ConfigProp][name] = value;
      },
      configurable: true,
      enumerable: true,
    });
  }
  return Type as never;
}
