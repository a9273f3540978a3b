// Rewards for inviting friends, for sharing, and for actions on the host's pages.

import { redPacketProof } from '#client/forServer/signatures.ts';
import { HANDS_OF_INVITED, RewardStatus } from '#protocol/numbers.ts';
import type { Task, WebPayload } from '#protocol/webApi.ts';
import { DAY_MS } from '../clock.ts';
import { ofToday } from '../daily/ofToday.ts';
import { Deed, done } from '../farm/deeds.ts';
import { award, type Good } from '../goods.ts';
import { BEANS } from '../items.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { refuse } from '../web.ts';

declare global {
  interface AccountSections {
    /** `left`: rewards that can be chosen. `taken`: today's number of each. `by`: the inviter of this player. */
    invites: {
      count: number;
      left: number;
      friends: { uid: number; time: number }[];
      day: number;
      taken: Record<number, number>;
      by: number;
      /** The inviter still waits for the reward, until this player has played enough hands. */
      isPending: boolean;
      /** Hands in friend rooms while `isPending`. */
      withFriends?: number;
    };
    /** States: 0 not done, 1 claimable, 2 claimed. `today` is reset each day. */
    shares: { day: number; today: Record<string, number>; once: Record<string, number> };
  }
}

/** Each invited friend brings one of these. */
const CHOICES = [
  { tid: 51, num: 5, dayLimit: 3 },
  { tid: 52, num: 3, dayLimit: 3 },
  { tid: BEANS, num: 20_000, dayLimit: 5 },
];
const MAX_LISTED = 50;

/** The least and the most beans in a red packet. */
const PACKET = [500, 8000] as const;
const TOPIC: Good[] = [
  { id: BEANS, num: 5000 },
  { id: 51, num: 2 },
];
const CIRCLE = { id: 1, tips: '访问游戏圈', num: 1, reward: [{ tid: BEANS, num: 3000 }] };
/** Beans for adding the game to the favourites, following its account, and using the floating window. */
const WELFARE = { 1: 10_000, 2: 10_000, 3: 5000 } as const;
const COLLECTED = 10_000;
const SUBSCRIBED = 10_000;
/** For each group chat from which a player opened the game. */
const MEETINGS = {
  1: { 1: { id: BEANS, num: 5000 }, status: 0 },
  2: { 1: { id: BEANS, num: 10_000 }, status: 0 },
  3: { 1: { id: BEANS, num: 20_000 }, 2: { id: 51, num: 3 }, status: 0 },
};
/** Beans for visiting the partner game. */
const VISITED = 20_000;

const invitesOf = (player: Player): AccountSections['invites'] => ofToday(player, 'invites', { taken: {} });

const today = (player: Player): Record<string, number> => ofToday(player, 'shares', { today: {} }).today;

const statusOf = (marks: Record<string, number>, name: string): number => marks[name] ?? RewardStatus.None;

/** Marks a reward as claimable, unless it was claimed already. */
function earn(marks: Record<string, number>, name: string): void {
  if (statusOf(marks, name) === RewardStatus.None) marks[name] = RewardStatus.Claimable;
}

/** Grants the reward if it is claimable. */
function claim(player: Player, marks: Record<string, number>, name: string, goods: readonly Good[]): boolean {
  if (statusOf(marks, name) !== RewardStatus.Claimable) return false;
  marks[name] = RewardStatus.Claimed;
  award(player, goods);
  return true;
}

/** The refusal after `claim` returned false. */
const notPaid = (marks: Record<string, number>, name: string) =>
  refuse(statusOf(marks, name) === RewardStatus.Claimed ? TAKEN : NOT_DONE);

const beans = (num: number): Good[] => [{ id: BEANS, num }];
const gain = (num: number): { rtp: number; tid: number; num: number }[] => [{ rtp: 1, tid: 0, num }];
const TAKEN = '奖励已领取';
const NOT_DONE = '请先完成任务';

export const redPacketStatus = (player: Player): number => statusOf(today(player), 'packet');

/** Which rewards for following the game on its host were claimed. */
export function welfareOf(player: Player): Record<1 | 2 | 3, 0 | 1> {
  const { once } = player.data('shares');
  const isPaid = (kind: number): 0 | 1 => (statusOf(once, `welfare ${kind}`) === RewardStatus.Claimed ? 1 : 0);
  return { 1: isPaid(1), 2: isPaid(2), 3: isPaid(3) };
}

function circleTask(player: Player): Task {
  const status = statusOf(today(player), 'circle');
  return { ...CIRCLE, status, finish: status === RewardStatus.None ? 0 : CIRCLE.num };
}

/** Stores who invited a new player. */
function rememberInviter(player: Player, [uid]: readonly unknown[]): null {
  const { server } = player;
  const inviter = Number(uid);
  const own = player.data('invites');
  const isNew = server.clock.now() - player.data('profile').created < DAY_MS;
  if (isNew && own.by === 0 && inviter !== player.uid && server.accounts.has(inviter))
    Object.assign(own, { by: inviter, isPending: true });
  return null;
}

function thankInviter(player: Player): void {
  const { server } = player;
  const own = player.data('invites');
  if (!own.isPending || player.data('career').games + (own.withFriends ?? 0) < HANDS_OF_INVITED) return;
  own.isPending = false;
  const invites = server.player(own.by).data('invites');
  invites.count++;
  invites.left++;
  invites.friends = [{ uid: player.uid, time: server.clock.now() }, ...invites.friends].slice(0, MAX_LISTED);
}

