// Gives every node a retainer. It is created on first use and disposed with the node.

import { Component, Node } from '#engine';
import { RetainerShortcut } from '../retainer/retainer-shortcut.ts';
import type { Retainer } from '../retainer/retainer.ts';
import { mixer } from '../shared/mixin/mixin.ts';

declare module '#engine/node.ts' {
  interface Node extends RetainerShortcut {}
}

/** Emits `destroyed` on its node when the node is destroyed. */
export class NodeDestroyEventComponent extends Component {
  override onRelease(): void {
    this.node.emit('destroyed');
  }
}

class NodeRetainerShortcut extends RetainerShortcut {
  override get retainer(): Retainer {
    if (this._retainer) return this._retainer;
    const retainer = super.retainer;
    const node = this as unknown as Node;
    if (node.isValid) {
      node.addComponent(NodeDestroyEventComponent);
      node.once('destroyed', () => retainer.dispose());
    }
    return retainer;
  }
}
mixer.mixClass(Node, NodeRetainerShortcut, false);
