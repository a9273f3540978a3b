import type { Node } from './node.ts';

/** An object pool of nodes. They keep their listeners and state. */
export class NodePool {
  private readonly nodes: Node[] = [];

  get size(): number {
    return this.nodes.length;
  }

  get(): Node | null {
    return this.nodes.pop() ?? null;
  }

  /** Detaches the node. */
  put(node: Node): void {
    if (!node.isValid || this.nodes.includes(node)) return;
    node.removeFromParent();
    this.nodes.push(node);
  }

  /** Destroys the kept nodes. */
  clear(): void {
    for (const node of this.nodes.splice(0)) node.destroy();
  }
}
