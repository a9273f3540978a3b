// What players wear: frame, clock, bubble and card face.
import { DRESS_UP, SEASON_DRESS } from '../../client/hall/dressUp/dressUpTable.ts';
import type { MessageFields } from '../../client/protocol/messages.ts';
import { award } from '../goods.ts';
import type { Player } from '../player.ts';
import { seasonAt } from '../seasons/season.ts';

declare global {
  interface AccountSections {
    /** By type, what the player has put on; 0 or nothing is the plain one. */
    worn: Record<number, number>;
    /** Classic games in a season. */
    seasonGames: { season: number; games: number };
  }
}

type WornSkin = NonNullable<MessageFields<'common', 'S2C_USE_SKIN'>['uSkinInfo']>[number];
type Skin = AccountSections['wardrobe']['skins'][number];

const BORDER = 1;
/** Classic games that bring the frame of the season. */
export const GAMES_FOR_FRAME = 10;

export const TYPES = [...DRESS_UP.keys()];

/** What belongs to the player now. */
export function ownedSkins(player: Player): Skin[] {
  const now = player.server.clock.now();
  return player.data('wardrobe').skins.filter(({ end }) => end === 0 || end > now);
}

export const owns = (player: Player, type: number, id: number): boolean =>
  id === 0 || ownedSkins(player).some((skin) => skin.type === type && skin.id === id);

/** What was lent for a while falls off by itself. */
export function wornBy(player: Player): WornSkin[] {
  const worn = player.data('worn');
  return TYPES.map((type) => {
    const skinId = worn[type] ?? 0;
    return { type, skinId: owns(player, type, skinId) ? skinId : 0 };
  });
}

export const borderOf = (player: Player): number => wornBy(player).find(({ type }) => type === BORDER)?.skinId ?? 0;

export function putOn(player: Player, type: number, id: number): boolean {
  if (!TYPES.includes(type) || !owns(player, type, id)) return false;
  player.data('worn')[type] = id;
  return true;
}

export function seasonGames(player: Player): AccountSections['seasonGames'] {
  const season = seasonAt(player.server.clock.now()).number;
  const played = player.data('seasonGames');
  return played.season === season ? played : Object.assign(played, { season, games: 0 });
}

/** Counts a classic game towards the frame of the season. */
export function playForFrame(player: Player): void {
  const played = seasonGames(player);
  const frame = SEASON_DRESS[played.season - 1]?.[0];
  played.games++;
  if (frame && played.games >= GAMES_FOR_FRAME && !owns(player, BORDER, frame))
    award(player, [{ id: frame, num: 1, type: BORDER }]);
}

/** Company dresses up as well: some more, some less, and always the same way. */
export function dressOf(uid: number): WornSkin[] {
  return TYPES.slice(0, 3).map((type, index) => {
    const ids = [...DRESS_UP.get(type)!.rows.keys()].map(Number);
    const choice = Math.floor(uid / 7 ** (index + 1)) % (ids.length * 2);
    return { type, skinId: ids[choice] ?? 0 };
  });
}
