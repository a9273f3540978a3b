// Which code belongs to which bundle, and what each may use at run time.
import path from 'node:path';
import type { Plugin } from 'vite';

const root = path.resolve(import.meta.dirname, '..');

/** First match counts. */
const PLACES: readonly (readonly [RegExp, string])[] = [
  // What the renderer would load for a page without a scene layer of its own.
  [/^node_modules\/pixi\.js\/lib\/(accessibility|dom|events)\//, 'spare'],
  [/^node_modules\/pixi\.js\/lib\/environment-\w+\/\w+All\.mjs$/, 'spare'],
  [/^node_modules\/(pixi\.js|@pixi)\//, 'renderer'],
  [/^node_modules\//, 'library'],
  [/^client\/engine\//, 'engine'],
  [/^client\/protocol\//, 'gameProto-src'],
  // The map comes with the farm's screens, not with the models that the login needs.
  [/^client\/src\/manor\/core\/(?!map\/)/, 'manorCore-src'],
  [/^client\/src\/manor\//, 'manorOther-src'],
  [/^client\/(room|hall|activity|shop)\//, '$1-src'],
  [
    /^client\/src\/framework\/sdk\/(otherHosts\.ts|.+\/impls\/(android|ios|ksong|mini-game|qq|runtime|web-qq|wechat)\/)/,
    'hosts',
  ],
  [/^client\/src\/framework\/sdk\/ad\/(grid|splash)\/impls\//, 'hosts'],
  [/^(client\/|index\.html$)/, 'main'],
  [/^assets\/([^/]+)\//, '$1'],
  // How the play effects move: for the game as for their picture.
  [/^art\/look\/moves\.ts$/, 'room-coreAssets'],
  [/^generated\/figures\/([^/]+)\.json$/, '$1'],
  [/^(art|server|tools|e2e|bench)\//, '$1'],
];

/** These load with the page and share one chunk. */
const FIRST = new Set(['renderer', 'library', 'engine', 'main']);

export function placeOf(id: string): string {
  const file = path.relative(root, id.replace(/[?#].*$/, '').replace(/^\0/, ''));
  for (const [pattern, place] of PLACES) {
    const match = pattern.exec(file);
    if (match) return place.replace('$1', match[1] ?? '');
  }
  return 'library';
}

const isScript = (place: string): boolean => place.endsWith('-src');
const isAsset = (place: string): boolean =>
  !isScript(place) &&
  !FIRST.has(place) &&
  !['art', 'server', 'tools', 'e2e', 'bench', 'hosts', 'spare'].includes(place);

export function mayUse(user: string, used: string): boolean {
  if (user === used || used === 'library' || used === 'engine') return true;
  // The measurements compare the scene layer with the bare renderer.
  if (used === 'renderer') return ['engine', 'library', 'bench', 'spare'].includes(user);
  if (used === 'spare') return user === 'renderer';
  if (user === 'renderer' || user === 'library' || user === 'engine') return false;
  if (user === 'hosts') return used === 'main';
  // The card rules and the table rows serve client and server alike.
  if (user === 'server' || user === 'tools' || user === 'bench' || user === 'e2e') return true;
  if (isAsset(user)) return used === 'main' || isScript(used) || isAsset(used);
  if (!isScript(user)) return false;
  if (used === 'main' || used === 'gameProto-src') return true;
  // The farm's screens load last, when the player goes there.
  if (user === 'manorOther-src') return isScript(used);
  // The login loads the farm's models with the other scripts; they know none of those.
  return used === 'manorCore-src' && user !== 'gameProto-src';
}

/** The chunk that a module goes into: one for each bundle. */
export const chunkOf = (id: string): string | null => {
  const place = placeOf(id);
  return FIRST.has(place) ? 'main' : place;
};

/** Fails the build when code imports what its room may not use. Types cost nothing and are gone by then. */
export const borders = (): Plugin => ({
  name: 'borders',
  apply: 'build',
  buildEnd() {
    const crossed: string[] = [];
    for (const id of this.getModuleIds()) {
      for (const needed of this.getModuleInfo(id)?.importedIds ?? []) {
        if (!mayUse(placeOf(id), placeOf(needed))) crossed.push(`${id} must not import ${needed}`);
      }
    }
    if (crossed.length > 0) this.error(crossed.join('\n'));
  },
});
