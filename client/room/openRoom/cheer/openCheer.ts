import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { CheerDialog } from './CheerDialog.ts';

/** Returns true when the dialog has opened. It doesn't open if `asker` has closed meanwhile. */
export async function openCheer(asker: { isValid: boolean }): Promise<boolean> {
  const cheers = await ask(asker, socketSend.getFriendRoomCheerData());
  if (cheers?.zhuweiInfo?.sw === 1) return Boolean(await ui.waitsOpen(CheerDialog, cheers));
  if (cheers) toast.show('活动已关闭');
  return false;
}
