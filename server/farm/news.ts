// The farm's news ticker: what players and neighbours have achieved.

import prizes from '#assets/gameJson-assets/configs/cfg_luckyHousePrize.json' with { type: 'json' };
import titles from '#assets/gameJson-assets/configs/cfg_manorRoleTitle.json' with { type: 'json' };
import { escapeMarkup } from '#engine/text/markup.ts';
import { Pace } from '../pace.ts';
import type { Player } from '../player.ts';
import type { GameServer, Module } from '../server.ts';
import { Deed } from './deeds.ts';
import { levelOf } from './experience.ts';
import { neighbours } from './neighbours.ts';
import { ITEMS, LEVELS } from './tables.ts';

const FIRST_MS = 30_000;
const EVERY_MS = 240_000;
/** The most news after one visit to the farm: the player may have left it long ago. */
const MAX_NEWS = 8;
/**
 * Rate limit for news about players: a burst, then one every so many milliseconds. A line takes about ten seconds to cross
 * the screen.
 */
const [BURST, PLAYER_NEWS_MS] = [3, 60_000];

const bright = (text: string): string => `<color=#ffd76a>${escapeMarkup(text)}</color>`;
const levelNews = (name: string, level: number): string => `恭喜${bright(name)}的庄园升到${level}级！`;
const titleNews = (name: string, title: string): string => `恭喜${bright(name)}晋升为${bright(title)}！`;
const prizeNews = (name: string, good: string): string => `${bright(name)}在幸运小屋抽中了${bright(good)}！`;

/** The last level in this range that is announced. */
const heardOf = (from: number, to: number): number | undefined =>
  LEVELS.findLast(({ level, isRadio }) => isRadio === 1 && level > from && level <= to)?.level;

const titleAt = (level: number) => titles.findLast(({ manorLevel }) => manorLevel <= level);
/** The rarest prizes of the lucky house. */
const RARE = prizes
  .toSorted((a, b) => a.weight - b.weight)
  .slice(0, 20)
  .flatMap(({ prize }) => ITEMS.get(prize[0]?.[0] ?? 0)?.name ?? []);

function fromTheNeighbours(server: GameServer): string {
  const pick = <T>(list: readonly T[]): T => list[Math.floor(server.random() * list.length)]!;
  const { name, level } = pick(neighbours(server.site));
  const title = titleAt(level);
  return pick([
    levelNews(name, level),
    prizeNews(name, pick(RARE)),
    ...(title ? [titleNews(name, title.titleName)] : []),
  ]);
}

export const news: Module = (server) => {
  /** Players who have entered the farm lately → cancels their next news. */
  const readers = new Map<number, () => void>();
  const tell = (player: Player, messageH5Str: string): void =>
    player.push('manage_hall_cmd', 'S2C_BROADCAST_MESSAGES', { messageH5Str });
  const tellLater = (player: Player, pause: number, left: number): void => {
    readers.get(player.uid)?.();
    const next = (): void => {
      tell(player, fromTheNeighbours(server));
      if (left > 1) tellLater(player, EVERY_MS, left - 1);
      else readers.delete(player.uid);
    };
    readers.set(player.uid, server.after(pause, next));
  };
  const pace = new Pace<'players'>(server.clock, PLAYER_NEWS_MS, BURST);
  const tellOthers = ({ uid }: Player, line: string): void => {
    if (!pace.mayGoOn('players')) return;
    pace.count('players');
    for (const other of server.playersOnline) if (other.uid !== uid && readers.has(other.uid)) tell(other, line);
  };

  server.happened.on('deed', (player, { deed, count }) => {
    if (deed === Deed.Enter) tellLater(player, FIRST_MS, MAX_NEWS);
    if (deed !== Deed.Level) return;
    const now = levelOf(player);
    const level = heardOf(now - count, now);
    if (level) tellOthers(player, levelNews(player.data('profile').name, level));
  });
};
