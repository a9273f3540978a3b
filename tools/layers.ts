// The rooms of the house and their floors, from the ground up. Code uses its own room and those on the floors below it.
// The linter and the build both hold imports to this list; ARCHITECTURE.md explains it.

import path from 'node:path';

const root = path.resolve(import.meta.dirname, '..');

enum Floor {
  Library,
  Engine,
  /** What any game needs, and the player's data. */
  Ground,
  /** Hosts, connection, tables, and what several screens share. */
  Services,
  /** Login and start-up. */
  Start,
  /** The messages themselves, which load with the login. */
  Messages,
  /** The farm's models, which the login needs. */
  FarmModels,
  Screens,
  /** The farm's screens load last, when the player goes there. */
  FarmScreens,
  Prefabs,
  /** Server, tools and measurements: nothing of the client knows them. */
  Outside,
}

/** What hears the server from the login on, and the card rules. */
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

/** First match counts. A room is a bundle of its own, unless it is listed in FIRST_LOAD. */
const ROOMS: readonly (readonly [files: RegExp, room: string, floor: Floor])[] = [
  // What the renderer would load for a page without a scene layer of its own.
  [/^node_modules\/pixi\.js\/lib\/(accessibility|dom|events)\//, 'spare', Floor.Library],
  [/^node_modules\/pixi\.js\/lib\/environment-\w+\/\w+All\.mjs$/, 'spare', Floor.Library],
  [/^node_modules\/(pixi\.js|@pixi)\//, 'renderer', Floor.Library],
  [/^node_modules\//, 'library', Floor.Library],
  [/^engine\//, 'engine', Floor.Engine],

  // What client and server call by the same name.
  [/^protocol\/(cards|calendar|games|items|numbers)\.ts$/, 'ground', Floor.Ground],
  [/^client\/(framework|core|kit)\//, 'ground', Floor.Ground],
  [/^client\/src\/framework\/(singleton|utils|sdk\/base)\//, 'ground', Floor.Ground],
  [/^client\/bundles\.ts$/, 'ground', Floor.Ground],

  [
    /^client\/src\/framework\/sdk\/(otherHosts\.ts|.+\/impls\/(android|ios|ksong|mini-game|qq|runtime|web-qq|wechat)\/)/,
    'hosts',
    Floor.Screens,
  ],
  [/^client\/src\/framework\/sdk\/ad\/(grid|splash)\/impls\//, 'hosts', Floor.Screens],
  [
    /^client\/src\/(framework|net|config|generated|gameJson|common|system|gameUi\/login\/data)\//,
    'services',
    Floor.Services,
  ],
  [/^(client\/src\/(boot|gameUi)\/|client\/src\/main\.ts$|index\.html$)/, 'start', Floor.Start],

  [/^protocol\//, 'gameProto-src', Floor.Messages],
  // The map comes with the farm's screens.
  [/^client\/src\/manor\/core\/(?!map\/)/, 'manorCore-src', Floor.FarmModels],
  [/^client\/src\/manor\//, 'manorOther-src', Floor.FarmScreens],
  [TABLE_MODEL, 'room-src', Floor.Screens],
  // What shows the table comes with its prefabs.
  [/^client\/room\//, 'room-views', Floor.Screens],
  [/^client\/(hall|activity|shop)\//, '$1-src', Floor.Screens],

  [/^client\/forServer\//, 'server', Floor.Outside],
  [/^client\/outside\.ts$/, 'outside', Floor.Screens],

  // The lists of pictures are read by the build alone.
  [/^assets\/[^/]+\/art\.ts$/, 'art', Floor.Outside],
  [/^assets\/([^/]+)\//, '$1', Floor.Prefabs],
  // How the play effects move: for the game as for their picture.
  [/^art\/look\/moves\.ts$/, 'room-coreAssets', Floor.Prefabs],
  [/^generated\/figures\/([^/]+)\.json$/, '$1', Floor.Prefabs],
  [/^art\//, 'art', Floor.Outside],
  [/^server\//, 'server', Floor.Outside],
  [/^(tools\/|vite\.config\.ts$)/, 'tools', Floor.Outside],
  [/^e2e\//, 'e2e', Floor.Outside],
  [/^bench\//, 'bench', Floor.Outside],
];

const FIRST_LOAD = new Set(['renderer', 'library', 'engine', 'ground', 'services', 'start']);

/** The room that a file stands in. */
export function placeOf(id: string): string {
  const file = path.relative(root, id.replace(/[?#].*$/, '').replace(/^\0/, ''));
  for (const [pattern, room] of ROOMS) {
    const match = pattern.exec(file);
    if (match) return room.replace('$1', match[1] ?? '');
  }
  return 'library';
}

function floorOf(room: string): Floor {
  const listed = ROOMS.find(([, name]) => name === room);
  return listed?.[2] ?? (room.endsWith('-src') ? Floor.Screens : Floor.Prefabs);
}

export function mayUse(user: string, used: string): boolean {
  if (user === used || used === 'library') return true;
  // The measurements compare the scene layer with the bare renderer.
  if (used === 'renderer') return ['engine', 'library', 'bench', 'spare'].includes(user);
  if (used === 'spare') return user === 'renderer';
  if (used === 'room-src' && user === 'room-views') return true;
  const [above, below] = [floorOf(user), floorOf(used)];
  // Prefabs are put together from each other, and what stands outside may look at everything.
  if (above === below) return above === Floor.Prefabs || above === Floor.Outside;
  return below < above;
}

/** The chunk that a module goes into: one for each bundle. */
export function chunkOf(id: string): string {
  const room = placeOf(id);
  return FIRST_LOAD.has(room) ? 'main' : room;
}
