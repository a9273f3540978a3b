// The end of a season. Whoever shows up in a new one finds the old one settled: the title is carried over in part, and
// what the season brought waits until the player has seen it.

import { dayText } from '#protocol/calendar.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { GoodKind } from '#protocol/numbers.ts';
import type { HallData } from '#protocol/webApi.ts';
import { award, type Good, summed } from '../goods.ts';
import { COUPONS } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { inherit, needImprint, titleName, TOP, type Standing } from '../tables/titles.ts';
import { gradeReward, gradeRewardList, titleRewards } from './rewards.ts';
import { seasonAt } from './season.ts';

type Title = [level: number, imprints: number];
/** When, and which page. */
interface Telling {
  at: number;
  session: string;
}

declare global {
  interface AccountSections {
    season: {
      number: number;
      /** The highest title in this season. */
      peak: number;
      /** Has played for ranked stars in this season. */
      ranked: boolean;
      /** Has not played in this season yet; what earlier ones brought is settled. */
      idle: boolean;
      /** What the player has not seen settled: one season, or several together. `told`: he has got the rewards. */
      ended: { from: Title; best?: number; to: Title; rewards: Good[]; told?: Telling } | null;
    };
  }
}

const SETTLED = 1;
const WRONG_TITLE = 1;
/** Milliseconds. A page that begins anew so soon after the player was told has taken that away before he had read it. */
const READ_WITHIN = 15_000;

/** Settles the last season, once, if a new one has begun since. */
export function turnSeason(player: Player): void {
  const now = player.server.clock.now();
  const { number } = seasonAt(now);
  const season = player.data('season');
  if (season.ended?.told && now >= season.ended.told.at + READ_WITHIN) season.ended = null;
  if (season.number === number) return;
  const title = player.data('title');
  const from: Title = [title.level, title.imprint];
  Object.assign(title, inherit(title));
  // The result of the last hand may still give back what it took.
  const { title: lost } = player.data('offer');
  if (lost) Object.assign(lost, inherit(lost));
  const to: Title = [title.level, title.imprint];
  const hasPlayed = !season.idle && (season.ranked || season.peak > 1 || from[1] > 0);
  const { ended } = season;
  if (hasPlayed) {
    // Who has been told of an earlier one a moment ago has its rewards.
    const waiting = ended?.told ? null : ended;
    const rewards = summed([...(waiting?.rewards ?? []), ...rewardsOf(player, season)]);
    const best = Math.max(waiting?.best ?? 0, season.peak);
    season.ended = { from: waiting?.from ?? from, best, to, rewards };
    player.push('common', 'S2C_SEASON_END', {});
  } else if (ended) ended.to = to;
  Object.assign(season, { number, peak: title.level, ranked: false, idle: true });
}

/** The title in the present season, also of a player who was not here since the last one. */
export function presentTitle(player: Player): Pick<Standing, 'level' | 'imprint'> {
  const title = player.data('title');
  return player.data('season').number === seasonAt(player.server.clock.now()).number ? title : inherit(title);
}

function rewardsOf(player: Player, { peak, ranked }: AccountSections['season']): Good[] {
  const goods = titleRewards(peak);
  if (!ranked) return goods;
  const [beans, coupons] = gradeReward(player.data('career').grade);
  const [first, ...others] = goods;
  return [{ ...first!, num: first!.num + beans }, ...others, { id: COUPONS, num: coupons, type: GoodKind.Item }];
}

/** What a player hears of the title season after the login. */
export function titleSeason(player: Player): MessageFields<'common', 'S2C_DEFER_INFO'> {
  turnSeason(player);
  const { level, imprint } = player.data('title');
  const { number } = player.data('season');
  const ended = unreadEnd(player);
  // The page has time to ask for it.
  if (ended?.told) ended.told.at = player.server.clock.now();
  return { titleGrade: level, titleImprint: imprint, titleSeasonIndex: number, seasonEnd: ended ? 1 : 0 };
}

/** What the lobby knows of the ranked season. */
export function rankedSeason(player: Player): HallData['season'] {
  turnSeason(player);
  const { number, start, end } = seasonAt(player.server.clock.now());
  return {
    season: number,
    date: `${dayText(start)} 至 ${dayText(end - 1)}`,
    tips: '赛季结束后，打过排位赛的玩家按段位领取奖励',
    reward: gradeRewardList(),
  };
}

/** What this page has not told the player yet. */
function unreadEnd(player: Player): AccountSections['season']['ended'] {
  const { ended } = player.data('season');
  return ended?.told?.session === player.data('session').key ? null : ended;
}

function settle(player: Player): MessageFields<'common', 'S2C_SEASON_END_TITLEINFO'> {
  const ended = unreadEnd(player);
  if (!ended) return { errCode: SETTLED, errMsg: '赛季奖励已领取' };
  if (!ended.told) award(player, ended.rewards);
  ended.told = { at: player.server.clock.now(), session: player.data('session').key };
  return {
    nowTitle: ended.from,
    bestTitle: ended.best ?? ended.from[0],
    settleTitle: ended.to,
    rewards: ended.rewards.map(({ id, num, type = GoodKind.Item }) => ({ type, id, cnt: num })),
  };
}

/** Which title another one becomes in the next season. */
function foretell([level = 0, imprint = 0]: readonly number[]): MessageFields<'common', 'S2C_SEASON_TITLE_QUERY'> {
  if (level < 1 || level > TOP) return { errCode: WRONG_TITLE, errMsg: '请选择要查询的头衔' };
  const most = needImprint(level);
  if (imprint < 0 || imprint > most) {
    return { errCode: WRONG_TITLE, errMsg: `${titleName(level)}最多拥有${most}枚印记` };
  }
  const next = inherit({ level, imprint });
  return { title: [next.level, next.imprint] };
}

const seasons: Module = (server) => {
  server.keep('season', () => ({
    number: seasonAt(server.clock.now()).number,
    peak: 1,
    ranked: false,
    idle: false,
    ended: null,
  }));
  server.on('common', {
    C2S_SEASON_END_TITLEINFO: (player) => say('common', 'S2C_SEASON_END_TITLEINFO', settle(player)),
    C2S_SEASON_TITLE_QUERY: (_, { title }) => say('common', 'S2C_SEASON_TITLE_QUERY', foretell(title)),
  });
};
export default seasons;
