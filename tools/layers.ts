// Assigns every file to a group, and every group to a layer. Code may import from its own group and from lower layers. The
// linter and the build check every import; ARCHITECTURE.md describes the layers.

import path from 'node:path';

const root = path.resolve(import.meta.dirname, '..');

/** Lowest first. */
enum Layer {
  Library,
  Engine,
  /** What any game needs, and the player's data. */
  Ground,
  /** Hosts, connection, configuration tables, and code shared by several screens. */
  Services,
  /** Login and start. */
  Start,
  /** The message definitions, which load with the login. */
  Messages,
  /** Models of the farm, which the login needs. */
  FarmModels,
  Screens,
  /** Screens of the farm, which load when the player goes there. */
  FarmScreens,
  Prefabs,
  /** Server, tools and benchmarks. The client never imports them. */
  Outside,
}

/** The part of the card room that loads with the login: push handlers, models and card rules. */
const TABLE_MODEL = new RegExp(
  `^client/room/(${[
    'model',
    'util/(?!action/).+',
    'main/(parse|tableinfo|audioEffect)/.+',
    'main/(PokerEunm|SeatMap|cardOrder|moves|ownPlay|turn)',
    'main/poker/Poker(Attributes|Parse|Transform)',
    'main/replay/Replay(Info|Parse)',
    'main/result/act/playGfit/ResultPlayGiftCrl',
  ].join('|')})\\.ts$`,
);

/** The first match counts. Each group is a separate bundle, except those in FIRST_LOAD. */
const GROUPS: readonly (readonly [files: RegExp, group: string, layer: Layer])[] = [
  // Parts of the renderer that this project replaces with its own scene layer.
  [/^node_modules\/pixi\.js\/lib\/(accessibility|dom|events)\//, 'spare', Layer.Library],
  [/^node_modules\/pixi\.js\/lib\/environment-\w+\/\w+All\.mjs$/, 'spare', Layer.Library],
  [/^node_modules\/(pixi\.js|@pixi)\//, 'renderer', Layer.Library],
  [/^node_modules\//, 'library', Layer.Library],
  [/^engine\//, 'engine', Layer.Engine],

  // Names shared by client and server.
  [/^protocol\/(cards|calendar|games|items|numbers)\.ts$/, 'ground', Layer.Ground],
  [/^client\/(framework|core|kit)\//, 'ground', Layer.Ground],
  [/^client\/src\/framework\/(singleton|utils|sdk\/base)\//, 'ground', Layer.Ground],
  [/^client\/bundles\.ts$/, 'ground', Layer.Ground],

  [
    /^client\/src\/framework\/sdk\/(otherHosts\.ts|.+\/impls\/(android|ios|ksong|mini-game|qq|runtime|web-qq|wechat)\/)/,
    'hosts',
    Layer.Screens,
  ],
  [/^client\/src\/framework\/sdk\/ad\/(grid|splash)\/impls\//, 'hosts', Layer.Screens],
  [
    /^client\/src\/(framework|net|config|generated|gameJson|common|system|gameUi\/login\/data)\//,
    'services',
    Layer.Services,
  ],
  [/^(client\/src\/(boot|gameUi)\/|client\/src\/main\.ts$|index\.html$)/, 'start', Layer.Start],

  [/^protocol\//, 'gameProto-src', Layer.Messages],
  // The map loads with the farm's screens.
  [/^client\/src\/manor\/core\/(?!map\/)/, 'manorCore-src', Layer.FarmModels],
  [/^client\/src\/manor\//, 'manorOther-src', Layer.FarmScreens],
  [TABLE_MODEL, 'room-src', Layer.Screens],
  // The views of the table load with its prefabs.
  [/^client\/room\//, 'room-views', Layer.Screens],
  [/^client\/(hall|activity|shop)\//, '$1-src', Layer.Screens],

  [/^client\/forServer\//, 'server', Layer.Outside],
  [/^client\/outside\.ts$/, 'outside', Layer.Screens],

  // Lists of pictures, which only the build reads.
  [/^assets\/[^/]+\/art\.ts$/, 'art', Layer.Outside],
  [/^assets\/([^/]+)\//, '$1', Layer.Prefabs],
  // Animations of the play effects, used both by the game and to draw their pictures.
  [/^art\/look\/moves\.ts$/, 'room-coreAssets', Layer.Prefabs],
  [/^generated\/figures\/([^/]+)\.json$/, '$1', Layer.Prefabs],
  [/^art\//, 'art', Layer.Outside],
  [/^server\//, 'server', Layer.Outside],
  [/^(tools\/|vite\.config\.ts$)/, 'tools', Layer.Outside],
  [/^e2e\//, 'e2e', Layer.Outside],
  [/^bench\//, 'bench', Layer.Outside],
];

const FIRST_LOAD = new Set(['renderer', 'library', 'engine', 'ground', 'services', 'start']);

/** The group that a file belongs to. */
export function groupOf(id: string): string {
  const file = path.relative(root, id.replace(/[?#].*$/, '').replace(/^\0/, ''));
  for (const [pattern, group] of GROUPS) {
    const match = pattern.exec(file);
    if (match) return group.replace('$1', match[1] ?? '');
  }
  return 'library';
}

function layerOf(group: string): Layer {
  const listed = GROUPS.find(([, name]) => name === group);
  return listed?.[2] ?? (group.endsWith('-src') ? Layer.Screens : Layer.Prefabs);
}

export function mayUse(user: string, used: string): boolean {
  if (user === used || used === 'library') return true;
  // The benchmarks compare the scene layer with the bare renderer.
  if (used === 'renderer') return ['engine', 'library', 'bench', 'spare'].includes(user);
  if (used === 'spare') return user === 'renderer';
  if (used === 'room-src' && user === 'room-views') return true;
  const [above, below] = [layerOf(user), layerOf(used)];
  // Prefabs may contain each other, and tools may use each other.
  if (above === below) return above === Layer.Prefabs || above === Layer.Outside;
  return below < above;
}

/** The chunk of a module: one for each bundle. */
export function chunkOf(id: string): string {
  const group = groupOf(id);
  return FIRST_LOAD.has(group) ? 'main' : group;
}
