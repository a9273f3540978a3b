import { instantiate, NodePool } from '#engine';
import type { Node, Prefab } from '#engine';

/** An object pool of nodes from one prefab. */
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
