import { escapeMarkup } from '../../client/engine/text/markup.ts';
import type { Module } from '../server.ts';

/** Milliseconds. */
const LOBBY_OPENS = 3000;

/** Lines for the strip at the top of the lobby. */
const broadcast: Module = (server) => {
  const welcomed = new Set<number>();
  server.onEnter((player) => {
    if (welcomed.has(player.uid)) return; // only the connection is new
    welcomed.add(player.uid);
    server.after(LOBBY_OPENS, () => {
      const name = escapeMarkup(player.data('profile').name);
      player.push('common', 'S2C_MANAGE_BROADCAST_MSG', {
        messageH5Str: `欢迎 <color=#ffd76a>${name}</color> 来到豆豆村，祝您玩得开心！`,
      });
    });
  });
};
export default broadcast;
