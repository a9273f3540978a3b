import type { Label, Node } from '#engine';
import { XComponent } from '../x-component.ts';
import { notifySystem } from './notify-system.ts';

export enum RedotType {
  /** With the notices of all below. */
  Count,
  SelfCount,
  /** One named notice. */
  Notice,
}

export enum RedotID {
  CallUp,
  SeasonTask,
  SeasonTaskAndDailyTask,
}

/** Shows a badge while its subject holds notices. */
export class Redot extends XComponent {
  id: RedotID = RedotID.CallUp;
  type = RedotType.Count;
  /** For the type `Notice`; empty means any notice without a name. */
  notice = '';
  target: Node | null = null;
  showCount = false;
  countLabel: Label | null = null;

  override start(): void {
    this.reinit();
  }

  /** Applies changed fields. */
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
