// What the player waits for after his tap comes in while he still names his account: the login screen, the lobby, and all
// that it takes to read the server's greeting. A host that names him at once leaves no time for it.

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
  // The first screen itself comes first.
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
