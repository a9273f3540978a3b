export enum ReactiveType {
  None,
  /** Has a deep proxy. */
  General,
  /** Has a shallow proxy. */
  Shallow,
  Val,
  Computed,
  /** Has reactive properties. */
  Legacy,
  /** Must never become reactive. */
  KeepRaw,
}

export enum ReactiveTriggerType {
  Add,
  Modify,
  Delete,
  Clear,
}
