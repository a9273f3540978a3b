import { apc } from '#client/framework/apc.ts';
import { ShareExtensions } from '#client/src/framework/profit/share-extensions.ts';

/** Sends a card that brings its reader to the game, and the reward to the player. */
export function inviteFriends(): void {
  const { text: title, path: imageUrl } = apc.shareCfg.getTargetCfg({ key: 'normal' });
  const query = `&tag=newInvite&uid=${apc.user.uid}`;
  ShareExtensions.share({ title, imageUrl, query, alwaysSuccess: true }, () => {});
}
