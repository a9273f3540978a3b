import { type Node, stopTweens, type Tween, tween } from '#engine';
import { catchSecondTap } from '#client/framework/ui/SecondTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { BaseUI } from '#client/src/common/base/BaseUI.ts';

/** The base of the lobby's areas that slide in from outside of the window. */
export abstract class SlidingArea extends BaseUI {
  protected abstract readonly axis: 'x' | 'y';
  /** Duration of the slide in seconds. */
  protected readonly showTime: number = 0.3;
  /** Whether the node stays active while it is outside. */
  protected readonly staysActive: boolean = false;
  private isIn = false;

  /** Its position while it is hidden. */
  protected abstract outside(): number;
  protected abstract inside(): number;

  /** Its position after sliding out. */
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

  /** Moves it to its position in the new window. A running slide ends there anyway. */
  fit(): void {
    if (!this.showTweenCache && !this.hideTweenCache) this.slider[this.axis] = this.target();
  }

  /** Moves it to its position without an animation. */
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
