// The tree of asset routes, `R`. Reading any name on it returns a bundle, folder or file, which is created on first use and
// then cached.

import {
  Asset,
  type AssetInfo,
  BitmapFont,
  type Class,
  ParticleAsset,
  SceneAsset,
  SkeletonData,
  SpriteAtlas,
  SpriteFrame,
  Texture,
  TiledMapAsset,
} from '#engine';
import { logger } from '#engine/log.ts';
import { pathUtils } from '../shared/path.ts';
import { isFunction, isSubClass } from '../shared/utils/type-tests.ts';
import { res } from './res-root.ts';
import type { AssetRoute, DirRoute, RouteNode, SceneRoute } from './res-route.ts';

const log = logger('assets');

/** A tree without declared names. The generated types list the names that exist. */
export interface RouteTree {
  readonly [name: string]: RouteTree & RouteNode;
}

/** Asset types that may share one path, preferred first. */
const SAME_NAME: readonly Class<Asset>[] = [
  SkeletonData,
  SpriteAtlas,
  SpriteFrame,
  Texture,
  TiledMapAsset,
  BitmapFont,
  ParticleAsset,
];

const isKind = (type: unknown): type is Class<Asset> => isFunction(type);

/** The asset type that a path refers to. */
function kindOf(infos: readonly AssetInfo[]): Class<Asset> | undefined {
  if (infos.length < 2) return infos[0]?.type;
  return SAME_NAME.find((kind) => infos.some((info) => isSubClass(info.type, kind))) ?? Asset;
}

function join(node: RouteNode, segments: readonly unknown[]): string {
  return pathUtils.join(node.dir, ...(segments as string[]));
}

/** Creates a missing property when it is read. Symbols are ignored: the JavaScript engine reads them itself. */
const growing = (make: (owner: object, name: string) => object): object =>
  new Proxy(Object.create(null) as object, {
    get(_, name, owner: object) {
      if (typeof name === 'symbol') return undefined;
      const made = make(owner, name);
      Object.defineProperty(owner, name, { value: made, enumerable: false });
      return made;
    },
  });

const methods = Object.create(growing((parent, name) => child(parent as RouteNode, name))) as RouteNode;
Object.defineProperties(methods, {
  intoDir: {
    value(this: RouteNode, ...given: unknown[]): DirRoute {
      const type = isKind(given[0]) ? (given.shift() as Class<Asset>) : undefined;
      const dir = given.length > 0 ? join(this, given) : this.dir;
      return type ? { bundle: this.bundle, dir, type } : { bundle: this.bundle, dir };
    },
  },
  intoRes: {
    value(this: RouteNode, type: Class<Asset>, ...segments: string[]): AssetRoute & Partial<SceneRoute> {
      const path = join(this, segments);
      if (!isSubClass(type, SceneAsset)) return { bundle: this.bundle, path, type };
      return { bundle: this.bundle, path, sceneName: pathUtils.basename(path) };
    },
  },
});

function node(bundle: string, path: string, sceneName: string, type: PropertyDescriptor): RouteNode {
  const made = Object.create(methods) as RouteNode;
  const fixed = { bundle, bundleName: bundle, path, dir: `${path}/`, sceneName };
  for (const [name, value] of Object.entries(fixed)) Object.defineProperty(made, name, { value, enumerable: true });
  return Object.defineProperty(made, 'type', { ...type, configurable: true });
}

/** The type is looked up when first read; the bundle must be loaded by then. */
const lookUp = {
  get(this: RouteNode): Class<Asset> | undefined {
    const bundle = res.getBundle(this);
    if (!bundle) {
      log.error('使用 R 的资源相关接口前请保证其资源包已经加载', `\nBundle: ${this.bundle}`, `\nPath: ${this.path}`);
      return undefined;
    }
    const value = kindOf(bundle.internal.getInfos(this.path));
    Object.defineProperty(this, 'type', { value });
    return value;
  },
};

const child = (parent: RouteNode, name: string): RouteNode => node(parent.bundle, parent.dir + name, name, lookUp);

/** Creates an empty tree; the names on its first level are bundles. */
export const createR = (): RouteTree =>
  Object.create(growing((_, bundle) => node(bundle, '', '', { value: undefined }))) as RouteTree;
