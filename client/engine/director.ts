import { Emitter } from './emitter.ts';
import { endAll, switchOn } from './life.ts';
import { engine } from './engine.ts';
import type { Scene } from './node.ts';

const hub = new Emitter();
let running: Scene | null = null;

export const director = {
  get scene(): Scene | null {
    return running;
  },

  /** Ends the scene that runs, with all its destroy steps, and shows the new one. */
  run(scene: Scene): void {
    hub.emit('before-scene');
    running?.destroy();
    endAll();
    running = scene;
    engine.renderer?.show(scene);
    switchOn(scene);
    hub.emit('after-scene');
  },

  on(event: 'before-scene' | 'after-scene', cb: () => void, target?: object): void {
    hub.on(event, cb, target);
  },
  off(event: 'before-scene' | 'after-scene', cb: () => void, target?: object): void {
    hub.off(event, cb, target);
  },
};
