/** The kind of a layer; it picks the layer's band of z-orders. */
export enum UIType {
  None = 0,
  Scene = 1,
  Panel = 2,
  Dialog = 3,
}

/** By their group, layers are found and closed together. */
export enum UIGroup {
  None = 0,
}

/** What a tap on a mask does. @outside */
export enum UIMaskClickType {
  None = 0,
  Block = 1,
  Close = 2,
}
