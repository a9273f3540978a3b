import { Component } from '#engine';
import './engine/engine-inject-node-shortcut-retainer.ts';
import { reactiveSystem } from './reactive/react-index.ts';
import { injectRetainerShortcut, type RetainerShortcut } from './retainer/retainer-shortcut.ts';

const RetainingComponent = Component as unknown as abstract new () => Component & RetainerShortcut;

/** The base of the program's components: what they acquire through their retainer ends with them. */
export class XComponent extends RetainingComponent {
  override onLoad(): void {}

  /** A subclass with steps of its own calls this one, too. */
  override onDestroy(): void {
    this.release();
  }

  /** Also of a component that was never shown. */
  override onRelease(): void {
    this.release();
  }

  private release(): void {
    this._retainer?.dispose();
    reactiveSystem.stopAllLegacyComputeds(this);
  }
}
injectRetainerShortcut(XComponent);
