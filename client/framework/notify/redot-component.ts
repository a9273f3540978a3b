import type { Label, Node } from '#engine';
import { XComponent } from '../x-component.ts';
import { notifySystem } from './notify-system.ts';

export enum RedotType {
  /** All notices of the subject and its children. */
  Count,
  SelfCount,
  /** Whether one named notice exists. */
  Notice,
}

export enum RedotID {
  CallUp,
  SeasonTask,
  SeasonTaskAndDailyTask,
}

/** Shows a badge (red dot) while its subject has notices. */
export class Redot extends XComponent {
  id: RedotID = RedotID.CallUp;
  type = RedotType.Count;
  /** For `RedotType.Notice`. Empty: any notice without a name. */
  notice = '';
  target: Node | null = null;
  showCount = false;
  countLabel: Label | null = null;

  override start(): void {
    this.reinit();
  }

  /** Call after changing the fields. */
  reinit(): void {
    this.retainer.stopAllActions();
    this.echo(() => {
      const value = this.value();
      if (value === undefined) return;
      if (this.target) this.target.active = value > 0;
      if (this.showCount && this.countLabel) this.countLabel.string = String(value);
    });
  }

  private value(): number | undefined {
    const subject = notifySystem.getSubject(this.id);
    if (this.type === RedotType.Count) return subject?.count;
    if (this.type === RedotType.SelfCount) return subject?.selfCount;
    return subject && Number(subject.hasNotice(this.notice || undefined));
  }
}
