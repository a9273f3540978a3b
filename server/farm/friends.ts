// The farmer's friends: their lists, and what neighbours, who are bots without accounts, have done since the last visit.

import { ApplyState, HelpPush } from '#protocol/numbers.ts';
import type { AccountOrder } from '../accounts.ts';
import { seconds } from '../clock.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { lookOf } from '../profile/names.ts';
import type { Module } from '../server.ts';
import { Deed } from './deeds.ts';
import { levelOf } from './experience.ts';
import { cardOf, farmersOf, friendsUids } from './farmers.ts';
import {
  applyStateOf,
  type Entry,
  entryOf,
  friendsOf,
  neighboursAnswer,
  newsOf,
  OPERATIONS,
  receive,
  rowOf,
  tellNews,
} from './friendships.ts';
import { bringGift, giftsADay, give, take } from './gifts.ts';
import { hasGifts, helpCounts, neighboursHelp, wishesFor } from './helping.ts';
import { nameIn } from './home.ts';
import { type Neighbour, neighbours } from './neighbours.ts';

const PAGE = 20;
const BATCH = 8;
/**
 * Suggestions come from this many places above and below in the ranking. The second number is used when most of the nearer
 * farmers are friends already.
 */
const NEARBY_PLACES = [20, 100] as const;
const FIRST_CALLERS = 2;
const FRIENDS_POINT = 7;

/** Neighbours of a similar level, the nearest first. */
const likeMinded = (player: Player): Neighbour[] => {
  const level = levelOf(player);
  const away = (other: Neighbour): number => Math.abs(other.level - level);
  return neighbours(player.server.site).toSorted((a, b) => away(a) - away(b));
};

/** Simulates what the neighbours have done since the player's last visit. */
function visitNeighbours(player: Player): void {
  const own = friendsOf(player);
  if (player.data('farm').name === '') return;
  if (!own.isKnown) {
    own.isKnown = true;
    for (const { uid } of likeMinded(player).slice(0, FIRST_CALLERS)) receive(player, uid);
  }
  neighboursAnswer(player);
  for (const [key, bond] of Object.entries(own.bonds)) bringGift(player, Number(key), bond);
  neighboursHelp(player);
}

/** Lights the red points for what is new since the player's last visit. */
function remind(player: Player): void {
  const { looked, news } = player.data('friends');
  const [missed] = Object.entries(news).filter(([, { time }]) => time > looked);
  if (missed) tellNews(player, Number(missed[0]));
  const helpInfo = wishesFor(player).find(
    ({ helpedUserInfo, helpedTime }) => helpedUserInfo?.uid !== player.uid && helpedTime > seconds(looked),
  );
  if (helpInfo) player.push('manage_friend_cmd', 'S2C_HELP_PUSH_MESSAGE', { messageType: HelpPush.Asked, helpInfo });
}

// ---- lists

/** Suggests farmers of a similar level: first players, then neighbours. */
function someoneNew(player: Player, farmers: AccountOrder): Entry[] {
  const { server } = player;
  const isNew = (uid: number): boolean =>
    uid !== player.uid &&
    applyStateOf(player, uid) === ApplyState.None &&
    player.data('friends').received[uid] === undefined;
  const pick = (uids: readonly number[], count: number): number[] => {
    const chosen: number[] = [];
    const left = [...uids];
    while (left.length > 0 && chosen.length < count) {
      const [uid] = left.splice(Math.floor(server.random() * left.length), 1);
      if (isNew(uid!)) chosen.push(uid!);
    }
    return chosen;
  };
  const players: number[] = [];
  for (const reach of NEARBY_PLACES) {
    const others = farmers.near(player.uid, reach).filter((uid) => !players.includes(uid));
    players.push(...pick(others, BATCH / 2 - players.length));
  }
  const others = likeMinded(player).map(({ uid }) => uid);
  const chosen = [...players, ...pick(others.slice(0, 5 * BATCH), BATCH - players.length)];
  return chosen.map((uid) => entryOf(player, uid));
}

/** Searches by the farm's name, the player's name or the uid. */
function find(player: Player, wanted: string, uid: number): number | undefined {
  const { server } = player;
  const { accounts } = server;
  const look = lookOf(wanted);
  const first = ([uid]: readonly number[]): number | undefined => uid;
  const named = (): number | undefined =>
    first(accounts.find('farm', 'name', look)) ??
    accounts.find('profile', 'name', look).find((one) => cardOf(server, one)) ??
    neighbours(server.site).find(({ farm }) => farm === wanted)?.uid ??
    first(accounts.find('farm', 'start', look));
  if (uid > 0 && cardOf(server, uid)) return uid;
  return wanted ? named() : undefined;
}

