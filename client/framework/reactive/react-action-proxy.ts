import type { ReactAction, ReactScheduler } from './react-action.ts';

/**
 * The public handle of an effect. Effects come from an object pool, so the handle does nothing once its effect has been
 * returned.
 */
export class ReactActionProxy {
  constructor(public action: ReactAction | null) {}

  get retrack(): number {
    return this.action?.retrack ?? -1;
  }

  set retrack(value: number) {
    if (this.action) this.action.retrack = value;
  }

  setScheduler(scheduler: ReactScheduler | null): void {
    this.action?.setScheduler(scheduler);
  }

  trigger(): void {
    this.action?.trigger();
  }

  triggerWithoutScheduler(): void {
    this.action?.triggerWithoutScheduler();
  }

  stop(): void {
    this.action?.stop();
  }

  pauseTrack(): void {
    this.action?.pauseTrack();
  }

  resumeTrack(): void {
    this.action?.resumeTrack();
  }

  noTrack(fn: () => void): void {
    this.action?.noTrack(fn);
  }
}
