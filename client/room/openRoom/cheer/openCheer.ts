import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { CheerDialog, NO_ANSWER } from './CheerDialog.ts';

/** True once the dialog stands. It stays away when its asker has gone meanwhile. */
export async function openCheer(asker: { isValid: boolean }): Promise<boolean> {
  const cheers = await socketSend.getFriendRoomCheerData();
  if (!asker.isValid) return false;
  if (cheers?.zhuweiInfo?.sw === 1) return Boolean(await ui.waitsOpen(CheerDialog, cheers));
  toast.show(cheers ? '活动已关闭' : NO_ANSWER);
  return false;
}
