// The skins that players wear: frame, clock, bubble and card face.

import { DRESS_UP, SEASON_DRESS } from '#client/forServer/tables.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { cardsOf } from '../calls/membership.ts';
import { award } from '../goods.ts';
import { hasHero, PACKS } from '../heroes.ts';
import type { Player } from '../player.ts';
import { seasonAt } from '../seasons/season.ts';

declare global {
  interface AccountSections {
    /** Type of skin → the one in use; 0 or missing for the default. */
    worn: Record<number, number>;
    /** Classic games played in the season. */
    seasonGames: { season: number; games: number };
  }
}

type WornSkin = NonNullable<MessageFields<'common', 'S2C_USE_SKIN'>['uSkinInfo']>[number];
type Skin = AccountSections['wardrobe']['skins'][number];

const { Border, Clock, Bubble, PokerFace } = GoodKind;
/** Classic games needed for the season's frame, clock and bubble. */
const SEASON_GAMES = [10, 100, 50];

const MEMBERS_FACE = { type: PokerFace, id: 6000 };
/** Skins that come with the month card and the season card while they are active. */
const LENT: Readonly<Record<number, readonly { type: number; id: number }[]>> = {
  1: [
    { type: Border, id: 100 },
    { type: Clock, id: 200 },
    { type: Bubble, id: 300 },
  ],
  2: [
    { type: Border, id: 101 },
    { type: Clock, id: 201 },
    { type: Bubble, id: 301 },
  ],
};
/** Players who have paid this many yuan in total own a frame for good. */
const PAID = 6;
const PAYERS_FRAME: Skin = { type: Border, id: 125, end: 0 };
/** For players with the cards of all heroes. */
const HEROES_FRAME: Skin = { type: Border, id: 122, end: 0 };

/** Temporary skin → its permanent version. */
export const FOR_EVER: Readonly<Record<number, number>> = { 124: 123, 316: 315 };

export const TYPES = [...DRESS_UP.keys()];

/** The skins that the player owns now. */
export function ownedSkins(player: Player): Skin[] {
  const now = player.server.clock.now();
  const own = player.data('wardrobe').skins.filter(({ end }) => end === 0 || end > now);
  if (player.data('payments').yuan >= PAID) own.push(PAYERS_FRAME);
  if (PACKS.every((hero) => hasHero(player, hero))) own.push(HEROES_FRAME);
  return [...own, ...lentByCards(player)];
}

/** The skins lent by the active member cards. */
function lentByCards(player: Player): Skin[] {
  const cards = cardsOf(player);
  const end = Math.max(0, ...cards.map((card) => card.end));
  const lent = cards.flatMap((card) => (LENT[card.vlevel] ?? []).map((skin) => ({ ...skin, end: card.end })));
  return end > 0 ? [...lent, { ...MEMBERS_FACE, end }] : [];
}

export const owns = (player: Player, type: number, id: number): boolean =>
  id === 0 || ownedSkins(player).some((skin) => skin.type === type && skin.id === id);

/** The skins in use. Expired ones are left out, unless the player now has the permanent version. */
export function wornBy(player: Player): WornSkin[] {
  const worn = player.data('worn');
  return TYPES.map((type) => {
    const chosen = worn[type] ?? 0;
    return { type, skinId: [chosen, FOR_EVER[chosen] ?? 0].find((id) => owns(player, type, id)) ?? 0 };
  });
}

export const borderOf = (player: Player): number =>
  wornBy(player).find(({ type }) => type === Number(Border))?.skinId ?? 0;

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

/** Classic games that the skin takes this season; 0 if it can't be earned by playing. */
export function gamesFor(player: Player, type: number, id: number): number {
  const kind = SEASON_DRESS[seasonGames(player).season - 1]?.indexOf(id) ?? -1;
  return kind === type - 1 ? SEASON_GAMES[kind]! : 0;
}

/** Counts a classic game towards this season's skins. */
export function playForSeason(player: Player): void {
  const played = seasonGames(player);
  played.games++;
  SEASON_DRESS[played.season - 1]?.forEach((id, kind) => {
    const type = kind + 1;
    if (played.games >= SEASON_GAMES[kind]! && !owns(player, type, id)) award(player, [{ id, num: 1, type }]);
  });
}

/** The skins of a bot, always the same for the same uid. */
export function dressOf(uid: number): WornSkin[] {
  return TYPES.slice(0, 3).map((type, index) => {
    const ids = [...DRESS_UP.get(type)!.rows.keys()].map(Number);
    const choice = Math.floor(uid / 7 ** (index + 1)) % (ids.length * 2);
    return { type, skinId: ids[choice] ?? 0 };
  });
}
