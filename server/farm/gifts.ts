// Daily gifts between friends.

import type { MessageFields } from '#protocol/messages.ts';
import { FriendPush } from '#protocol/numbers.ts';
import { hasRoom } from '../goods.ts';
import type { Player } from '../player.ts';
import { Privilege, privilegeOf } from '../privileges.ts';
import { chanceOf } from '../ranking/people.ts';
import { Deed, done } from './deeds.ts';
import { giveReward } from './experience.ts';
import { otherPlayer } from './farmers.ts';
import { type Bond, friendsOf, giftsOf, rowOf, tell } from './friendships.ts';
import { neighbourOf } from './neighbours.ts';
import { goodsIn, inReward } from './tables.ts';

type Family = 'manage_friend_cmd';

export const giftsADay = (player: Player): number => rowOf(player).giveTimes + privilegeOf(player, Privilege.Gifts);

/** A neighbour brings a gift on some days, and always on the day after receiving one. */
export function bringGift(player: Player, uid: number, bond: Bond): void {
  const { day } = friendsOf(player);
  if (bond.gift || bond.thought === day || !neighbourOf(uid, player.server.site)) return;
  bond.thought = day;
  if (bond.given !== day - 1 && chanceOf(uid, day) > 0.4) return;
  bond.gift = 1;
  tell(player, FriendPush.Gift, uid, {});
}

/**
 * Stores a gift. The daily number is limited to the maximum number of friends, so that players can't farm gifts by
 * befriending many accounts for a moment.
 */
function arrive(player: Player, from: number): void {
  const own = friendsOf(player);
  const bond = own.bonds[from];
  if (!bond || own.got >= rowOf(player).friendLimit) return;
  own.got++;
  bond.gift = Number(bond.gift ?? 0) + 1;
  tell(player, FriendPush.Gift, from, {});
}

/** Error codes: 1 not friends, 2 already given today, 3 daily limit, 4 warehouse full. */
export function give(player: Player, uid: number): MessageFields<Family, 'S2C_FRIEND_GIVE_GIFT'> {
  const own = friendsOf(player);
  const bond = own.bonds[uid];
  const thanks = goodsIn(rowOf(player).friendAcquire);
  if (!bond) return { errCode: 1 };
  if (bond.given === own.day) return { errCode: 2 };
  if (own.given >= giftsADay(player)) return { errCode: 3 };
  if (!hasRoom(player, thanks)) return { errCode: 4 };
  own.given++;
  bond.given = own.day;
  giveReward(player, thanks);
  done(player, Deed.Gift);
  const other = otherPlayer(player.server, uid);
  if (other) arrive(other, player.uid);
  return { reward: inReward(thanks) };
}

/** Error codes: 1 already taken, 2 no gift, 3 not friends. */
export function take(player: Player, uid: number): MessageFields<Family, 'S2C_GETGIFT_INFO'> {
  const { bonds, day } = friendsOf(player);
  const bond = bonds[uid];
  if (!bond) return { errCode: 3 };
  if (!bond.gift) return { errCode: bond.taken === day ? 1 : 2 };
  const gift = giftsOf(player, bond);
  delete bond.gift;
  bond.taken = day;
  giveReward(player, gift);
  return { reward: inReward(gift) };
}
