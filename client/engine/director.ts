import { display } from './display.ts';
import { Emitter } from './emitter.ts';
import { endAll, switchOn } from './life.ts';
import { engine } from './engine.ts';
import type { Scene } from './node.ts';

const hub = new Emitter();
let running: Scene | null = null;

/** The node "Canvas" stands in the middle of the window and has its size. */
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

  /** Ends the scene that runs, with all its destroy steps, and shows the new one. */
  run(scene: Scene): void {
    hub.emit('before-scene');
    running?.destroy();
    endAll();
    running = scene;
    fit();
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
