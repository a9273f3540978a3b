// Friendships and applications, and the messages that friends get about them.

import type { MessageFields } from '#protocol/messages.ts';
import { ApplyState, FriendGift, FriendPush } from '#protocol/numbers.ts';
import type { Item } from '#protocol/webApi.ts';
import type { AccountOrder } from '../accounts.ts';
import { HOUR_MS, SECOND_MS, seconds } from '../clock.ts';
import { ofToday } from '../daily/ofToday.ts';
import { sendMail } from '../mail/box.ts';
import { Pace } from '../pace.ts';
import type { Player } from '../player.ts';
import { chanceOf } from '../ranking/people.ts';
import type { GameServer } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { levelOf } from './experience.ts';
import { areFriends, cardOf, farmersOf, friendsUids, otherPlayer } from './farmers.ts';
import { goodsIn, LEVELS } from './tables.ts';

/**
 * `taken`, `given`: the last days on which the player took this friend's gift and gave one. `gift`: how many gifts wait;
 * `true` counts as one.
 */
export interface Bond {
  taken: number;
  given: number;
  gift?: number | true;
  /** For neighbours: the last day on which a gift was considered. */
  thought?: number;
  /** When the friend applied or accepted, in milliseconds. */
  met?: number;
}

declare global {
  interface AccountSections {
    /** Keys are the other farmers' uids. Times are in milliseconds. */
    friends: {
      bonds: Record<number, Bond>;
      /** Today's gifts of ended friendships, so that renewing one brings no second gift. */
      ended: Record<number, Pick<Bond, 'taken' | 'given'>>;
      /** Applications to this player, unanswered. */
      received: Record<number, number>;
      /** Applications to neighbours. */
      sent: Record<number, number>;
      news: Record<number, { type: News; time: number }>;
      /** `left`: when the player last left the game. `looked`: when the player last opened the list of friends. */
      left: number;
      looked: number;
      day: number;
      /** Gifts given and received on `day`. */
      given: number;
      got: number;
      /** The first neighbours have applied for friendship. */
      isKnown: boolean;
    };
  }
}

type Family = 'manage_friend_cmd';
export type Entry = NonNullable<MessageFields<Family, 'S2C_FRIEND_OPERATION'>['friendData']>;
type Refused = { errCode: number };

enum News {
  Accepted = 1,
  Ended,
}
enum Operation {
  Apply = 1,
  Accept,
  Ignore,
  End,
}

/** The limit for unanswered applications, and for news. */
const MAX_KEPT = 100;
/**
 * Rate limit for applications: after being ignored this often by the same player, a farmer can apply again only every so
 * many milliseconds.
 */
const [MAX_IGNORED, IGNORED_MS] = [2, 8 * HOUR_MS];

/** Keys are pairs: the uid of the ignored farmer and that of the player. */
const ignored = new WeakMap<GameServer, Pace<string>>();
const ignoredOn = (server: GameServer): Pace<string> => {
  const known = ignored.get(server) ?? new Pace(server.clock, IGNORED_MS, MAX_IGNORED);
  ignored.set(server, known);
  return known;
};

/** Resets the daily counts on a new day. */
export const friendsOf = (player: Player): AccountSections['friends'] =>
  ofToday(player, 'friends', { given: 0, got: 0, ended: {} });

export const rowOf = (player: Player) => LEVELS[levelOf(player) - 1]!;
const isFull = (player: Player): boolean => friendsUids(player).length >= rowOf(player).friendLimit;

export function applyStateOf(player: Player, uid: number): number {
  if (areFriends(player, uid)) return ApplyState.Friends;
  const waits =
    otherPlayer(player.server, uid)?.data('friends').received[player.uid] ?? player.data('friends').sent[uid];
  return waits === undefined ? ApplyState.None : ApplyState.Applied;
}

export function entryOf(player: Player, uid: number): Entry {
  const { bonds, received, day } = friendsOf(player);
  const bond = bonds[uid];
  const uInfo = cardOf(player.server, uid);
  // A neighbour who has just applied or accepted was online then, even if the simulated schedule says otherwise.
  if (uInfo?.offTime) uInfo.offTime = Math.max(uInfo.offTime, seconds(received[uid] ?? bond?.met ?? 0));
  return {
    uInfo,
    applyState: applyStateOf(player, uid),
    applyTime: seconds(received[uid] ?? 0),
    giftState: bond?.gift ? FriendGift.Open : bond?.taken === day ? FriendGift.Done : FriendGift.None,
    giveState: bond ? (bond.given === day ? FriendGift.Done : FriendGift.Open) : FriendGift.None,
  };
}

// ---- applications and friendships

export const tell = (
  player: Player,
  messageType: (typeof FriendPush)[keyof typeof FriendPush],
  uid: number,
  more: MessageFields<Family, 'S2C_FRIEND_PUSH_MESSAGE'>,
) => player.push('manage_friend_cmd', 'S2C_FRIEND_PUSH_MESSAGE', { messageType, uid, ...more });

function newsFrom(player: Player, uid: number) {
  const { type, time } = player.data('friends').news[uid]!;
  return { uInfo: cardOf(player.server, uid), type, recordTime: seconds(time) };
}

/** Latest first. */
export function newsOf(player: Player) {
  const { news } = player.data('friends');
  const uids = Object.keys(news).map(Number);
  return uids.sort((a, b) => news[b]!.time - news[a]!.time).map((uid) => newsFrom(player, uid));
}

export const tellNews = (player: Player, uid: number): void =>
  tell(player, FriendPush.News, uid, { friendDynamicInfo: newsFrom(player, uid) });

