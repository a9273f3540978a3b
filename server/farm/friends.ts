// Friends among the farmers: who is whose friend, applications, daily gifts and news. The neighbours, who have no
// accounts, take their time, and what they have done shows when the player comes by.
import type { MessageFields } from '../../client/protocol/messages.ts';
import { dayOf } from '../clock.ts';
import { hasRoom } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { chanceOf } from '../ranking/people.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { areFriends, cardOf, friendsUids, otherPlayer } from './farmers.ts';
import { hasGifts, helpCounts, neighboursHelp, wishesFor } from './helping.ts';
import { seconds } from './home.ts';
import { type Neighbour, neighbourOf, neighbours } from './neighbours.ts';
import { giveReward, levelOf } from './role.ts';
import { goodsIn, inReward, LEVELS } from './tables.ts';

/** Days on which the player took this friend's gift and gave him one. `gift`: one waits. */
interface Bond {
  taken: number;
  given: number;
  gift?: true;
  /** Of a neighbour: the last day on which he thought of bringing something. */
  thought?: number;
}

declare global {
  interface AccountSections {
    /** By the others' numbers. Times are milliseconds. */
    friends: {
      bonds: Record<number, Bond>;
      /** Applications that wait for this player's answer. */
      received: Record<number, number>;
      /** Applications to neighbours. */
      sent: Record<number, number>;
      news: Record<number, { type: News; time: number }>;
      /** When the player has left the game. */
      left: number;
      day: number;
      /** On that day. */
      given: number;
      /** Neighbours have said hello. */
      isKnown: boolean;
    };
  }
}

type Family = 'manage_friend_cmd';
type Entry = NonNullable<MessageFields<Family, 'S2C_FRIEND_OPERATION'>['friendData']>;
type Refused = { errCode: number };

enum News {
  Accepted = 1,
  Ended,
}
enum Push {
  Accepted = 1,
  Applied,
  Ended,
  Gift,
  News,
}
enum Operation {
  Apply = 1,
  Accept,
  Ignore,
  End,
}
const NOTHING = 0;
const APPLIED = 1;
const FRIENDS = 2;

const SECOND = 1000;
const PAGE = 20;
const BATCH = 8;
const FIRST_CALLERS = 2;
const FRIENDS_POINT = 7;

/** Today's counts begin anew each day. */
export function friendsOf(player: Player): AccountSections['friends'] {
  const own = player.data('friends');
  const day = dayOf(player.server.clock.now());
  return own.day === day ? own : Object.assign(own, { day, given: 0 });
}

const rowOf = (player: Player) => LEVELS[levelOf(player) - 1]!;
const isFull = (player: Player): boolean => friendsUids(player).length >= rowOf(player).friendLimit;

function applyStateOf(player: Player, uid: number): number {
  if (areFriends(player, uid)) return FRIENDS;
  const waits =
    otherPlayer(player.server, uid)?.data('friends').received[player.uid] ?? player.data('friends').sent[uid];
  return waits === undefined ? NOTHING : APPLIED;
}

function entryOf(player: Player, uid: number): Entry {
  const { bonds, received, day } = friendsOf(player);
  const bond = bonds[uid];
  return {
    uInfo: cardOf(player.server, uid),
    applyState: applyStateOf(player, uid),
    applyTime: seconds(received[uid] ?? 0),
    giftState: bond?.gift ? 1 : bond?.taken === day ? 2 : 0,
    giveState: bond ? (bond.given === day ? 2 : 1) : 0,
  };
}

// ---- applications and friendships

const tell = (player: Player, messageType: Push, uid: number, more: MessageFields<Family, 'S2C_FRIEND_PUSH_MESSAGE'>) =>
  player.push('manage_friend_cmd', 'S2C_FRIEND_PUSH_MESSAGE', { messageType, uid, ...more });

function note(player: Player, uid: number, type: News): void {
  const time = player.server.clock.now();
  player.data('friends').news[uid] = { type, time };
  const friendDynamicInfo = { uInfo: cardOf(player.server, uid), type, recordTime: seconds(time) };
  tell(player, Push.News, uid, { friendDynamicInfo });
}

function bind(player: Player, uid: number): void {
  const own = player.data('friends');
  delete own.received[uid];
  delete own.sent[uid];
  own.bonds[uid] = { taken: 0, given: 0 };
  done(player, Deed.Friend);
}

/** His application was accepted. */
function hearAccepted(player: Player, uid: number): void {
  bind(player, uid);
  tell(player, Push.Accepted, uid, { userInfo: entryOf(player, uid) });
  note(player, uid, News.Accepted);
}

function receive(player: Player, uid: number): void {
  player.data('friends').received[uid] = player.server.clock.now();
  tell(player, Push.Applied, uid, { userInfo: entryOf(player, uid) });
}

