import { bind, bindAll, Component, Node, tween } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { playTick } from '#client/framework/audio/clicks.ts';
import { TurnplateItem } from './TurnplateItem.ts';

declare global {
  interface ApcMembers {
    PrizeWheel: typeof PrizeWheel;
  }
}

const SECTOR = 45;
const TURNS = 6 * 360;
const SWING = 15;
const smooth = { easing: 'smooth' } as const;

/** A wheel with eight prizes, the first at the top, in a rim with lamps. */
export class PrizeWheel extends Component {
  @bind(Node) nd_wheel!: Node;
  @bind(Node) nd_chosen!: Node;
  @bind(Node) nd_burst!: Node;
  @bindAll(TurnplateItem) nd_items!: TurnplateItem[];

  /** The number of prizes that have passed the pointer. */
  private passed = 0;

  override onEnable(): void {
    this.nd_chosen.active = this.nd_burst.active = false;
  }

  override update(): void {
    const passed = Math.round(this.nd_wheel.angle / SECTOR);
    if (passed !== this.passed) playTick();
    this.passed = passed;
  }

  /** Turns the wheel six times, with a swing at both ends, and stops with the prize (from 0) at the top. */
  turnTo(prize: number): Promise<void> {
    const { nd_wheel: wheel, nd_chosen, nd_burst } = this;
    const turn = SECTOR * prize - TURNS + Math.abs(wheel.angle % 360);
    return new Promise((resolve) => {
      tween(wheel)
        .by(0.2, { angle: SWING })
        .by(3, { angle: turn - 2 * SWING }, smooth)
        .by(0.3, { angle: SWING + 5 }, smooth)
        .by(0.3, { angle: -5 }, smooth)
        .delay(0.1)
        .call(() => {
          nd_chosen.active = true;
          tween(nd_chosen).blink(0.45, 3).start();
          nd_burst.active = true;
          Object.assign(nd_burst, { scale: 0.3, opacity: 255 });
          tween(nd_burst).to(0.6, { scale: 1.2, opacity: 0 }, smooth).start();
        })
        .delay(0.7)
        .call(() => {
          nd_chosen.active = nd_burst.active = false;
          resolve();
        })
        .start();
    });
  }
}

apc.defineVar('PrizeWheel', PrizeWheel);
