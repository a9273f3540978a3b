import { escapeMarkup } from '#engine/text/markup.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';

/** Delay after the login. */
const FIRST_NEWS_MS = 3000;

/** How often the numbers of players are updated. */
const COUNT_EVERY_MS = 60_000;

/** Players and bots in each game mode of the lobby, changing with the time of day. The featured mode comes first. */
function crowds(now: number): { count: number }[] {
  const wave = (hours: number, shift: number): number => Math.sin((2 * Math.PI * now) / (hours * 3_600_000) + shift);
  return [10_000, 9_200].map((usual, mode) => ({
    count: Math.round(usual + 600 * wave(24, mode) + 150 * wave(1.7, 2 * mode)),
  }));
}

/** The news ticker at the top of the lobby, and how many people are playing. */
const broadcast: Module = (server) => {
  const welcomed = new Set<number>();
  const counts = new Map<number, () => void>();
  const tellCounts = (player: Player): void => {
    player.push('common', 'S2C_TOTAL_PLAYER_COUNT', { countInfo: crowds(server.clock.now()) });
    counts.set(
      player.uid,
      server.after(COUNT_EVERY_MS, () => tellCounts(player)),
    );
  };
  server.onLeave(({ uid }) => counts.get(uid)?.());
  server.onEnter((player) => {
    counts.get(player.uid)?.();
    tellCounts(player);
    if (welcomed.has(player.uid)) return; // a reconnect, not a new visit
    welcomed.add(player.uid);
    server.after(FIRST_NEWS_MS, () => {
      const name = escapeMarkup(player.data('profile').name);
      player.push('common', 'S2C_MANAGE_BROADCAST_MSG', {
        messageH5Str: `欢迎 <color=#ffd76a>${name}</color> 来到豆豆村，祝您玩得开心！`,
      });
    });
  });
};
export default broadcast;
