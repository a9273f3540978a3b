// Opens the friends dialog, visits friends' farms, and returns home.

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

/** Runs one journey at a time; further taps are ignored. */
async function travel(go: () => Promise<void>): Promise<void> {
  if (way.isTaken) return;
  way.isTaken = true;
  try {
    await go();
  } finally {
    way.isTaken = false;
  }
}

/** Loads the lists before it opens the dialog, which loads nothing itself. */
export const openFriends = (page = 0): Promise<void> =>
  travel(async () => {
    const loaded = await farm.player!.friend.commandFriendHome();
    if (loaded.ok) await skipManager.skip(SkipID.FriendsDialog, Math.max(0, page));
    else toast.show(loaded.err);
  });

/** Replaces the current farm with another farmer's. */
export const visitFarm = (uid: number): Promise<void> =>
  travel(async () => {
    const { manor, player } = farm;
    if (!manor || !player) return;
    if (manor.accessPlayer?.uid === uid) {
      if (apc.FriendsDialog) ui.closeAs(apc.FriendsDialog);
      return;
    }
    // The list of friends may be outdated, so load it as well.
    const [seen] = await Promise.all([player.friend.commandLookFriend(uid), player.friend.loadFriends()]);
    if (!seen.ok || !seen.value.manageInfo) {
      toast.show(seen.err ?? '玩家不存在!');
      return;
    }
    // Pushes for that farm wait until its map is ready.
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
