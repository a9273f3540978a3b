// The end of a season. A player's last season is settled at the first login in a new one: a part of the title is carried
// over, and the rewards wait until the player has seen them.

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
/** When the client was told, and in which session. */
interface Telling {
  at: number;
  session: string;
}

declare global {
  interface AccountSections {
    season: {
      number: number;
      /** The highest title of this season. */
      peak: number;
      /** Whether the player has played ranked games this season. */
      ranked: boolean;
      /** True until the player's first hand of this season. */
      idle: boolean;
      /**
       * Settled seasons that the player has not seen yet, one or several together. `told`: set when the rewards were
       * granted.
       */
      ended: { from: Title; best?: number; to: Title; rewards: Good[]; told?: Telling } | null;
    };
  }
}

const SETTLED = 1;
const WRONG_TITLE = 1;
/** In milliseconds. If the page is reloaded within this time, the result of the season is shown again. */
const UNREAD_MS = 15_000;

/** Settles the player's last season if a new one has begun. */
export function turnSeason(player: Player): void {
  const now = player.server.clock.now();
  const { number } = seasonAt(now);
  const season = player.data('season');
  if (season.ended?.told && now >= season.ended.told.at + UNREAD_MS) season.ended = null;
  if (season.number === number) return;
  const title = player.data('title');
  const from: Title = [title.level, title.imprint];
  Object.assign(title, inherit(title));
  // A title that an offer on the last result can still restore is carried over as well.
  const { title: lost } = player.data('offer');
  if (lost) Object.assign(lost, inherit(lost));
  const to: Title = [title.level, title.imprint];
  const hasPlayed = !season.idle && (season.ranked || season.peak > 1 || from[1] > 0);
  const { ended } = season;
  if (hasPlayed) {
    // If the player was told of an earlier season a moment ago, its rewards are already granted.
    const waiting = ended?.told ? null : ended;
    const rewards = summed([...(waiting?.rewards ?? []), ...rewardsOf(player, season)]);
    const best = Math.max(waiting?.best ?? 0, season.peak);
    season.ended = { from: waiting?.from ?? from, best, to, rewards };
    player.push('common', 'S2C_SEASON_END', {});
  } else if (ended) ended.to = to;
  Object.assign(season, { number, peak: title.level, ranked: false, idle: true });
}

/** The title in the current season, also for players who have not logged in since it began. */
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

/** The title season in the messages after the login. */
export function titleSeason(player: Player): MessageFields<'common', 'S2C_DEFER_INFO'> {
  turnSeason(player);
  const { level, imprint } = player.data('title');
  const { number } = player.data('season');
  const ended = unreadEnd(player);
  // Gives the reloaded page time to ask for it.
  if (ended?.told) ended.told.at = player.server.clock.now();
  return { titleGrade: level, titleImprint: imprint, titleSeasonIndex: number, seasonEnd: ended ? 1 : 0 };
}

/** The ranked season, for the lobby. */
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

/** The end of a season that this session has not been told yet. */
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

/** What a title becomes in the next season. */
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
