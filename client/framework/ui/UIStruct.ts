/** The type of a layer decides its range of z-orders. */
export enum UIType {
  None = 0,
  Scene = 1,
  Panel = 2,
  Dialog = 3,
}

/** Layers of one group can be found and closed together. */
export enum UIGroup {
  None = 0,
}

/** What happens on a tap on the mask. @outside */
export enum UIMaskClickType {
  None = 0,
  Block = 1,
  Close = 2,
}