const social: Module = (server) => {
  server.keep('invites', () => ({ count: 0, left: 0, friends: [], day: 0, taken: {}, by: 0, isPending: false }));
  server.happened.on('played', thankInviter);
  server.happened.on('playedWithFriends', (player) => {
    const own = player.data('invites');
    if (own.isPending) own.withFriends = (own.withFriends ?? 0) + 1;
    thankInviter(player);
  });
  server.keep('shares', () => ({ day: 0, today: {}, once: {} }));

  server.web.on({
    'vizInviteFriend init'(player) {
      const { count, left, taken } = invitesOf(player);
      const exchange = CHOICES.map((choice) => ({ ...choice, dayRewardTimes: taken[choice.tid] ?? 0 }));
      return { exchangeTimes: left, invitecount: count, exchange };
    },
    'vizInviteFriend reward'(player, [item, number]) {
      const invites = invitesOf(player);
      const choice = CHOICES.find(({ tid }) => tid === Number(item));
      const times = Number(number);
      if (!choice || !Number.isInteger(times) || times < 1) return refuse('请选择兑换次数');
      const taken = invites.taken[choice.tid] ?? 0;
      if (times > invites.left) return refuse('兑换次数不足');
      if (taken + times > choice.dayLimit) return refuse('今日兑换次数已用完');
      invites.left -= times;
      invites.taken[choice.tid] = taken + times;
      const num = choice.num * times;
      award(player, [{ id: choice.tid, num }]);
      return { tid: choice.tid, num };
    },
    'vizInviteFriend logs': (player) => ({
      list: player.data('invites').friends.map(({ uid, time }) => {
        const { name: uname, face: uface } = server.player(uid).data('profile');
        return { uname, uface, time: String(Math.floor(time / 1000)) };
      }),
    }),
    'dayInvite newHelp': rememberInviter,
    'dayInvite help': rememberInviter,
    'newTask invite': rememberInviter,

    'shareRedPacket init': (player) => ({ status: redPacketStatus(player), bet: [...PACKET] }),
    'shareRedPacket setStatus'(player) {
      earn(today(player), 'packet');
      return null;
    },
    'shareRedPacket reward'(player, [proof = '']) {
      if (proof !== redPacketProof(player.uid)) return refuse('请求无效，请重试');
      const [least, most] = PACKET;
      const chip = Math.round(least + (most - least) * server.random() ** 2);
      return claim(player, today(player), 'packet', beans(chip)) ? { chip } : notPaid(today(player), 'packet');
    },

    'share topicInit': (player) => ({ reward: TOPIC, status: statusOf(today(player), 'topic') }),
    'share getTopic': () => '#豆豆村斗地主# 三缺一，就等你了！',
    'share setTopic'(player) {
      earn(today(player), 'topic');
      return null;
    },
    'share topicReward': (player) =>
      claim(player, today(player), 'topic', TOPIC) ? TOPIC : notPaid(today(player), 'topic'),

    'landlordAct gameClubTask'(player, [step]): WebPayload<'landlordAct gameClubTask'> | ReturnType<typeof refuse> {
      if (step === 'init') return { task: [circleTask(player)] };
      if (step === 'reward') {
        const [reward] = CIRCLE.reward;
        return claim(player, today(player), 'circle', beans(reward!.num))
          ? CIRCLE.reward
          : notPaid(today(player), 'circle');
      }
      if (step === 'enterGameClub') {
        earn(today(player), 'circle');
        done(player, Deed.GameClub);
      }
      return { redpoint: statusOf(today(player), 'circle') === RewardStatus.Claimable ? 1 : 0 };
    },

    'welfare welfareInit': () => ({ 1: gain(WELFARE[1]), 2: gain(WELFARE[2]), 3: gain(WELFARE[3]) }),
    'welfare welfareReward'(player, [text]) {
      const kind = Number(text);
      const num = WELFARE[kind as keyof typeof WELFARE];
      const { once } = player.data('shares');
      const name = `welfare ${kind}`;
      if (!num) return refuse(NOT_DONE);
      earn(once, name);
      return claim(player, once, name, beans(num)) ? gain(num) : refuse(TAKEN);
    },
    'welfare enter'(player) {
      earn(player.data('shares').once, 'collected');
      return null;
    },
    'welfare enterInit': (player) => ({
      reward: gain(COLLECTED),
      status: statusOf(player.data('shares').once, 'collected'),
    }),
    'welfare enterReward': (player) =>
      claim(player, player.data('shares').once, 'collected', beans(COLLECTED))
        ? null
        : notPaid(player.data('shares').once, 'collected'),
    'subscribe init': (player) => ({
      reward: gain(SUBSCRIBED),
      status: statusOf(player.data('shares').once, 'subscribed'),
    }),
    'subscribe reward': (player) =>
      claim(player, player.data('shares').once, 'subscribed', beans(SUBSCRIBED))
        ? gain(SUBSCRIBED)
        : notPaid(player.data('shares').once, 'subscribed'),
    // Only the host's own server can tell which group a player came from.
    'adventureBox init': () => ({ reward: MEETINGS, reward_count: 0 }),
    'adventureBox getQuery': (player) => `uid=${player.uid}`,
    'adventureBox reward': () => refuse('请从群聊点击分享卡片进入'),
    // Nothing tells the server that the player has made this visit, so the reward can't be claimed yet.
    'vwSign init': (player) => ({
      reward: gain(VISITED),
      status: statusOf(player.data('shares').once, 'visited') - 1,
    }),
    'vwSign reward': (player) =>
      claim(player, player.data('shares').once, 'visited', beans(VISITED)) ? null : refuse(NOT_DONE),
    'wxGuide show': () => null,
  });
};
export default social;
