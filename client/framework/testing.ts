// Sets up the framework for tests of screens, without boot and login.

import { onTestFinished } from 'vitest';
import { display } from '#engine';
import { view } from '#client/framework/view/View.ts';
import { openStage, type Stage } from '#engine/testing.ts';
import { R } from '../core/common/reference/R.ts';
import { openOverlays, type OverlayPrefabs } from './overlays.ts';
import { res } from './res/res-root.ts';
import { popQueueIns } from './ui/PopupQueueManager.ts';
import { initUI, ui } from './ui/ui-root.ts';
import { initView } from './view/View.ts';
import { waits as held } from './waits/waits-root.ts';

/** Creates `apc.ui`, which all tests of a worker share. */
export function startUI(): void {
  if (ui) return;
  initUI();
  popQueueIns._onEvent();
}

/** Opens an empty stage of 1334 × 750 with dialogs, toasts, the waiting view and pop-ups. */
export async function openGame(): Promise<Stage> {
  const stage = await openStage();
  display.setFrame({ width: 1334, height: 750, pixelRatio: 1, insets: { left: 0, right: 0, top: 0, bottom: 0 } });
  if (view) view.adapter.initCanvasResizeEvent();
  else initView();
  view.adapter.onResize();
  onTestFinished(() => view.adapter.unCanvasResizeEvent());
  startUI();
  const { toast, waits, netTips } = R.common.overlay;
  const loading = Promise.all([res.load(toast), res.load(waits), res.load(netTips)]);
  await stage.run(0.1);
  const [pre_toast, pre_waits, pre_netTips] = (await loading).map(({ value }) => value!);
  openOverlays({ pre_toast, pre_waits, pre_netTips } as OverlayPrefabs);
  // Remove waits that the previous test has left open.
  for (let wait = held.datas.peek(true); wait; wait = held.datas.peek(true)) held.out(wait);
  return stage;
}

/** Replaces a member of the registry until the test ends. */
export function standIn(name: keyof typeof apc, value: unknown): void {
  const before = Object.getOwnPropertyDescriptor(apc, name) ?? { value: undefined, configurable: true };
  Object.defineProperty(apc, name, { value, configurable: true });
  onTestFinished(() => void Object.defineProperty(apc, name, before));
}
