export enum ReactiveType {
  None,
  /** A deep proxy. */
  General,
  /** A shallow proxy. */
  Shallow,
  Val,
  Computed,
  /** An object with reactive properties. */
  Legacy,
  /** Never to be made reactive. */
  KeepRaw,
}

export enum ReactiveTriggerType {
  Add,
  Modify,
  Delete,
  Clear,
}
