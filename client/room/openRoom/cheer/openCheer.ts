import { apc } from '#client/framework/apc.ts';
import { toast } from '#client/framework/toast/toast-module.ts';

export const NO_ANSWER = '请求数据错误！';

/** True once the dialog stands. It stays away when its asker has gone meanwhile. */
export async function openCheer(asker: { isValid: boolean }): Promise<boolean> {
  const cheers = await apc.socketSend.getFriendRoomCheerData();
  if (!asker.isValid) return false;
  if (cheers) return Boolean(await apc.ui.waitsOpen(apc.CheerDialog, cheers));
  toast.show(NO_ANSWER);
  return false;
}
