// File system and updater of a native shell. The updater compares lists of files, downloads the differences and reports its
// progress.

export enum UpdateEvent {
  NoLocalManifest = 0,
  ManifestDownloadFailed = 1,
  ManifestParseFailed = 2,
  NewVersion = 3,
  UpToDate = 4,
  Progress = 5,
  AssetUpdated = 6,
  AssetFailed = 7,
  Finished = 8,
  Failed = 9,
  DecompressFailed = 10,
}

export interface UpdateNews {
  event: UpdateEvent;
  message: string;
  assetId: string;
  downloadedFiles: number;
  totalFiles: number;
  downloadedBytes: number;
  totalBytes: number;
}

/** A file in the list. */
export interface UpdateAsset {
  path: string;
  compressed: boolean;
  size: number;
}

export interface Updater {
  /** Whether the list of installed files has been read. */
  readonly isLoaded: boolean;
  /** Folders that are searched first for files of this list. */
  readonly searchPaths: readonly string[];
  loadLocalManifest(path: string): void;
  listen(listener: ((news: UpdateNews) => void) | null): void;
  checkUpdate(): void;
  update(): void;
  downloadFailedAssets(): void;
}

export interface NativeFiles {
  readonly writablePath: string;
  exists(path: string): boolean;
  sizeOf(path: string): number;
  read(path: string): string;
  write(path: string, text: string): boolean;
  createFolder(path: string): void;
  searchPaths: readonly string[];
  createUpdater(
    folder: string,
    compare: (local: string, server: string) => number,
    verify: (path: string, asset: UpdateAsset) => boolean,
  ): Updater;
}

declare global {
  var nativeFiles: NativeFiles;
}
