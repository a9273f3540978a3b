import { Component } from '#engine';
import './engine/engine-inject-node-shortcut-retainer.ts';
import { reactiveSystem } from './reactive/react-index.ts';
import { injectRetainerShortcut, type RetainerShortcut } from './retainer/retainer-shortcut.ts';

const RetainingComponent = Component as unknown as abstract new () => Component & RetainerShortcut;

/** Base class of components. Everything acquired through its retainer is released when it is destroyed. */
export class XComponent extends RetainingComponent {
  override onLoad(): void {}

  /** Subclasses that override this must call it. */
  override onDestroy(): void {
    this.release();
  }

  /** Also called for components that were never shown. */
  override onRelease(): void {
    this.release();
  }

  private release(): void {
    this._retainer?.dispose();
    reactiveSystem.stopAllLegacyComputeds(this);
  }
}
injectRetainerShortcut(XComponent);
