import { Component, ProgressBar, tween } from '#engine';

export enum BarRun {
  Straight,
  /** Runs to the end and starts again from 0. */
  Around,
}

/** Animates the progress bar above its node. */
export class ProgressBarAni extends Component {
  /** `wrapped` runs when the bar starts again from 0. */
  playProgressAni(
    mode: BarRun,
    _from: number,
    target: number,
    duration: number,
    done?: () => void,
    wrapped?: () => void,
  ): void {
    const bar = this.node.parent?.getComponent(ProgressBar);
    if (!bar) return;
    const run = tween(bar);
    if (mode === BarRun.Straight) run.to(duration, { progress: target });
    else {
      run.to(duration / 2, { progress: 1 });
      run.set({ progress: 0 }).call(() => wrapped?.());
      run.to(duration / 2, { progress: target });
    }
    run.call(() => done?.()).start();
  }
}
