import { shallow } from '../reactive/react-index.ts';
import { NotifySubject, type SubjectId } from './notify-subject.ts';

export interface SubjectSetup {
  parents?: readonly SubjectId[];
  childs?: readonly SubjectId[];
}

/** All subjects by id. Adding a notice creates its subject if needed. */
export class NotifySystem {
  @shallow subjects = new Map<SubjectId, NotifySubject>();

  addSubjects(setups: Record<SubjectId, SubjectSetup>): void {
    for (const id in setups) this.addSubject(Number.isNaN(Number(id)) ? id : Number(id), setups[id]);
  }

  /** Returns an existing subject unchanged, without adding the new links. */
  addSubject(id: SubjectId, { parents = [], childs = [] }: SubjectSetup = {}): NotifySubject {
    const known = this.subjects.get(id);
    if (known) return known;
    const subject = new NotifySubject(this, id);
    this.subjects.set(id, subject);
    for (const parent of parents) subject.addParent(this.addSubject(parent));
    for (const child of childs) subject.addChild(this.addSubject(child));
    return subject;
  }

  getSubject(id: SubjectId): NotifySubject | undefined {
    return this.subjects.get(id);
  }

  removeSubject(subject: NotifySubject): void {
    subject.clearNotices();
    subject.clearChilds();
    subject.clearParents();
    this.subjects.delete(subject.id);
  }

  removeSubjectById(id: SubjectId): void {
    const subject = this.subjects.get(id);
    if (subject) this.removeSubject(subject);
  }

  clearSubjects(): void {
    for (const subject of this.subjects.values()) this.removeSubject(subject);
  }

  addNotice(id: SubjectId, notice?: SubjectId): void {
    this.addSubject(id).addNotice(notice);
  }

  removeNotice(id: SubjectId, notice?: SubjectId): void {
    this.addSubject(id).removeNotice(notice);
  }

  hasNotice(id: SubjectId, notice?: SubjectId): boolean {
    return this.addSubject(id).hasNotice(notice);
  }

  clearNotices(id: SubjectId): void {
    this.addSubject(id).clearNotices();
  }
}

export const notifySystem = new NotifySystem();
