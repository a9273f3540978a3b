// Helpers shared by the lists of friends.

import type { Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ApplyState, FriendGift } from '#protocol/numbers.ts';
import type { FriendRecord, ManorFriend, Rewards } from '../core/friend/ManorFriend.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';

export const friendModel = (): ManorFriend => farm.player!.friend;

/** Formats how long ago a server time in seconds was. */
export const agoText = (time: number | string): string =>
  friendModel().secondTimestampTimeDHM((farm.manor?.serverTime ?? 0) - Number(time));

export const enable = (button: Node, isOn: boolean): void => {
  button.getComponent(Button)!.disable = !isOn;
};

/** The player's own row in the list. */
export function ownRecord(): FriendRecord {
  const { manorName = '', lv = 0 } = farm.player ?? {};
  const { uid, uface, borderId } = user;
  const uInfo = { uid: uid ?? 0, manorName, manorLevel: lv, head: uface, borderId, sex: 0, offTime: 0 };
  return { uInfo, applyState: ApplyState.None, applyTime: 0, giftState: FriendGift.Done, giveState: FriendGift.Done };
}

export const isOwn = ({ uInfo }: Pick<FriendRecord, 'uInfo'>): boolean => uInfo?.uid === user.uid;

/** Returns whether the request succeeded, and shows the error if not. */
export function succeeded<T extends { ok: boolean; err?: unknown }>(result: T): result is T & { ok: true } {
  if (!result.ok) toast.show(String(result.err));
  return result.ok;
}

/** Sends the requests one after the other until one is refused, and returns all rewards together. */
export async function allRewards(
  records: readonly FriendRecord[],
  ask: (uid: number) => ReturnType<ManorFriend['commandGetGift']>,
): Promise<Rewards> {
  const rewards: Rewards = [];
  for (const uid of records.map(({ uInfo }) => uInfo?.uid ?? 0)) {
    const answer = await ask(uid);
    if (!succeeded(answer)) break;
    for (const good of answer.value) {
      const known = rewards.find(({ id }) => id === good.id);
      if (known) known.num = Number(known.num) + Number(good.num);
      else rewards.push({ ...good });
    }
  }
  return rewards;
}

/** The ids belong to the farm's table of items. */
export const showRewards = (rewards: Rewards): void =>
  ManorRewardDialog.showUI({ propInfo: rewards.map(({ id, num }) => ({ id, cnt: Number(num) })) });
