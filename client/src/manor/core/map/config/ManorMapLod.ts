/** Level of detail. */
export enum ManorMapLod {
  City,
}
