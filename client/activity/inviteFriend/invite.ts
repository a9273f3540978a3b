import { user } from '#client/core/data/WxUserData.ts';
import { shareCfg } from '#client/src/common/ShareCfgMgr.ts';
import { ShareExtensions } from '#client/src/framework/profit/share-extensions.ts';

/** Shares an invitation. The player gets a reward when a friend uses it. */
export function inviteFriends(): void {
  const { text: title, path: imageUrl } = shareCfg.getTargetCfg({ key: 'normal' });
  const query = `&tag=newInvite&uid=${user.uid}`;
  ShareExtensions.share({ title, imageUrl, query, alwaysSuccess: true }, () => {});
}
