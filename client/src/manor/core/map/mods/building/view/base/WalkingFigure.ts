import { engine, Skeleton, type SkeletonData } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';

/** Interval in seconds between two steps and two poses. */
export const BEAT = 1 / 15;
const SIZE = 0.5;

export type Spot = readonly [x: number, y: number];

interface Walk {
  from: Spot;
  /** Start in milliseconds of engine time. */
  began: number;
  seconds: number;
  arrived: () => void;
}

/** Base class of people who walk about on a field or in a yard. */
export abstract class WalkingFigure extends XComponent {
  /** Where the figure stands or walks to. */
  protected spot: Spot = [0, 0];
  private walk: Walk | null = null;
  private playing = '';

  private get figure(): Skeleton {
    return this.node.getComponent(Skeleton)!;
  }

  pause(isPaused: boolean): void {
    this.figure.paused = isPaused;
  }

  /** Changes the clothes and continues the current animation. */
  wear(data: SkeletonData | null): void {
    if (this.figure.data === data) return;
    this.figure.data = data;
    if (data && this.playing) this.play(this.playing);
  }

  protected play(animation: string): void {
    this.playing = animation;
    if (this.figure.data) this.figure.setAnimation(0, animation, true);
  }

  protected stand(spot: Spot): void {
    this.halt();
    this.spot = spot;
    this.node.setPosition(...spot);
    this.node.scale = SIZE;
  }

  protected walkTo(spot: Spot, seconds: number, arrived: () => void): void {
    this.node.scaleX = spot[0] > this.spot[0] ? SIZE : -SIZE;
    this.walk = { from: this.spot, began: engine.time, seconds, arrived };
    this.spot = spot;
  }

  protected halt(): void {
    this.unscheduleAllCallbacks();
    this.walk = null;
  }

  override update(): void {
    const { walk, spot } = this;
    if (!walk || this.figure.paused || !engine.isOnBeat(BEAT)) return;
    const { from, began, seconds, arrived } = walk;
    const part = Math.min(1, (engine.time - began) / 1000 / seconds);
    this.node.setPosition(from[0] + (spot[0] - from[0]) * part, from[1] + (spot[1] - from[1]) * part);
    if (part < 1) return;
    this.walk = null;
    arrived();
  }
}
