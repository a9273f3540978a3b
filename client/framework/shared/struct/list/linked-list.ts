import { xPool } from '../../pool/x-pool.ts';

/** A value that can be in one linked list at a time. */
export interface Linked {
  linked_pointer?: LinkedNode | null;
}

export class LinkedNode {
  static readonly pool = xPool({ size: 64, ctor: () => new LinkedNode() });

  val: Linked | null = null;
  prev: LinkedNode | null = null;
  next: LinkedNode | null = null;

  recycle(): void {
    if (this.val) this.val.linked_pointer = null;
    this.val = this.prev = this.next = null;
  }
}

/** A doubly linked list. Each value stores its own node, so removing it needs no search. */
export class LinkedList<T extends Linked> {
  length = 0;
  head: LinkedNode | null = null;
  last: LinkedNode | null = null;

  /** Adds a value at the start. */
  shift(value: T): void {
    this.link(value, null, this.head);
  }

  /** Adds a value at the end. */
  push(value: T): void {
    this.link(value, this.last, null);
  }

  /** Adds a value before a node. */
  insertAtHead(value: T, node: LinkedNode): void {
    this.link(value, node.prev, node);
  }

  /** Adds a value after a node. */
  insertAtLast(value: T, node: LinkedNode): void {
    this.link(value, node, node.next);
  }

  /** Without `recycle`, the value keeps its node for reuse. */
  delete(value: T, recycle = true): void {
    const node = value.linked_pointer;
    if (!node) return;
    if (node.prev) node.prev.next = node.next;
    else this.head = node.next;
    if (node.next) node.next.prev = node.prev;
    else this.last = node.prev;
    this.deleteNode(node, recycle);
    this.length--;
  }

  find(predicate: (value: T, index: number) => boolean): T | null {
    let index = 0;
    for (let node = this.head; node; node = node.next) if (predicate(node.val as T, index++)) return node.val as T;
    return null;
  }

  createNode(value: T): LinkedNode {
    const node = LinkedNode.pool.get();
    node.val = value;
    value.linked_pointer = node;
    return node;
  }

  deleteNode(node: LinkedNode, recycle = true): void {
    if (recycle) LinkedNode.pool.put(node);
    else node.prev = node.next = null;
  }

  private link(value: T, prev: LinkedNode | null, next: LinkedNode | null): void {
    const node = value.linked_pointer ?? this.createNode(value);
    node.prev = prev;
    node.next = next;
    if (prev) prev.next = node;
    else this.head = node;
    if (next) next.prev = node;
    else this.last = node;
    this.length++;
  }
}
