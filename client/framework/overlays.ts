import type { Prefab } from '#engine';
import { netTips } from './nettips/net-tips.ts';
import { toast } from './toast/toast-module.ts';
import { ui } from './ui/ui-root.ts';
import { waits } from './waits/waits-root.ts';
import { WaitsView } from './waits/waits-view.ts';

export interface OverlayPrefabs {
  pre_toast: Prefab;
  pre_waits: Prefab;
  pre_netTips: Prefab;
}

/** Creates the toast, the waiting view and the network notice above everything else in the running scene. */
export function openOverlays({ pre_toast, pre_waits, pre_netTips }: OverlayPrefabs): void {
  toast.init(pre_toast);
  toast.ui!.titleInFront = () => ui.getDialogs().at(-1)?.node.find('nd_main/ribbon') ?? null;
  waits.view = WaitsView.create(pre_waits);
  netTips.init(pre_netTips);
}
