import { bind, engine, Skeleton, Sprite } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import { BEAT } from '../base/WalkingFigure.ts';

const SIZE = 0.5;
const PILE = { x: -196, y: 2 } as const;
const TRUCK = { x: -132, y: -34 } as const;
// The porter's cycle in seconds: has lifted the box, has arrived, walks back, is back.
const [LIFTED, ARRIVED, LEAVES, ROUND] = [0.8, 3.3, 4.3, 6.8];
// The foreman's cycle in seconds: has checked the list, has rested.
const [CHECKED, RESTED] = [8, 12];

const STAND = { x: -66.6, y: -57.7 } as const;
/** Distance from the truck's place to the ends of the yard. It drives two units to the right for each unit down. */
const [OUT, IN] = [66, -70];
// Seconds for one way, and seconds outside the yard.
const [DRIVES, AWAY] = [3, 10];

/** The porter carries boxes from the pile to the truck, and the foreman counts them. */
export class GoodsEmploy extends XComponent {
  @bind(Skeleton) porter!: Skeleton;
  @bind(Skeleton) foreman!: Skeleton;
  @bind(Sprite) truck!: Sprite;
  private sentAt = -Infinity;

  /** The truck returns by itself. */
  sendTruck(): void {
    this.sentAt = engine.time / 1000;
  }

  override update(): void {
    if (!engine.isOnBeat(BEAT)) return;
    const time = engine.time / 1000;
    if (time - this.sentAt < 2 * DRIVES + AWAY + 1) this.drive(time - this.sentAt);
    if (!this.porter.data || this.porter.paused) return;
    this.carry(time % ROUND);
    play(this.foreman, time % RESTED < CHECKED ? 'hz_03lorry_check' : 'hz_04lorry_idle');
  }

  private drive(time: number): void {
    const isLeaving = time < DRIVES + AWAY;
    /** 0 at its place, 1 at the end of the yard. */
    const part = Math.min(1, Math.max(0, isLeaving ? time / DRIVES : 1 - (time - DRIVES - AWAY) / DRIVES));
    const way = (isLeaving ? OUT : IN) * part ** 2;
    const { node } = this.truck;
    node.setPosition(STAND.x + 2 * way, STAND.y - way);
    node.opacity = 255 * Math.min(1, 5 * (1 - part));
  }

  private carry(time: number): void {
    const isBack = time >= LEAVES;
    const part = isBack ? (ROUND - time) / (ROUND - LEAVES) : (time - LIFTED) / (ARRIVED - LIFTED);
    const way = Math.min(1, Math.max(0, part));
    const { node } = this.porter;
    node.setPosition(PILE.x + (TRUCK.x - PILE.x) * way, PILE.y + (TRUCK.y - PILE.y) * way);
    node.scaleX = isBack ? -SIZE : SIZE;
    play(this.porter, isBack ? 'hz_05walk-2B' : 'hz_02box-all-1F');
  }
}

function play(figure: Skeleton, animation: string): void {
  if (figure.animation !== animation) figure.animation = animation;
}
