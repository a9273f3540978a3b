// Runs one scene at a time.

import { assets } from './assets/index.ts';
import type { SceneAsset } from './assets/index.ts';
import { display } from './display.ts';
import { Emitter } from './emitter.ts';
import { engine } from './engine.ts';
import { instantiate } from './instantiate.ts';
import { endAll, switchOn } from './life.ts';
import { Scene } from './node.ts';
import type { Prefab } from './prefab.ts';

const hub = new Emitter();
let running: Scene | null = null;
/** The asset of the running scene, which keeps its pictures loaded. */
let held: SceneAsset | null = null;

/** Gives the scene and its node "Canvas" the size of the window. */
function fit(): void {
  if (!running) return;
  const { width, height } = display.winSize;
  running.setSize(width, height);
  const canvas = running.getChildByName('Canvas');
  canvas?.setPosition(width / 2, height / 2);
  canvas?.setSize(width, height);
}
display.on('fit', fit);

export const director = {
  get scene(): Scene | null {
    return running;
  },

  /** Destroys the running scene and shows the new one. */
  run(scene: Scene): void {
    hub.emit('before-scene');
    running?.destroy();
    endAll(false, Infinity);
    held?.decRef(true);
    held = null;
    running = scene;
    fit();
    engine.renderer?.show(scene);
    switchOn(scene);
    hub.emit('after-scene');
  },

  /** Loads a scene from the open bundles, and runs it when `stage` has resolved. */
  async loadScene(name: string, stage?: Promise<unknown>): Promise<Scene> {
    const bundle = Array.from(assets.bundles.values()).find((one) => one.getScene(name));
    if (!bundle) throw new Error(`no bundle has the scene ${name}`);
    const asset = await new Promise<SceneAsset>((resolve, reject) =>
      assets.loadScene(bundle, name, {}, null, (error, loaded) => (loaded ? resolve(loaded) : reject(error!))),
    );
    asset.addRef();
    await stage;
    const scene = new Scene(name);
    scene.addChild(instantiate(asset.canvas as Prefab));
    director.run(scene);
    held = asset;
    return scene;
  },

  on(event: 'before-scene' | 'after-scene', cb: () => void, target?: object): void {
    hub.on(event, cb, target);
  },
  off(event: 'before-scene' | 'after-scene', cb: () => void, target?: object): void {
    hub.off(event, cb, target);
  },
};
