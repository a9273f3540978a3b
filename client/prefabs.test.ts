// Checks every prefab: everything that it refers to loads, its classes find their nodes, and it leaves nothing behind.

import { beforeEach, expect, test, vi } from 'vitest';
import { assets, AudioClip, engine, instantiate, Prefab } from '#engine';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { globle } from '#client/src/common/Globle.ts';
import { mainSocket } from '#client/src/net/websocket/TovrakSocketClient.ts';
import type { Stage } from '#engine/testing.ts';
import { audio } from './framework/audio/audio-index.ts';
import { pool as listeners } from './framework/event/listener.ts';
import { http } from './framework/net/http/http-manager.ts';
import { res } from './framework/res/res-root.ts';
import { openGame } from './framework/testing.ts';
import { toast } from './framework/toast/toast-module.ts';
import './framework/index.ts';
import './src/boot/Setup.ts';
import { UILayer } from './framework/ui/UILayer.ts';
import './room/index.ts';
import { gameAudio } from './room/main/audioEffect/GameAudio.ts';
import Dot from './src/framework/dot/Dot.ts';

const modules = import.meta.glob('../assets/*/**/*.tsx', { eager: true, import: 'default' });
const all = Object.entries(modules).flatMap(([file, made]) => {
  const [, bundle, path] = /^\.\.\/assets\/([^/]+)\/(.+)\.tsx$/.exec(file)!;
  return made instanceof Prefab ? [{ bundle: bundle!, path: path! }] : [];
});

let stage: Stage;
let taken: () => number;
beforeEach(async () => {
  const [got, given] = [vi.spyOn(listeners, 'get'), vi.spyOn(listeners, 'put')];
  taken = () => got.mock.calls.length - given.mock.calls.length;
  for (const kind of ['log', 'warn', 'error'] as const) vi.spyOn(console, kind).mockImplementation(() => {});
  vi.spyOn(http, '_httpsend').mockReturnValue(new Promise(() => {}));
  vi.spyOn(Dot, 'pickDot').mockResolvedValue();
  stage = await openGame();
  vi.spyOn(TovrakHttp, 'send').mockReturnValue(new Promise(() => {}));
  vi.spyOn(mainSocket, 'sendSync').mockReturnValue(new Promise(() => {}));
  globle.register(); // registers listeners that stay for the whole run
});

const left = (): object => ({
  ...stage.counts(),
  listeners: taken(),
  milliseconds: vi.getTimerCount(),
  // Sounds stay in memory after they were played.
  references: [...assets.cache.values()]
    .filter((asset) => asset.refCount > 0 && !(asset instanceof AudioClip))
    .map(({ uuid }) => uuid),
});

test.each(all)('opens $bundle/$path, and releases everything when it closes', async (route) => {
  const before = left();
  const loading = res.load<Prefab>({ ...route, type: Prefab }, { retry: 0 });
  await stage.run(0.1);
  const { value: prefab, err } = await loading;
  expect(err).toBeUndefined();
  const node = instantiate(prefab!);
  const isLayer = node.getComponent(UILayer) !== null;
  // How a screen handles missing data is checked in its own tests.
  engine.onError = () => {};
  if (isLayer) {
    node.destroy();
    // Skips the data that a screen requests before it opens.
    const layer = ui.syncOpen(prefab!);
    await stage.run(0.5);
    ui.close(layer);
  } else {
    stage.canvas.addChild(node);
    await stage.run(0.5);
    node.destroy();
  }
  // The screen may have reported that there is no server.
  toast.hide();
  // Music continues until the next screen plays its own.
  audio.stopAll();
  gameAudio.stopForQuitGame();
  // Until requests have timed out.
  await stage.run(5);
  res.release(prefab!);
  assets.freeUnused();
  expect(left()).toEqual(before);
});
