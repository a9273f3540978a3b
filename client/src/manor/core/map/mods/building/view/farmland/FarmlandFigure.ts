import { type Spot, WalkingFigure } from '../base/WalkingFigure.ts';

const SPOTS: readonly Spot[] = [
  [0, 16],
  [-34, 4],
  [24, 22],
  [-24, 22],
  [34, 2],
];
const WALK_SECONDS = 3;
const IDLE_SECONDS = 3;
const TOOLS = ['tian_01chutou', 'tian_02shuihu'] as const;

const anySpot = (): Spot => SPOTS[Math.floor(Math.random() * SPOTS.length)]!;

/** The farmer on a growing field: walks about, hoes and waters. */
export class FarmlandFigure extends WalkingFigure {
  private tool = 0;

  showFigure(): void {
    if (this.node.active) return;
    this.node.active = true;
    this.stand(anySpot());
    this.act('03working', false);
    this.scheduleOnce(this.next, IDLE_SECONDS * Math.random());
  }

  hideFigure(): void {
    if (!this.node.active) return;
    this.halt();
    this.node.active = false;
  }

  private act(what: '01idle' | '02walk' | '03working', isUp: boolean): void {
    this.play(`${TOOLS[this.tool]}_${what}${isUp ? '-B' : ''}`);
  }

  private readonly next = (): void => {
    const target = anySpot();
    if (target === this.spot) {
      this.tool = 1 - this.tool;
      this.act('01idle', false);
      this.scheduleOnce(this.next, IDLE_SECONDS);
      return;
    }
    const isUp = target[1] > this.spot[1];
    this.act('02walk', isUp);
    this.walkTo(target, WALK_SECONDS, () => {
      this.act('03working', isUp);
      this.scheduleOnce(this.next, Math.floor(Math.random() * 5) + 3);
    });
  };
}