/** 1 friends already, 2 applied already, 3 the own limit, 7 nobody. */
function apply(player: Player, uid: number): Refused {
  if (uid === player.uid || !cardOf(player.server, uid)) return { errCode: 7 };
  const state = applyStateOf(player, uid);
  if (state !== NOTHING) return { errCode: state === FRIENDS ? 1 : 2 };
  if (isFull(player)) return { errCode: 3 };
  const other = otherPlayer(player.server, uid);
  if (other) receive(other, player.uid);
  else {
    player.data('friends').sent[uid] = player.server.clock.now();
    player.server.after(thinksFor(uid), () => visitNeighbours(player));
  }
  return { errCode: 0 };
}

/** 3 the own limit, 4 no such application any more, 5 the other's limit. */
function accept(player: Player, uid: number): Refused & { friendData?: Entry } {
  if (player.data('friends').received[uid] === undefined) return { errCode: 4 };
  const other = otherPlayer(player.server, uid);
  if (isFull(player)) return { errCode: 3 };
  if (other && isFull(other)) return { errCode: 5 };
  bind(player, uid);
  if (other) hearAccepted(other, player.uid);
  return { errCode: 0, friendData: entryOf(player, uid) };
}

function end(player: Player, uid: number): Refused {
  if (!areFriends(player, uid)) return { errCode: 4 };
  delete player.data('friends').bonds[uid];
  const other = otherPlayer(player.server, uid);
  if (other) {
    delete other.data('friends').bonds[player.uid];
    tell(other, Push.Ended, player.uid, {});
    note(other, player.uid, News.Ended);
  }
  return { errCode: 0 };
}

function ignore(player: Player, uid: number): Refused {
  delete player.data('friends').received[uid];
  return { errCode: 0 };
}

const OPERATIONS: Readonly<Record<number, (player: Player, uid: number) => Refused & { friendData?: Entry }>> = {
  [Operation.Apply]: apply,
  [Operation.Accept]: accept,
  [Operation.Ignore]: ignore,
  [Operation.End]: end,
};

// ---- the neighbours

/** Before a neighbour accepts. */
const thinksFor = (uid: number): number => (8 + 40 * chanceOf(uid, 1)) * SECOND;

/** Those who have got about as far, the nearest first. */
const likeMinded = (player: Player): Neighbour[] => {
  const level = levelOf(player);
  const away = (other: Neighbour): number => Math.abs(other.level - level);
  return neighbours(player.server.site).sort((a, b) => away(a) - away(b));
};

/** What the neighbours have done since the player was here last. */
export function visitNeighbours(player: Player): void {
  const own = friendsOf(player);
  const now = player.server.clock.now();
  if (player.data('farm').name === '') return;
  if (!own.isKnown) {
    own.isKnown = true;
    for (const { uid } of likeMinded(player).slice(0, FIRST_CALLERS)) receive(player, uid);
  }
  for (const [key, time] of Object.entries(own.sent))
    if (time + thinksFor(Number(key)) <= now && !isFull(player)) hearAccepted(player, Number(key));
  for (const [key, bond] of Object.entries(own.bonds)) bringGift(player, Number(key), bond);
  neighboursHelp(player);
}

/** Some days a neighbour brings a gift, and always on the day after he got one. */
function bringGift(player: Player, uid: number, bond: Bond): void {
  const { day } = friendsOf(player);
  if (bond.gift || bond.thought === day || !neighbourOf(uid, player.server.site)) return;
  bond.thought = day;
  if (bond.given !== day - 1 && chanceOf(uid, day) > 0.4) return;
  bond.gift = true;
  tell(player, Push.Gift, uid, {});
}

// ---- gifts

/** 1 no friends, 2 given today, 3 the day's limit, 4 warehouse full. */
function give(player: Player, uid: number): MessageFields<Family, 'S2C_FRIEND_GIVE_GIFT'> {
  const own = friendsOf(player);
  const bond = own.bonds[uid];
  const { giveTimes, friendAcquire } = rowOf(player);
  const thanks = goodsIn(friendAcquire);
  if (!bond) return { errCode: 1 };
  if (bond.given === own.day) return { errCode: 2 };
  if (own.given >= giveTimes) return { errCode: 3 };
  if (!hasRoom(player, thanks)) return { errCode: 4 };
  own.given++;
  bond.given = own.day;
  giveReward(player, thanks);
  done(player, Deed.Gift);
  const other = otherPlayer(player.server, uid);
  const back = other?.data('friends').bonds[player.uid];
  if (other && back) {
    back.gift = true;
    tell(other, Push.Gift, player.uid, {});
  }
  return { reward: inReward(thanks) };
}

/** 1 taken already, 2 no gift, 3 no friends. */
function take(player: Player, uid: number): MessageFields<Family, 'S2C_GETGIFT_INFO'> {
  const { bonds, day } = friendsOf(player);
  const bond = bonds[uid];
  if (!bond) return { errCode: 3 };
  if (!bond.gift) return { errCode: bond.taken === day ? 1 : 2 };
  const gift = goodsIn(rowOf(player).friendGift);
  delete bond.gift;
  bond.taken = day;
  giveReward(player, gift);
  return { reward: inReward(gift) };
}

// ---- lists

