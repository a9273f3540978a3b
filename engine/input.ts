import { Component } from './component.ts';
import { Emitter } from './emitter.ts';
import { touches } from './touch.ts';

interface KeyEvent {
  keyCode: number;
}

const hub = new Emitter();

export const input = {
  /** False: only one finger at a time counts. */
  get multiTouch(): boolean {
    return touches.several;
  },
  set multiTouch(value: boolean) {
    touches.several = value;
  },
  on(event: 'key-up', cb: (event: KeyEvent) => void, target?: object): void {
    hub.on(event, cb, target);
  },
  off(event: 'key-up', cb: Function, target?: object): void {
    hub.off(event, cb, target);
  },

  /** Called by the host when a key is released. */
  keyUp(keyCode: number): void {
    hub.emit('key-up', { keyCode });
  },
};

/** Blocks touches within its node's box from the nodes below. */
export class BlockInput extends Component {
  static override readonly slot = 'blocker';
}
