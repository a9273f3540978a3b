// Loads the login screen, the lobby and the message definitions while the player still types the account name. Hosts that
// log in at once leave no time for this.

import { engine, type Prefab } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { res } from '#client/framework/res/res-root.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { nextFrame } from '#client/framework/shared/utils/waiting.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { LoginUi } from '../gameUi/login/LoginUi.ts';
import { mainSocket } from '../net/websocket/TovrakSocketClient.ts';
import { coreScriptsTask } from './BootTasks.ts';
import { hallPhasePreloadTask } from './PreloadTasks.ts';
import { Stage } from './Stage.ts';

export async function makeHeadStart(): Promise<void> {
  // Draw the first screen first.
  await nextFrame();
  if (Stage.loaded) return;
  engine.renderer?.rehearse();
  await coreScriptsTask;
  void hallPhasePreloadTask.start();
  void mainSocket.learnPushes(() => !Stage.loaded);
  const { PrefabRoute, landscapeNow } = apc.newHall!;
  const needed: AssetRoute[] = [LoginUi.PrefabRoute, PrefabRoute, landscapeNow()];
  for (const route of needed) {
    const { ok, value } = await res.load(route);
    if (!ok) continue;
    events.once('LOGIN_LEFT', () => res.release(route));
    if (route === LoginUi.PrefabRoute && !Stage.loaded) ui.makeReady(value as Prefab);
  }
}
