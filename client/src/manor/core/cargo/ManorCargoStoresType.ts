/** What the station counts per day. */
export enum countDataType {
  /** Waiting times skipped by watching a video. */
  videoRefresh = 3,
}