function note(player: Player, uid: number, type: News): void {
  const { news } = player.data('friends');
  news[uid] = { type, time: player.server.clock.now() };
  keepLatest(news, ({ time }) => time);
  tellNews(player, uid);
}

function bind(player: Player, uid: number): void {
  const own = player.data('friends');
  const met = own.received[uid] ?? player.server.clock.now();
  delete own.received[uid];
  delete own.sent[uid];
  own.bonds[uid] = { taken: 0, given: 0, ...own.ended[uid], thought: friendsOf(player).day, met };
  done(player, Deed.Friend);
}

/** How long a neighbour takes to accept. */
const thinksFor = (uid: number): number => (8 + 40 * chanceOf(uid, 1)) * SECOND_MS;

/** Lets neighbours accept the player's applications, as far as the list of friends has room. */
export function neighboursAnswer(player: Player): void {
  const now = player.server.clock.now();
  for (const [key, time] of Object.entries(player.data('friends').sent))
    if (time + thinksFor(Number(key)) <= now && !isFull(player)) hearAccepted(player, Number(key));
}

/** Tells the player that an application was accepted. */
function hearAccepted(player: Player, uid: number): void {
  bind(player, uid);
  tell(player, FriendPush.Accepted, uid, { userInfo: entryOf(player, uid) });
  note(player, uid, News.Accepted);
}

function keepLatest<T>(all: Record<number, T>, timeOf: (one: T) => number, farmers?: AccountOrder): void {
  const uids = Object.keys(all).map(Number);
  if (uids.length <= MAX_KEPT) return;
  const got = (uid: number): number => farmers?.scoreOf(uid) ?? 0;
  uids.sort((a, b) => got(b) - got(a) || timeOf(all[b]!) - timeOf(all[a]!));
  for (const uid of uids.slice(MAX_KEPT)) delete all[uid];
}

/**
 * Stores an application. Above the limit the farmers with the lowest levels are dropped, so that a flood of new accounts
 * can't push out real friends.
 */
export function receive(player: Player, uid: number): void {
  const { received } = player.data('friends');
  // A full list drops one application, and its sender can apply again. The player would be notified each time.
  const isTold = Object.keys(received).length < MAX_KEPT;
  received[uid] = player.server.clock.now();
  keepLatest(received, (time) => time, farmersOf.get(player.server));
  if (isTold) tell(player, FriendPush.Applied, uid, { userInfo: entryOf(player, uid) });
}

/** Error codes: 1 already friends, 2 already applied, 3 the player's own limit, 7 one of the two has no farm. */
function apply(player: Player, uid: number): Refused {
  if (uid === player.uid || !cardOf(player.server, uid) || !cardOf(player.server, player.uid)) return { errCode: 7 };
  const state = applyStateOf(player, uid);
  if (state !== ApplyState.None) return { errCode: state === ApplyState.Friends ? 1 : 2 };
  if (isFull(player)) return { errCode: 3 };
  const other = otherPlayer(player.server, uid);
  if (other && !ignoredOn(player.server).mayGoOn(`${player.uid} ${uid}`)) return { errCode: 2 };
  if (other) receive(other, player.uid);
  else {
    player.data('friends').sent[uid] = player.server.clock.now();
    player.server.after(thinksFor(uid), () => neighboursAnswer(player));
  }
  return { errCode: 0 };
}

/** Error codes: 3 the player's own limit, 4 the application is gone, 5 the other farmer's limit. */
function accept(player: Player, uid: number): Refused & { friendData?: Entry } {
  if (player.data('friends').received[uid] === undefined) return { errCode: 4 };
  const other = otherPlayer(player.server, uid);
  if (isFull(player)) return { errCode: 3 };
  if (other && isFull(other)) return { errCode: 5 };
  bind(player, uid);
  if (other) hearAccepted(other, player.uid);
  return { errCode: 0, friendData: entryOf(player, uid) };
}

/** The contents of this friend's waiting gifts. */
export const giftsOf = (player: Player, { gift = 0 }: Bond): Item[] =>
  goodsIn(rowOf(player).friendGift).map(({ id, num }) => ({ id, num: num * Number(gift) }));

/** Ends the friendship on one side. Gifts that still wait are sent by mail. */
function unbind(player: Player, uid: number): void {
  const { bonds, ended, day } = friendsOf(player);
  const bond = bonds[uid]!;
  const { taken, given, gift } = bond;
  if (gift) {
    const { manorName = '' } = cardOf(player.server, uid) ?? {};
    const goods = giftsOf(player, bond);
    sendMail(player, { title: '好友礼物', text: `这是${manorName}送给您的礼物，请收下！`, goods, isHis: true });
  }
  ended[uid] = { taken: gift ? day : taken, given };
  delete bonds[uid];
}

function end(player: Player, uid: number): Refused {
  if (!areFriends(player, uid)) return { errCode: 4 };
  unbind(player, uid);
  const other = otherPlayer(player.server, uid);
  if (other) {
    unbind(other, player.uid);
    tell(other, FriendPush.Ended, player.uid, {});
    note(other, player.uid, News.Ended);
  }
  return { errCode: 0 };
}

function ignore(player: Player, uid: number): Refused {
  const { received } = player.data('friends');
  if (received[uid] !== undefined) ignoredOn(player.server).count(`${uid} ${player.uid}`);
  delete received[uid];
  return { errCode: 0 };
}

export const OPERATIONS: Readonly<Record<number, (player: Player, uid: number) => Refused & { friendData?: Entry }>> = {
  [Operation.Apply]: apply,
  [Operation.Accept]: accept,
  [Operation.Ignore]: ignore,
  [Operation.End]: end,
};
