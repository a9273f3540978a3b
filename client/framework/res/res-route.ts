import type { Asset, Class } from '#engine';

/** The route of one asset (`path`), or of several assets of one type (`paths`). */
export interface AssetRoute<T extends Asset = Asset> {
  readonly bundle: string;
  readonly path: string;
  readonly paths?: readonly string[];
  readonly type?: Class<T> | undefined;
}

/** The route of all assets in a folder, or of those of one type. */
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
  /** File extension with its dot, for a URL that doesn't end in one. */
  readonly ext?: string;
}

export type AnyRoute = AssetRoute | DirRoute | SceneRoute | BundleRoute | RemoteRoute;

/** A file or folder of the route tree. Works as every kind of route. */
export interface RouteNode<T extends Asset = Asset> extends AssetRoute<T>, SceneRoute, BundleRoute {
  readonly dir: string;
  /** Type of the asset under this path; known once the bundle is loaded. */
  readonly type: Class<T> | undefined;
  /** The route of this folder, or of one inside it. */
  intoDir(...segments: string[]): DirRoute;
  intoDir<K extends Asset>(type: Class<K>, ...segments: string[]): DirRoute<K>;
  /** The route of an asset in this folder whose name is only known at run time. */
  intoRes<K extends Asset>(type: Class<K>, ...segments: string[]): AssetRoute<K> & Partial<SceneRoute>;
}
