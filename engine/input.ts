import { Component } from './component.ts';
import { Emitter } from './emitter.ts';
import { touches } from './touch.ts';

interface KeyEvent {
  keyCode: number;
}

const hub = new Emitter();

export const input = {
  /** False admits one finger at a time. */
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

  /** For the host. */
  keyUp(keyCode: number): void {
    hub.emit('key-up', { keyCode });
  },
};

/** Keeps every touch in its node's box from the nodes below. */
export class BlockInput extends Component {
  static override readonly slot = 'blocker';
}
