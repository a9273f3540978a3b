import { bind, engine, Skeleton } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import { BEAT } from '../farmland/FarmlandFigure.ts';

const SIZE = 0.5;
const PILE = { x: -196, y: 2 } as const;
const TRUCK = { x: -132, y: -34 } as const;
// Seconds in which the porter lifts a box, carries it, puts it down and walks back.
const [LIFTED, ARRIVED, LEAVES, ROUND] = [0.8, 3.3, 4.3, 6.8];
// And the foreman checks his list, and rests.
const [CHECKED, RESTED] = [8, 12];

/** One carries box after box from the pile to the truck, the other one counts them. */
export class GoodsEmploy extends XComponent {
  @bind(Skeleton) porter!: Skeleton;
  @bind(Skeleton) foreman!: Skeleton;

  override update(): void {
    if (!this.porter.data || this.porter.paused || !engine.isOnBeat(BEAT)) return;
    const time = engine.time / 1000;
    this.carry(time % ROUND);
    play(this.foreman, time % RESTED < CHECKED ? 'hz_03lorry_check' : 'hz_04lorry_idle');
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
