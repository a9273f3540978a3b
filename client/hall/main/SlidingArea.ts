import { type Node, stopTweens, type Tween, tween } from '#engine';
import { catchSecondTap } from '#client/framework/ui/SecondTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { BaseUI } from '#client/src/common/base/BaseUI.ts';

/** A part of the lobby that waits beside the window and slides in. */
export abstract class SlidingArea extends BaseUI {
  protected abstract readonly axis: 'x' | 'y';
  /** Seconds to slide in. */
  protected readonly showTime: number = 0.3;
  /** Whether its node stays active while it is away. */
  protected readonly staysActive: boolean = false;
  private isIn = false;

  /** Where it waits. */
  protected abstract outside(): number;
  protected abstract inside(): number;

  /** Where it goes when it leaves. */
  protected away(): number {
    return this.outside();
  }

  protected get slider(): Node {
    return this.node;
  }

  override showTweenStart(): void {
    this.halt();
    this.isIn = false;
    this.slider.active = true;
    this.slider[this.axis] = this.outside();
  }

  show(done?: () => void): void {
    this.showTweenStart();
    this.isIn = true;
    catchSecondTap(ui.stage);
    this.showTweenCache = this.slide(this.showTime, () => {
      this.showTweenCache = null;
      done?.();
    });
  }

  hide(done?: () => void): void {
    this.halt();
    this.isIn = false;
    this.hideTweenCache = this.slide(this.tweenTime, () => {
      this.hideTweenCache = null;
      this.slider.active = this.staysActive;
      done?.();
    });
  }

  /** Stands where it belongs in a window of another size. A slide under way ends there by itself. */
  fit(): void {
    if (!this.showTweenCache && !this.hideTweenCache) this.slider[this.axis] = this.target();
  }

  /** At once, without sliding. */
  protected standStill(): void {
    this.halt();
    this.isIn = true;
    this.slider.active = true;
    this.fit();
  }

  private target(): number {
    return this.isIn ? this.inside() : this.away();
  }

  private halt(): void {
    stopTweens(this.slider);
    this.showTweenCache = this.hideTweenCache = null;
  }

  private slide(seconds: number, done: () => void): Tween {
    return tween(this.slider)
      .to(seconds, { [this.axis]: this.target() })
      .call(() => {
        this.slider[this.axis] = this.target();
        done();
      })
      .start();
  }
}
