import { type Handler, instantiate, type Node, NodePool, type Prefab } from '#engine';

export const defaultPoolSetting = { capacity: 5, maxCapacity: 20 } as const;

/** Layout of a section in the list. */
export interface OptionsSettings {
  handler_render: Handler;
  /** Number of cells while the list is collapsed. */
  initMaxNums?: number;
  /** Slots per cell. */
  occupiedSpace?: number;
  /** Number of cells created in advance. */
  capacity?: number;
  /** If true, the object pool keeps all returned cells; otherwise up to `maxCapacity`. */
  infiniteCapacity?: boolean;
  maxCapacity?: number;
}

/** A section of the list: the number of its offers, and an object pool of its cells. */
export class ManorRechargeOptionsItem implements Required<OptionsSettings> {
  handler_render!: Handler;
  initMaxNums = 1;
  occupiedSpace = 1;
  capacity: number = defaultPoolSetting.capacity;
  infiniteCapacity = false;
  maxCapacity: number = defaultPoolSetting.maxCapacity;
  /** Returns the order of the cells while the list is collapsed. */
  showIndexs: (() => readonly number[]) | undefined;
  itemIndex = -1;
  private readonly pool = new NodePool();
  private render: ((section: number) => void) | undefined;
  private count = 0;

  constructor(
    readonly pfb_object: Prefab | Node,
    settings: OptionsSettings,
  ) {
    Object.assign(this, settings);
  }

  initOptionsItem(index: number, render: (section: number) => void): void {
    this.itemIndex = index;
    this.render = render;
    while (this.pool.size < this.capacity) this.pool.put(instantiate(this.pfb_object));
  }

  get numItems(): number {
    return this.count;
  }
  set numItems(count: number) {
    this.count = Math.max(0, count);
    this.render?.(this.itemIndex);
  }

  getItem(): Node {
    return this.pool.get() ?? instantiate(this.pfb_object);
  }

  putItem(cell: Node): void {
    if (this.infiniteCapacity || this.pool.size < this.maxCapacity) this.pool.put(cell);
    else cell.destroy();
  }

  clearPool(): void {
    this.pool.clear();
  }
}
