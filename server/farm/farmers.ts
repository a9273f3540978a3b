// How farmers see each other: players of this server and neighbours, who are bots with farms.

import type { MessageFields } from '#protocol/messages.ts';
import type { AccountOrder } from '../accounts.ts';
import { seconds } from '../clock.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';
import { borderOf } from '../wardrobe/worn.ts';
import { levelOf } from './experience.ts';
import { lastSeen, neighbourOf } from './neighbours.ts';

export type Card = NonNullable<
  NonNullable<MessageFields<'manage_friend_cmd', 'S2C_FRIEND_OPERATION'>['friendData']>['uInfo']
>;

/** Players with a farm, sorted by experience. */
export const farmersOf = new WeakMap<GameServer, AccountOrder>();

/** Null if the uid has no farm. */
export function cardOf(server: GameServer, uid: number): Card | null {
  const neighbour = neighbourOf(uid, server.site);
  if (neighbour) {
    const { farm: manorName, level: manorLevel, face: head, frame: borderId } = neighbour;
    const offTime = seconds(lastSeen(neighbour, server.clock.now()));
    return { uid, manorName, manorLevel, head, borderId, sex: neighbour.sex === 1 ? 0 : 1, offTime };
  }
  const player = otherPlayer(server, uid);
  const { name, sex } = player?.data('farm') ?? {};
  if (!player || !name) return null;
  const { face: head, created } = player.data('profile');
  const offTime = player.online ? 0 : seconds(player.data('friends').left || created);
  return { uid, manorName: name, manorLevel: levelOf(player), head, borderId: borderOf(player), sex, offTime };
}

/** Null for neighbours and unknown uids, which have no account. */
export const otherPlayer = (server: GameServer, uid: number): Player | null =>
  server.accounts.has(uid) ? server.player(uid) : null;

export const friendsUids = (player: Player): number[] => Object.keys(player.data('friends').bonds).map(Number);
export const areFriends = (player: Player, uid: number): boolean => uid in player.data('friends').bonds;
