import { instantiate, NodePool } from '#engine';
import type { Node, Prefab } from '#engine';

/** Nodes of one prefab, made when none is free. */
export class ObjectPool {
  readonly nodePool = new NodePool();

  constructor(readonly object_prefab: Prefab) {}

  getObject(): Node {
    return this.nodePool.get() ?? instantiate(this.object_prefab);
  }

  putToPool(node: Node): void {
    this.nodePool.put(node);
  }

  clearPool(): void {
    this.nodePool.clear();
  }
}
