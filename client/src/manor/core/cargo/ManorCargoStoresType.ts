/** What the station counts in a day. */
export enum countDataType {
  /** Waits for an order that were skipped by video. */
  videoRefresh = 3,
}
