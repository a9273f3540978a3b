import type { Asset, Class } from '#engine';

/** Names one asset (`path`), or several of one kind (`paths`). */
export interface AssetRoute<T extends Asset = Asset> {
  readonly bundle: string;
  readonly path: string;
  readonly paths?: readonly string[];
  readonly type?: Class<T> | undefined;
}

/** Names all assets below a folder, or those of one kind. */
export interface DirRoute<T extends Asset = Asset> {
  readonly bundle: string;
  readonly dir: string;
  readonly type?: Class<T> | undefined;
}

export interface SceneRoute {
  readonly bundle: string;
  readonly sceneName: string;
}

export interface BundleRoute {
  readonly bundleName: string;
}

export interface RemoteRoute {
  readonly url: string;
  /** The extension to load the file as, with its dot, where the address does not end in it. */
  readonly ext?: string;
}

export type AnyRoute = AssetRoute | DirRoute | SceneRoute | BundleRoute | RemoteRoute;

/** A file or folder of the route tree. It serves as every kind of route. */
export interface RouteNode<T extends Asset = Asset> extends AssetRoute<T>, SceneRoute, BundleRoute {
  readonly dir: string;
  /** The kind of asset that the bundle holds under this path; known once the bundle is loaded. */
  readonly type: Class<T> | undefined;
  /** This folder, or one below it. */
  intoDir(...segments: string[]): DirRoute;
  intoDir<K extends Asset>(type: Class<K>, ...segments: string[]): DirRoute<K>;
  /** An asset below this folder whose name comes from data. */
  intoRes<K extends Asset>(type: Class<K>, ...segments: string[]): AssetRoute<K> & Partial<SceneRoute>;
}
