// The farm's leaderboards, with players and neighbours. Each week the best of each board get a prize by mail.

import boards from '#assets/gameJson-assets/configs/cfg_rankList.json' with { type: 'json' };
import prizes from '#assets/gameJson-assets/configs/cfg_rankReward.json' with { type: 'json' };
import type { AccountOrder } from '../accounts.ts';
import { dayOf, seconds, startOfDay } from '../clock.ts';
import { BEAUTY, REPUTATION } from '../items.ts';
import { sendMail } from '../mail/box.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { chanceOf } from '../ranking/people.ts';
import type { GameServer, Module } from '../server.ts';
import { Deed } from './deeds.ts';
import { levelAt } from './experience.ts';
import { keyOf } from './ledger.ts';
import { likesOf, type Neighbour, neighbours } from './neighbours.ts';
import { goodsIn } from './tables.ts';
import { weekOf } from './tasks.ts';

declare global {
  interface AccountSections {
    /** The last week in which the player was online; 0 for never. */
    farmRanks: { week: number };
  }
}

const enum Board {
  Level = 1,
  Orders,
  Reputation,
  Beauty,
  Likes,
}
const LISTED = 100;
const BELOW = 0;
const NOT_ON_IT = -1;
const REWARDS = 1;
const DAYS = 7;

/** Leaderboard → the score by which it is sorted. */
const ordersOf = ({ accounts }: GameServer): Readonly<Record<number, AccountOrder>> => ({
  [Board.Level]: accounts.order('farm', ({ name, exp }) => (name === '' ? 0 : levelAt(exp))),
  [Board.Orders]: accounts.order('ledger', (counts) => counts[keyOf(Deed.Order)] ?? 0),
  [Board.Reputation]: accounts.order('bag', (bag) => bag[REPUTATION] ?? 0),
  [Board.Beauty]: accounts.order('bag', (bag) => bag[BEAUTY] ?? 0),
  [Board.Likes]: accounts.order('visits', ({ likes }) => likes),
});
const grown =
  (board: Board, perLevel: number) =>
  ({ uid, level }: Neighbour): number =>
    Math.floor(perLevel * level ** 1.5 * (0.3 + 0.7 * chanceOf(uid, board)));
const THEIRS: Readonly<Record<number, (neighbour: Neighbour) => number>> = {
  [Board.Level]: ({ level }) => level,
  [Board.Orders]: grown(Board.Orders, 4),
  [Board.Reputation]: grown(Board.Reputation, 12),
  [Board.Beauty]: grown(Board.Beauty, 9),
  [Board.Likes]: likesOf,
};

const leastOn = (board: number): number => boards.find(({ type }) => type === board)!.conditions;

/** Best first; with equal scores players come before neighbours. */
function standings(server: GameServer, board: number, order: AccountOrder) {
  const players = order
    .best(LISTED)
    .map((uid) => server.player(uid))
    .filter((player) => player.data('farm').name !== '')
    .map((player) => entryOf(player, order));
  const people = neighbours(server.site).map((one) => ({
    uid: one.uid,
    manorName: one.farm,
    head: one.face,
    score: THEIRS[board]!(one),
  }));
  const all = [...players, ...people].filter(({ score }) => score >= leastOn(board));
  return all.sort((a, b) => b.score - a.score).slice(0, LISTED);
}

const entryOf = (player: Player, order: AccountOrder) => ({
  uid: player.uid,
  // A farm has no name before the first visit.
  manorName: player.data('farm').name || player.data('profile').name,
  head: player.data('profile').face,
  score: order.scoreOf(player.uid),
});

const mondayAfter = (time: number): number => {
  const day = dayOf(time);
  const next = Array.from({ length: DAYS }, (_, i) => day + i + 1).find((one) => weekOf(one) !== weekOf(day))!;
  return startOfDay(next);
};

function ranking(player: Player, board: number, order: AccountOrder) {
  const { server } = player;
  const all = standings(server, board, order);
  const place = all.findIndex(({ uid }) => uid === player.uid);
  const own = entryOf(player, order);
  return {
    rankType: board,
    rewardIndex: REWARDS,
    rlist: all.map((entry, index) => ({ ...entry, rank: index + 1 })),
    topNum: LISTED,
    selfInfo: { ...own, rank: place >= 0 ? place + 1 : own.score >= leastOn(board) ? BELOW : NOT_ON_IT },
    settlementTime: seconds(mondayAfter(server.clock.now())),
  };
}

function reward(server: GameServer, board: number, name: string, order: AccountOrder): void {
  const ranges = prizes.filter(({ type }) => type === board);
  standings(server, board, order).forEach(({ uid }, index) => {
    const rank = index + 1;
    const prize = ranges.find(({ range: [from = 0, to = 0] }) => from <= rank && rank <= to);
    if (!prize || !server.accounts.has(uid) || server.player(uid).data('farmRanks').week === 0) return;
    sendMail(server.player(uid), {
      title: `${name}奖励`,
      text: `恭喜您在上周的${name}中获得第${rank}名，请领取您的奖励！`,
      goods: goodsIn(prize.reward),
    });
  });
}

export const rankings: Module = (server) => {
  const orders = ordersOf(server);
  server.keep('farmRanks', () => ({ week: 0 }));
  server.accounts.index('farmRanks', { week: ({ week }) => week });

  /**
   * Grants the prizes of the last week to all players when the first player comes in the new week, as the boards are then
   * still unchanged.
   */
  const settle = (player: Player): void => {
    const week = weekOf(dayOf(server.clock.now()));
    if (server.accounts.find('farmRanks', 'week', week, 1).length === 0)
      for (const { type, name } of boards) reward(server, type, name, orders[type]!);
    player.data('farmRanks').week = week;
  };
  server.onDay(settle);

  server.on('manage_hall_cmd', {
    C2S_MANAGE_RANKINGS_INFO(player, { rankType }) {
      const order = orders[rankType];
      if (!order) return say('manage_hall_cmd', 'S2C_MANAGE_RANKINGS_INFO', { errCode: -1 });
      return say('manage_hall_cmd', 'S2C_MANAGE_RANKINGS_INFO', { rankInfos: ranking(player, rankType, order) });
    },
  });
};
