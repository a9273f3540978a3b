/** Pages of the shop. */
export enum ShopPage {
  beans,
  diamonds,
  exchange,
  props,
  dress,
  gold,
  money,
}
