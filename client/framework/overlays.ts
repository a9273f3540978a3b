import type { Prefab } from '#engine';
import { R } from '../core/common/reference/R.ts';
import { netTips } from './nettips/net-tips.ts';
import { res } from './res/res-root.ts';
import type { AssetRoute } from './res/res-route.ts';
import { toast } from './toast/toast-module.ts';
import { waits } from './waits/waits-root.ts';
import { WaitsView } from './waits/waits-view.ts';

async function take(route: AssetRoute<Prefab>): Promise<Prefab> {
  const loaded = await res.load(route);
  if (!loaded.ok) throw loaded.err;
  return loaded.value;
}

/** Puts toast, waiting view and network notice above everything in the running scene. */
export async function openOverlays(): Promise<void> {
  const { overlay } = R.common;
  toast.init(await take(overlay.toast));
  waits.view = WaitsView.create(await take(overlay.waits));
  netTips.init(await take(overlay.netTips));
}
