/** How much the map shows of its things. */
export enum ManorMapLod {
  City,
}
