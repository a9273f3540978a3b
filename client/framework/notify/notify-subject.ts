import { reactiveSystem, shallow, val } from '../reactive/react-index.ts';
import type { NotifySystem } from './notify-system.ts';

export type SubjectId = number | string;

/** Holds notices and counts them together with those of its children, for badges. Subjects form a graph without cycles. */
export class NotifySubject {
  readonly parents = new Map<SubjectId, NotifySubject>();
  readonly childs = new Map<SubjectId, NotifySubject>();
  @shallow notices = new Set<SubjectId>();
  @val private unnamed = 0;
  @val private own = 0;
  @val private all = 0;

  constructor(
    readonly system: NotifySystem,
    readonly id: SubjectId,
  ) {}

  /** Number of notices without a name. @outside */
  get noIdCount(): number {
    return this.unnamed;
  }

  get selfCount(): number {
    return this.own;
  }

  get count(): number {
    return this.all;
  }

  /** Adds a notice. One with a name counts only once. */
  addNotice(notice?: SubjectId): void {
    untracked(() => {
      if (notice !== undefined && this.notices.has(notice)) return;
      if (notice === undefined) this.unnamed++;
      else this.notices.add(notice);
      this.grow(1);
    });
  }

  removeNotice(notice?: SubjectId): void {
    untracked(() => {
      if (!this.hasNotice(notice)) return;
      if (notice === undefined) this.unnamed--;
      else this.notices.delete(notice);
      this.grow(-1);
    });
  }

  hasNotice(notice?: SubjectId): boolean {
    return notice === undefined ? this.unnamed > 0 : this.notices.has(notice);
  }

  clearNotices(): void {
    untracked(() => {
      this.unnamed = 0;
      this.notices.clear();
      this.grow(-this.own);
    });
  }

  addParent(parent: NotifySubject): void {
    untracked(() => {
      if (this.parents.has(parent.id)) return;
      parent.childs.set(this.id, this);
      this.parents.set(parent.id, parent);
      parent.pass(this.all);
    });
  }

  removeParent(parent: NotifySubject): void {
    untracked(() => {
      if (!this.parents.delete(parent.id)) return;
      parent.childs.delete(this.id);
      parent.pass(-this.all);
    });
  }

  /** @outside */
  removeParentById(id: SubjectId): void {
    const parent = this.parents.get(id);
    if (parent) this.removeParent(parent);
  }

  clearParents(): void {
    for (const parent of this.parents.values()) this.removeParent(parent);
  }

  addChild(child: NotifySubject): void {
    child.addParent(this);
  }

  removeChild(child: NotifySubject): void {
    child.removeParent(this);
  }

  /** @outside */
  removeChildById(id: SubjectId): void {
    this.childs.get(id)?.removeParent(this);
  }

  clearChilds(): void {
    for (const child of this.childs.values()) child.removeParent(this);
  }

  private grow(difference: number): void {
    this.own += difference;
    this.pass(difference);
  }

  private pass(difference: number): void {
    if (difference === 0) return;
    this.all += difference;
    for (const parent of this.parents.values()) parent.pass(difference);
  }
}

/** Changes notices inside an effect without making the effect depend on the counters. */
function untracked(change: () => void): void {
  reactiveSystem.pushTrackStack();
  try {
    change();
  } finally {
    reactiveSystem.popTrackStack();
  }
}
