import { engine, Skeleton, type SkeletonData } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';

const SPOTS = [
  [0, 20],
  [-34, 8],
  [30, 30],
  [-30, 30],
  [34, 6],
] as const;
type Spot = readonly [x: number, y: number];
const SIZE = 0.5;
const WALK = 3; // s
/** Seconds between two steps, the same as between two poses. */
export const BEAT = 1 / 15;
const IDLE = 3; // s
const TOOLS = ['tian_01chutou', 'tian_02shuihu'] as const;

/** The farmer on a growing field: walks about, hoes and waters. */
export class FarmlandFigure extends XComponent {
  private tool = 0;
  private spot: Spot = SPOTS[0];
  private walk: { from: Spot; to: Spot; began: number; isUp: boolean } | null = null;

  private get figure(): Skeleton {
    return this.node.getComponent(Skeleton)!;
  }

  showFigure(): void {
    if (this.node.active) return;
    this.node.active = true;
    this.spot = SPOTS[Math.floor(Math.random() * SPOTS.length)]!;
    this.node.setPosition(...this.spot);
    this.node.scale = SIZE;
    this.play('03working', false);
    this.scheduleOnce(this.next, IDLE * Math.random());
  }

  hideFigure(): void {
    if (!this.node.active) return;
    this.unscheduleAllCallbacks();
    this.walk = null;
    this.node.active = false;
  }

  pause(isPaused: boolean): void {
    this.figure.paused = isPaused;
  }

  wear(figure: SkeletonData): void {
    const skeleton = this.figure;
    if (skeleton.data === figure) return;
    const { animation } = skeleton;
    skeleton.data = figure;
    if (animation) skeleton.setAnimation(0, animation, true);
  }

  private play(what: '01idle' | '02walk' | '03working', isUp: boolean): void {
    this.figure.setAnimation(0, `${TOOLS[this.tool]}_${what}${isUp ? '-B' : ''}`, true);
  }

  private readonly next = (): void => {
    const target = SPOTS[Math.floor(Math.random() * SPOTS.length)]!;
    const [dx, dy] = [target[0] - this.spot[0], target[1] - this.spot[1]];
    if (dx === 0 && dy === 0) {
      this.tool = 1 - this.tool;
      this.play('01idle', false);
      this.scheduleOnce(this.next, IDLE);
      return;
    }
    const isUp = dy > 0;
    this.node.scaleX = dx > 0 ? SIZE : -SIZE;
    this.play('02walk', isUp);
    this.walk = { from: this.spot, to: target, began: engine.time, isUp };
    this.spot = target;
  };

  override update(): void {
    const { walk } = this;
    if (!walk || !engine.isOnBeat(BEAT)) return;
    const { from, to, began, isUp } = walk;
    const part = Math.min(1, (engine.time - began) / 1000 / WALK);
    this.node.setPosition(from[0] + (to[0] - from[0]) * part, from[1] + (to[1] - from[1]) * part);
    if (part < 1) return;
    this.walk = null;
    this.play('03working', isUp);
    this.scheduleOnce(this.next, Math.floor(Math.random() * 5) + 3);
  }
}
