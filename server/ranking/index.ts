// The leaderboards: the players of this server, and bots whose scores grow a little every day.

import { RankBoard } from '#protocol/numbers.ts';
import type { Ranked, RankFigures, WebPayload } from '#protocol/webApi.ts';
import { dayOf } from '../clock.ts';
import { Player } from '../player.ts';
import { titleRewardList } from '../seasons/rewards.ts';
import { endText, seasonAt } from '../seasons/season.ts';
import type { GameServer, Module } from '../server.ts';
import { borderOf } from '../wardrobe/worn.ts';
import { refuse } from '../web.ts';
import { RULES, strengthOf } from './boards.ts';
import { type Regular, regulars } from './people.ts';

/** An entry of a board. */
interface Place {
  who: Player | Regular;
  figures: RankFigures;
}

/** The number of entries shown. */
const LISTED = 200;
const LARGEST_PAGE = 50;

const NO_CARD = { id: 0, level: 0 };

function figuresOf({ clock }: GameServer, regular: number, board: RankBoard): RankFigures {
  const now = clock.now();
  const { start, end } = seasonAt(now);
  return RULES[board].regular(strengthOf(regular, board, dayOf(now)), (now - start) / (end - start));
}

/** The scores of a leaderboard bot on all boards. */
export function regularFigures(server: GameServer, index: number): { chip: number; grade: number; titlelevel: number } {
  const on = (board: RankBoard): RankFigures => figuresOf(server, index, board);
  const { chip, grade, titlelevel } = {
    ...on(RankBoard.Beans),
    ...on(RankBoard.Grades),
    ...on(RankBoard.Titles),
  } as Record<'chip' | 'grade' | 'titlelevel', number>;
  return { chip, grade, titlelevel };
}

function entryOf({ who, figures }: Place, rank: number): { userinfo: Ranked } & RankFigures {
  const { name, face, frame } = who instanceof Player ? { ...who.data('profile'), frame: borderOf(who) } : who;
  const userinfo = { uid: who.uid, nickname: name, faceUrl: face, headDecorate: frame };
  return { userinfo: { ...userinfo, rank, passport: 0, skin: 0, card: NO_CARD }, ...figures };
}

const better = (a: readonly number[], b: readonly number[]): number => {
  const at = a.findIndex((value, index) => value !== b[index]);
  return at < 0 ? 0 : b[at]! - a[at]!;
};

/** Best first; with equal scores players come before bots. */
function standings(server: GameServer, board: RankBoard, best: readonly number[]): Place[] {
  const places: Place[] = [
    ...best.map((uid) => server.player(uid)).map((who) => ({ who, figures: RULES[board].player(who) })),
    ...regulars(server.site).map((who) => ({ who, figures: figuresOf(server, who.index, board) })),
  ];
  return places
    .map((place) => ({ place, value: RULES[board].worth(place.figures as never) }))
    .sort((a, b) => better(a.value, b.value))
    .slice(0, LISTED)
    .map(({ place }) => place);
}

type Asked = readonly [board: RankBoard, page: number, size: number];

function page(player: Player, all: readonly Place[], [board, number, size]: Asked): WebPayload<'VizWx.wordRank'> {
  const season = seasonAt(player.server.clock.now());
  const from = (number - 1) * size;
  const place = all.findIndex(({ who }) => who === player) + 1;
  const { userinfo, ...rankInfo } = entryOf({ who: player, figures: RULES[board].player(player) }, place);
  return {
    endTime: board === RankBoard.Beans ? '' : endText(season),
    myRank: { ...userinfo, rankInfo: rankInfo as RankFigures },
    pageInfo: { currentPage: number, pageSize: size, pageCount: Math.ceil(LISTED / size) },
    seasonTips:
      board === RankBoard.Titles ? { season: season.number, endtTime: endText(season), reward: titleRewardList() } : [],
    list: all.slice(from, from + size).map((one, index) => entryOf(one, from + index + 1)),
  };
}

const isWhole = (value: number, most: number): boolean => Number.isInteger(value) && value >= 1 && value <= most;

const ranking: Module = (server) => {
  const { accounts } = server;
  // The scores by which accounts are sorted. New players have 0 and are not listed.
  const orders = {
    [RankBoard.Beans]: accounts.order('purse', ({ beans }) => beans - 100_000),
    [RankBoard.Grades]: accounts.order(
      'career',
      ({ grade, subGrade, star }) => 1e6 * (grade - 1) + 1e4 * (2 - subGrade) + star,
    ),
    [RankBoard.Titles]: accounts.order('title', ({ level, imprint }) => 100 * (level - 1) + imprint),
  };
  server.web.on({
    'VizWx.wordRank'(player, [board, number, size]) {
      const asked = [Number(board), Number(number), Number(size)] as const;
      const limits = [RankBoard.Titles, LISTED, LARGEST_PAGE];
      if (!asked.every((value, index) => isWhole(value, limits[index]!))) return refuse('榜单不存在');
      return page(player, standings(server, asked[0], orders[asked[0] as RankBoard].best(LISTED)), asked);
    },
  });
};
export default ranking;
