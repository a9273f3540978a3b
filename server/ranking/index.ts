// The leaderboards: the players of this server among regulars who get on a little from day to day.

import type { Ranked, RankFigures, WebPayload } from '../../client/protocol/webApi.ts';
import { dayOf } from '../clock.ts';
import type { Player } from '../player.ts';
import { titleRewardList } from '../seasons/rewards.ts';
import { endText, seasonAt } from '../seasons/season.ts';
import type { GameServer, Module } from '../server.ts';
import { borderOf } from '../wardrobe/worn.ts';
import { refuse } from '../web.ts';
import { Board, RULES, strengthOf } from './boards.ts';
import { PEOPLE, regular } from './people.ts';

type Entry = { userinfo: Ranked } & RankFigures;

/** So many places are listed. */
const LISTED = 200;
const LARGEST_PAGE = 50;

const NO_CARD = { id: 0, level: 0 };

function regulars(server: GameServer, board: Board): Entry[] {
  const now = server.clock.now();
  const { start, end } = seasonAt(now);
  return Array.from({ length: PEOPLE }, (_, person) => {
    const { uid, name, face, frame } = regular(person, server.site);
    const figures = RULES[board].regular(strengthOf(person, board, dayOf(now)), (now - start) / (end - start));
    const userinfo = { uid, nickname: name, faceUrl: face, headDecorate: frame };
    return { userinfo: { ...userinfo, rank: 0, passport: 0, skin: 0, card: NO_CARD }, ...figures };
  });
}

/** How a regular stands on all boards. */
export function regularFigures(server: GameServer, uid: number): { chip: number; grade: number; titlelevel: number } {
  const on = (board: Board): object => regulars(server, board).find(({ userinfo }) => userinfo.uid === uid) ?? {};
  const { chip, grade, titlelevel } = { ...on(Board.beans), ...on(Board.grades), ...on(Board.titles) } as Record<
    'chip' | 'grade' | 'titlelevel',
    number
  >;
  return { chip, grade, titlelevel };
}

function entryOf(player: Player, board: Board): Entry {
  const { name, face } = player.data('profile');
  const headDecorate = borderOf(player);
  const userinfo = { uid: player.uid, nickname: name, faceUrl: face, headDecorate };
  return {
    userinfo: { ...userinfo, rank: 0, passport: 0, skin: 0, card: NO_CARD },
    ...RULES[board].player(player),
  };
}

const better = (a: readonly number[], b: readonly number[]): number => {
  const at = a.findIndex((value, index) => value !== b[index]);
  return at < 0 ? 0 : b[at]! - a[at]!;
};

/** Best first. Of equals, a player stands before a regular. */
function standings(server: GameServer, board: Board): Entry[] {
  const players = server.accounts.known.map((uid) => entryOf(server.player(uid), board));
  const worth = (entry: Entry): number[] => RULES[board].worth(entry as never);
  const entries = [...players, ...regulars(server, board)].map((entry) => ({ entry, value: worth(entry) }));
  const sorted = entries.sort((a, b) => better(a.value, b.value)).map(({ entry }) => entry);
  sorted.forEach(({ userinfo }, index) => (userinfo.rank = index < LISTED ? index + 1 : 0));
  return sorted;
}

function page(player: Player, board: Board, number: number, size: number): WebPayload<'VizWx.wordRank'> {
  const { server } = player;
  const season = seasonAt(server.clock.now());
  const all = standings(server, board);
  const { userinfo, ...rankInfo } = all.find((entry) => entry.userinfo.uid === player.uid)!;
  return {
    endTime: board === Board.beans ? '' : endText(season),
    myRank: { ...userinfo, rankInfo: rankInfo as RankFigures },
    pageInfo: { currentPage: number, pageSize: size, pageCount: Math.ceil(LISTED / size) },
    seasonTips:
      board === Board.titles ? { season: season.number, endtTime: endText(season), reward: titleRewardList() } : [],
    list: all.slice(0, LISTED).slice((number - 1) * size, number * size),
  };
}

const isWhole = (value: number, most: number): boolean => Number.isInteger(value) && value >= 1 && value <= most;

const ranking: Module = (server) => {
  server.web.on({
    'VizWx.wordRank'(player, [board, number, size]) {
      const asked = [Number(board), Number(number), Number(size)] as const;
      const limits = [Board.titles, LISTED, LARGEST_PAGE];
      if (!asked.every((value, index) => isWhole(value, limits[index]!))) return refuse('榜单不存在');
      return page(player, ...asked);
    },
  });
};
export default ranking;
