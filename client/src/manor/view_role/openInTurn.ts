import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { LayerClass } from '#client/framework/ui/UILayer.ts';

/** Opens a dialog about good news, or queues it behind the open dialogs. */
export async function openInTurn(type: LayerClass, priority: number, data: object): Promise<void> {
  popQueueIns.clearUI();
  if (ui.getDialogs().length === 0) await ui.waitsOpen(type, data);
  else popQueueIns.append(type, priority, data);
}
