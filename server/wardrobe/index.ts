import { DRESS_UP } from '#client/forServer/tables.ts';
import { GamePattern } from '#protocol/cards.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { SECOND_MS } from '../clock.ts';
import { say } from '../messages.ts';
import { throttled } from '../pace.ts';
import type { Player } from '../player.ts';
import type { GameServer, Module } from '../server.ts';
import { matchmakers } from '../tables/matchmakers.ts';
import type { Table } from '../tables/table.ts';
import { seatNews } from '../tables/tell.ts';
import { sales } from './sales.ts';
import { gamesFor, ownedSkins, playForSeason, putOn, seasonGames, TYPES, wornBy } from './worn.ts';

type Kind = NonNullable<MessageFields<'common', 'S2C_ALL_SKIN_INFO'>['allSkinInfo']>[number];

const State = { locked: 0, owned: 1, worn: 2 } as const;
const NOT_OWNED = 1;

/** All skins, and which of them the player owns. */
function catalogue(player: Player): Kind[] {
  const owned = ownedSkins(player);
  const worn = wornBy(player);
  const { games } = seasonGames(player);
  return TYPES.map((type) => {
    const wornId = worn.find((skin) => skin.type === type)!.skinId;
    const skInfo = [...DRESS_UP.get(type)!.rows.keys()]
      .map(Number)
      .filter((id) => id > 0)
      .map((skinId) => {
        const own = owned.find((skin) => skin.type === type && skin.id === skinId);
        const state = own ? (skinId === wornId ? State.worn : State.owned) : State.locked;
        const unlockCount = gamesFor(player, type, skinId);
        const towards = unlockCount > 0 ? { count: games, unlockCount } : {};
        return { skinId, state, endTime: Math.ceil((own?.end ?? 0) / 1000), ...towards };
      });
    return { type, skInfo };
  });
}

interface Watch {
  /** The skins that the client currently shows. */
  shown: ReturnType<typeof wornBy>;
  cancel?: () => void;
}

/**
 * Takes off skins that expire, and puts them on again when the player prolongs them. `note`: the client gets this change in
 * another way.
 */
function watchEnds(server: GameServer, tellTable: (player: Player) => void) {
  const watches = new Map<number, Watch>();

  function stop({ uid }: Player): void {
    watches.get(uid)?.cancel?.();
    watches.delete(uid);
  }
  function note(player: Player): void {
    stop(player);
    const ends = ownedSkins(player).flatMap(({ end }) => (end > 0 ? [end] : []));
    // The client counts in whole seconds, so the message must come after the member card has expired.
    const left = Math.min(...ends) + SECOND_MS - server.clock.now();
    const watch: Watch = { shown: wornBy(player) };
    if (ends.length > 0) watch.cancel = server.after(left, () => look(player));
    watches.set(player.uid, watch);
  }
  function look(player: Player): void {
    const { shown } = watches.get(player.uid) ?? {};
    if (!shown) return;
    const changed = wornBy(player).filter(({ skinId }, index) => skinId !== shown[index]!.skinId);
    for (const { type, skinId } of changed) player.push('common', 'S2C_CHANGE_SKIN', { errCode: 0, type, skinId });
    note(player);
    if (changed.length > 0) tellTable(player);
  }

  server.onEnter(note);
  server.onLeave(stop);
  return { note, look };
}

const wardrobe: Module = (server) => {
  const tellOthers = throttled(server, (table: Table) => {
    for (const message of seatNews(table)) for (const player of table.players) player.send(message);
  });
  const tellTable = (player: Player): void => {
    const table = matchmakers.get(server)!.tableOf(player);
    if (table) tellOthers(table);
  };
  const { note, look } = watchEnds(server, tellTable);
  sales(server, look);
  server.happened.on('paid', look);
  server.keep('worn', () => ({}));
  server.keep('seasonGames', () => ({ season: 0, games: 0 }));
  server.happened.on('played', (player, { pattern }) => {
    if (pattern === GamePattern.CLASSIC) playForSeason(player);
  });
  server.greet('common', 'S2C_USE_SKIN', (player) => ({ uid: player.uid, uSkinInfo: wornBy(player) }));
  server.on('common', {
    C2S_ALL_SKIN_INFO(player, { uid }) {
      const shown = server.accounts.has(uid) ? server.player(uid) : player;
      return say('common', 'S2C_ALL_SKIN_INFO', { allSkinInfo: catalogue(shown) });
    },
    C2S_CHANGE_SKIN(player, { type, skinId }) {
      if (!putOn(player, type, skinId)) return say('common', 'S2C_CHANGE_SKIN', { errCode: NOT_OWNED, type, skinId });
      note(player);
      tellTable(player);
      return say('common', 'S2C_CHANGE_SKIN', { errCode: 0, type, skinId });
    },
  });
};
export default wardrobe;