/** The error code of a failed search. 3: the player exists but has no farm. */
function whyNotFound({ server: { accounts } }: Player, name: string, uid: number): number {
  if (accounts.has(uid) || accounts.find('profile', 'name', lookOf(name)).length > 0) return 3;
  return uid > 0 ? 1 : 2;
}

const pageOf = <T>(list: readonly T[], page: number): T[] =>
  page < 1 ? [] : list.slice((page - 1) * PAGE, page * PAGE);

function applicationsOf(player: Player, page: number): Entry[] {
  const { received } = player.data('friends');
  const uids = Object.keys(received).map(Number);
  const latest = uids.sort((a, b) => received[b]! - received[a]!);
  return pageOf(latest, page).map((uid) => entryOf(player, uid));
}

export const friends: Module = (server) => {
  const family = 'manage_friend_cmd';
  server.keep('friends', () => ({
    bonds: {},
    ended: {},
    received: {},
    sent: {},
    news: {},
    left: 0,
    looked: 0,
    day: 0,
    given: 0,
    got: 0,
    isKnown: false,
  }));

  const farmers = server.accounts.order('farm', ({ name, exp }) => (name === '' ? 0 : exp));
  farmersOf.set(server, farmers);

  server.onLeave((player) => (player.data('friends').left = server.clock.now()));
  server.happened.on('deed', (player, { deed }) => {
    if (deed !== Deed.Enter) return;
    visitNeighbours(player);
    remind(player);
  });
  server.redPoints.set(FRIENDS_POINT, (player) => {
    const { bonds, received } = player.data('friends');
    return Object.keys(received).length > 0 || Object.values(bonds).some(({ gift }) => gift) || hasGifts(player);
  });

  const home = (player: Player) => {
    visitNeighbours(player);
    const giveTimes = giftsADay(player);
    return {
      userInfos: friendsUids(player).map((uid) => entryOf(player, uid)),
      friendCntUp: rowOf(player).friendLimit,
      giveInfo: [Math.max(0, giveTimes - friendsOf(player).given), giveTimes],
      ...helpCounts(player),
    };
  };

  server.on(family, {
    C2S_GET_FRIEND_HOME_INFO: (player) => say(family, 'S2C_RET_FRIEND_HOME_INFO', { friendHomeInfo: home(player) }),
    C2S_FRIEND_LIST: (player) =>
      say(family, 'S2C_FRIEND_LIST', {
        friendList: {
          ...home(player),
          requestInfos: applicationsOf(player, 1),
          helpInfoList: pageOf(wishesFor(player), 1),
          friendDynamicInfo: newsOf(player),
        },
      }),
    C2S_GET_FRIEND_ADD_APPLY: (player, { page }) =>
      say(family, 'S2C_RET_FRIEND_ADD_APPLY', { requestInfos: applicationsOf(player, page) }),
    C2S_GET_FRIEND_SEEK_INFO: (player, { page }) =>
      say(family, 'S2C_RET_FRIEND_SEEK_INFO', { helpInfoList: pageOf(wishesFor(player), page) }),
    C2S_GET_FRIEND_DYNAMIC_INFO(player) {
      player.data('friends').looked = server.clock.now();
      return say(family, 'S2C_RET_FRIEND_DYNAMIC_INFO', { friendDynamicInfo: newsOf(player) });
    },
    C2S_CHANGE_A_BATCH_INFO(player) {
      const userInfo = someoneNew(player, farmers);
      return say(family, 'S2C_CHANGE_A_BATCH_INFO', { errCode: userInfo.length > 0 ? 0 : 1, userInfo });
    },
    C2S_FIND_USER_INFO(player, { manageName, uid }) {
      // Limits the length: comparing a text of thousands of accents takes most of a second.
      const name = nameIn(manageName);
      const found = find(player, name, uid);
      if (found === undefined) return say(family, 'S2C_FIND_USER_INFO', { errCode: whyNotFound(player, name, uid) });
      return say(family, 'S2C_FIND_USER_INFO', { userInfo: entryOf(player, found) });
    },
    C2S_FRIEND_OPERATION: (player, { uid, operationType }) =>
      say(family, 'S2C_FRIEND_OPERATION', OPERATIONS[operationType]?.(player, uid) ?? { errCode: 7 }),
    C2S_FRIEND_GIVE_GIFT: (player, { uid }) => say(family, 'S2C_FRIEND_GIVE_GIFT', give(player, uid)),
    C2S_GET_FRIEND_GIFT: (player, { uid }) => say(family, 'S2C_GETGIFT_INFO', take(player, uid)),
  });
};
