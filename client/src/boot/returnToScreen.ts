// Development server only: after a reload, logs in automatically and reopens the current screen.

import type { Prefab } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { when } from '#client/framework/reactive/react-index.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { Scene } from '#protocol/numbers.ts';
import { moduleDispatcher } from '../framework/res/ModuleDispatcher.ts';
import { Stage } from './Stage.ts';

interface Screen {
  isFarm: boolean;
  /** Open dialogs that need no data. */
  dialogs: { bundle: string; path: string }[];
}

const KEY = 'screen before the reload';

function noteScreen(): void {
  const dialogs = ui.getDialogs().flatMap(({ extra, _ui_res_ref: route }) => (route && !extra ? [route] : []));
  const screen: Screen = {
    isFarm: game.SCENE === Scene.Farm,
    dialogs: dialogs.map(({ bundle, path }) => ({ bundle, path })),
  };
  if (game.SCENE === Scene.Login) sessionStorage.removeItem(KEY);
  else sessionStorage.setItem(KEY, JSON.stringify(screen));
}

/** Reopens farm and dialogs. The server itself returns players to their card table. */
async function openAgain({ isFarm, dialogs }: Screen): Promise<void> {
  if (isFarm) await moduleDispatcher.toManor();
  for (const route of dialogs) await ui.open(route as AssetRoute<Prefab>);
}

export async function returnToScreen(): Promise<void> {
  const screen = JSON.parse(sessionStorage.getItem(KEY) ?? 'null') as Screen | null;
  addEventListener('pagehide', noteScreen);
  if (!screen) return;
  await when(() => Stage.in);
  events.once('LOGIN_LEFT', () => void openAgain(screen));
  Stage.instance!.onClickEnter();
}
