import { Skeleton, stopTweens, tween } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';

const SPOTS = [
  [0, 20],
  [-34, 8],
  [30, 30],
  [-30, 30],
  [34, 6],
] as const;
const SIZE = 0.5;
const WALK = 3; // s
const IDLE = 3; // s
const TOOLS = ['tian_01chutou', 'tian_02shuihu'] as const;

/** The farmer on a growing field: walks about, hoes and waters. */
export class FarmlandFigure extends XComponent {
  private tool = 0;
  private spot: readonly [x: number, y: number] = SPOTS[0];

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
    stopTweens(this.node);
    this.node.active = false;
  }

  pause(isPaused: boolean): void {
    this.figure.paused = isPaused;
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
    this.spot = target;
    tween(this.node)
      .to(WALK, { x: target[0], y: target[1] })
      .call(() => {
        this.play('03working', isUp);
        this.scheduleOnce(this.next, Math.floor(Math.random() * 5) + 3);
      })
      .start();
  };
}