/** Other players with a farm come first, then neighbours of about the same level. */
function someoneNew(player: Player): Entry[] {
  const { server } = player;
  const isNew = (uid: number): boolean =>
    uid !== player.uid && applyStateOf(player, uid) === NOTHING && player.data('friends').received[uid] === undefined;
  const pick = (uids: readonly number[], count: number): number[] =>
    uids
      .map((uid) => ({ uid, rank: server.random() }))
      .sort((a, b) => a.rank - b.rank)
      .slice(0, count)
      .map(({ uid }) => uid);
  const players = server.accounts.uids.filter((uid) => isNew(uid) && cardOf(server, uid));
  const others = likeMinded(player).flatMap(({ uid }) => (isNew(uid) ? [uid] : []));
  const chosen = pick(players, BATCH / 2);
  return [...chosen, ...pick(others.slice(0, 5 * BATCH), BATCH - chosen.length)].map((uid) => entryOf(player, uid));
}

/** By the farm's name or by the player's number. */
function find(player: Player, name: string, uid: number): number | undefined {
  const { server } = player;
  const wanted = name.trim();
  const farmOf = (other: number): string => server.player(other).data('farm').name;
  const named = (): number | undefined =>
    server.accounts.uids.find((other) => farmOf(other) === wanted) ??
    neighbours(server.site).find(({ farm }) => farm === wanted)?.uid;
  if (uid > 0 && cardOf(server, uid)) return uid;
  return wanted ? named() : undefined;
}

const pageOf = <T>(list: readonly T[], page: number): T[] =>
  page < 1 ? [] : list.slice((page - 1) * PAGE, page * PAGE);

function applicationsOf(player: Player): Entry[] {
  const { received } = player.data('friends');
  const uids = Object.keys(received).map(Number);
  return uids.sort((a, b) => received[b]! - received[a]!).map((uid) => entryOf(player, uid));
}

const newsOf = (player: Player) =>
  Object.entries(player.data('friends').news).map(([uid, { type, time }]) => ({
    uInfo: cardOf(player.server, Number(uid)),
    type,
    recordTime: seconds(time),
  }));

export const friends: Module = (server) => {
  const family = 'manage_friend_cmd';
  server.keep('friends', () => ({
    bonds: {},
    received: {},
    sent: {},
    news: {},
    left: 0,
    day: 0,
    given: 0,
    isKnown: false,
  }));

  server.onLeave((player) => (player.data('friends').left = server.clock.now()));
  server.happened.on('deed', (player, { deed }) => {
    if (deed === Deed.Enter) visitNeighbours(player);
  });
  server.redPoints.set(FRIENDS_POINT, (player) => {
    const { bonds, received } = player.data('friends');
    return Object.keys(received).length > 0 || Object.values(bonds).some(({ gift }) => gift) || hasGifts(player);
  });

  const home = (player: Player) => {
    visitNeighbours(player);
    const { giveTimes, friendLimit } = rowOf(player);
    return {
      userInfos: friendsUids(player).map((uid) => entryOf(player, uid)),
      friendCntUp: friendLimit,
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
          requestInfos: pageOf(applicationsOf(player), 1),
          helpInfoList: pageOf(wishesFor(player), 1),
          friendDynamicInfo: newsOf(player),
        },
      }),
    C2S_GET_FRIEND_ADD_APPLY: (player, { page }) =>
      say(family, 'S2C_RET_FRIEND_ADD_APPLY', { requestInfos: pageOf(applicationsOf(player), page) }),
    C2S_GET_FRIEND_SEEK_INFO: (player, { page }) =>
      say(family, 'S2C_RET_FRIEND_SEEK_INFO', { helpInfoList: pageOf(wishesFor(player), page) }),
    C2S_GET_FRIEND_DYNAMIC_INFO: (player) =>
      say(family, 'S2C_RET_FRIEND_DYNAMIC_INFO', { friendDynamicInfo: newsOf(player) }),
    C2S_CHANGE_A_BATCH_INFO(player) {
      const userInfo = someoneNew(player);
      return say(family, 'S2C_CHANGE_A_BATCH_INFO', { errCode: userInfo.length > 0 ? 0 : 1, userInfo });
    },
    C2S_FIND_USER_INFO(player, { manageName, uid }) {
      const found = find(player, manageName, uid);
      if (found === undefined) return say(family, 'S2C_FIND_USER_INFO', { errCode: uid > 0 ? 1 : 2 });
      return say(family, 'S2C_FIND_USER_INFO', { userInfo: entryOf(player, found) });
    },
    C2S_FRIEND_OPERATION: (player, { uid, operationType }) =>
      say(family, 'S2C_FRIEND_OPERATION', OPERATIONS[operationType]?.(player, uid) ?? { errCode: 7 }),
    C2S_FRIEND_GIVE_GIFT: (player, { uid }) => say(family, 'S2C_FRIEND_GIVE_GIFT', give(player, uid)),
    C2S_GET_FRIEND_GIFT: (player, { uid }) => say(family, 'S2C_GETGIFT_INFO', take(player, uid)),
  });
};
