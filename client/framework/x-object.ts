import { reactiveSystem } from './reactive/react-index.ts';
import { RetainerShortcut } from './retainer/retainer-shortcut.ts';

/** Base class of models and services. Everything acquired through its retainer is released by `destroy`. */
export class XObject extends RetainerShortcut {
  destroy(): void {
    this.retainer.dispose();
    reactiveSystem.stopAllLegacyComputeds(this);
  }
}

/** For object pools: the retainer is usable while the object is in use. @outside */
export class XReusableObject extends XObject {
  reuse(..._args: unknown[]): void {
    this.retainer.reset();
  }

  recycle(): void {
    this.retainer.dispose();
  }
}
