// What players wear: frame, clock, bubble and card face.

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
    /** By type, what the player has put on; 0 or nothing is the plain one. */
    worn: Record<number, number>;
    /** Classic games in a season. */
    seasonGames: { season: number; games: number };
  }
}

type WornSkin = NonNullable<MessageFields<'common', 'S2C_USE_SKIN'>['uSkinInfo']>[number];
type Skin = AccountSections['wardrobe']['skins'][number];

const { Border, Clock, Bubble, PokerFace } = GoodKind;
/** Classic games that bring the season's frame, clock and bubble. */
const SEASON_GAMES = [10, 100, 50];

const MEMBERS_FACE = { type: PokerFace, id: 6000 };
/** What the cards for a month and for a season lend besides. */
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
/** Yuan that bring a frame for ever. */
const PAID = 6;
const PAYERS_FRAME: Skin = { type: Border, id: 125, end: 0 };
/** For whoever has the cards of all heroes. */
const HEROES_FRAME: Skin = { type: Border, id: 122, end: 0 };

/** Things that are sold for some days, and the same ones for ever. */
export const FOR_EVER: Readonly<Record<number, number>> = { 124: 123, 316: 315 };

export const TYPES = [...DRESS_UP.keys()];

/** What belongs to the player now. */
export function ownedSkins(player: Player): Skin[] {
  const now = player.server.clock.now();
  const own = player.data('wardrobe').skins.filter(({ end }) => end === 0 || end > now);
  if (player.data('payments').yuan >= PAID) own.push(PAYERS_FRAME);
  if (PACKS.every((hero) => hasHero(player, hero))) own.push(HEROES_FRAME);
  return [...own, ...lentByCards(player)];
}

/** The card face for as long as one of them runs. */
function lentByCards(player: Player): Skin[] {
  const cards = cardsOf(player);
  const end = Math.max(0, ...cards.map((card) => card.end));
  const lent = cards.flatMap((card) => (LENT[card.vlevel] ?? []).map((skin) => ({ ...skin, end: card.end })));
  return end > 0 ? [...lent, { ...MEMBERS_FACE, end }] : [];
}

export const owns = (player: Player, type: number, id: number): boolean =>
  id === 0 || ownedSkins(player).some((skin) => skin.type === type && skin.id === id);

/** What was lent for a while falls off by itself, unless the player has the same for ever by now. */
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

/** How many classic games of the running season a thing takes; 0 it is not earned so. */
export function gamesFor(player: Player, type: number, id: number): number {
  const kind = SEASON_DRESS[seasonGames(player).season - 1]?.indexOf(id) ?? -1;
  return kind === type - 1 ? SEASON_GAMES[kind]! : 0;
}

/** Counts a classic game towards what is worn in this season. */
export function playForSeason(player: Player): void {
  const played = seasonGames(player);
  played.games++;
  SEASON_DRESS[played.season - 1]?.forEach((id, kind) => {
    const type = kind + 1;
    if (played.games >= SEASON_GAMES[kind]! && !owns(player, type, id)) award(player, [{ id, num: 1, type }]);
  });
}

/** Company dresses up as well: some more, some less, and always the same way. */
export function dressOf(uid: number): WornSkin[] {
  return TYPES.slice(0, 3).map((type, index) => {
    const ids = [...DRESS_UP.get(type)!.rows.keys()].map(Number);
    const choice = Math.floor(uid / 7 ** (index + 1)) % (ids.length * 2);
    return { type, skinId: ids[choice] ?? 0 };
  });
}
