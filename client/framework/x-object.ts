import { reactiveSystem } from './reactive/react-index.ts';
import { RetainerShortcut } from './retainer/retainer-shortcut.ts';

/** The base of models and services: what they acquire through their retainer ends with `destroy`. */
export class XObject extends RetainerShortcut {
  destroy(): void {
    this.retainer.dispose();
    reactiveSystem.stopAllLegacyComputeds(this);
  }
}

/** For pools: open while it is handed out. @outside */
export class XReusableObject extends XObject {
  reuse(..._args: unknown[]): void {
    this.retainer.reset();
  }

  recycle(): void {
    this.retainer.dispose();
  }
}
