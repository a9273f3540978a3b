// To the friends, to their farms, and home again.

import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

declare global {
  interface ApcMembers {
    visitFarm: typeof visitFarm;
  }
}

const way = { isTaken: false };

/** One journey at a time: a second tap changes nothing. */
async function travel(go: () => Promise<void>): Promise<void> {
  if (way.isTaken) return;
  way.isTaken = true;
  try {
    await go();
  } finally {
    way.isTaken = false;
  }
}

/** The dialog itself loads nothing. */
export const openFriends = (page = 0): Promise<void> =>
  travel(async () => {
    const loaded = await farm.player!.friend.commandFriendHome();
    if (loaded.ok) await skipManager.skip(SkipID.FriendsDialog, Math.max(0, page));
    else toast.show(loaded.err);
  });

/** Shows another farmer's farm in place of the one on the screen. */
export const visitFarm = (uid: number): Promise<void> =>
  travel(async () => {
    const { manor, player } = farm;
    if (!manor || !player) return;
    if (manor.accessPlayer?.uid === uid) {
      if (apc.FriendsDialog) ui.closeAs(apc.FriendsDialog);
      return;
    }
    // Nobody has kept the list since it was seen last: this may be a friend by now, or none any more.
    const [seen] = await Promise.all([player.friend.commandLookFriend(uid), player.friend.loadFriends()]);
    if (!seen.ok || !seen.value.manageInfo) {
      toast.show(seen.err ?? '玩家不存在!');
      return;
    }
    // What else comes of that farm waits until it is there.
    manor.mapCompFinishFriend = false;
    await player.exitAllMode();
    const before = manor.accessPlayer;
    const view = (before?.map ?? farm.map)?.view;
    if (!view) return;
    manor.leaveBehind(before);
    await player.friend.changeAccessPlayer(seen.value.manageInfo);
    if (view.isValid) await view.enterOtherMap(manor.accessPlayer!.map!);
    else manor.forgetVisits();
  });

export const goHome = (): Promise<void> =>
  travel(async () => {
    const { manor, map } = farm;
    const visited = manor?.accessPlayer;
    if (!visited || !map) return;
    manor.mapCompFinishFriend = false;
    await visited.map?.view?.enterOtherMap(map);
    manor.leaveBehind(visited);
    manor.accessPlayer = undefined;
  });

apc.defineVar('visitFarm', visitFarm);
