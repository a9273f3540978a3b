// The props that players throw at each other.

import { tween } from '#engine';
import { RoomInterActiveItemBase, ThrownItem } from './RoomInterActiveItemBase.ts';

/** Flight of the brick and the water gun to the other head. */
const FLIGHT_SECONDS = 0.25;
const START_SCALE = 0.25;
const SHORT_DELAY_SECONDS = 0.05;

export class RoomInteractiveBomb extends ThrownItem {
  protected override readonly sound = 'interacitve_bomb';
  protected override readonly seconds = 0.3;
  protected override readonly singsAtOnce = true;
}

export class RoomInteractiveEgg extends ThrownItem {
  protected override readonly sound = 'interacitve_egg';
}

export class RoomInteractiveSlipper extends ThrownItem {
  protected override readonly sound = 'interacitve_slipper';
}

export class RoomInteractiveRose extends ThrownItem {
  protected override readonly sound = 'interacitve_rose';
  protected override readonly turns = 0;
}

export class RoomInteractiveBrick extends RoomInterActiveItemBase {
  protected override readonly sound = 'interactive_brick';

  play(from: number, to: number): void {
    this.node.active = true;
    this.turnTo(to, START_SCALE);
    const { x, y } = this.root.headOf(from);
    this.node.setPosition(x, y);
    this.sing();
    const end = { scaleX: Math.sign(this.node.scaleX), scaleY: 1 };
    tween(this.node)
      .to(FLIGHT_SECONDS, { ...this.aim(to, { x: 0, y: 20 }, -15), ...end })
      .call(() => this.hit())
      .start();
  }
}

export class RoomInteractiveHydraulicGiant extends RoomInterActiveItemBase {
  protected override readonly sound = 'interactive_hydraulicGiant';
  private place: number | undefined = undefined;

  /** The water gun slides into place from behind. */
  play(from: number, to: number): void {
    this.node.active = true;
    this.turnTo(to, START_SCALE);
    const { x, y } = this.root.headOf(from);
    this.node.setPosition(x, y);
    this.sing();
    const end = { scaleX: 0.7 * Math.sign(this.node.scaleX), scaleY: 0.7 };
    const thing = this.nd_thing;
    this.place ??= thing.x;
    thing.x = this.place - 200;
    tween(thing).to(FLIGHT_SECONDS, { x: this.place }).start();
    tween(this.node)
      .to(FLIGHT_SECONDS, { ...this.aim(to, { x: -30, y: 20 }, 0), ...end })
      .delay(SHORT_DELAY_SECONDS)
      .call(() => this.hit())
      .start();
  }
}

/** Tea is served, not thrown. */
export class RoomInteractiveTea extends RoomInterActiveItemBase {
  protected override readonly sound = 'interactive_tea';

  play(_from: number, to: number): void {
    this.node.active = true;
    this.turnTo(to, 0.8);
    const { x, y } = this.aim(to, { x: 0, y: 30 }, -15);
    this.node.setPosition(x, y);
    this.nd_thing.opacity = 0;
    this.sing();
    tween(this.node)
      .delay(SHORT_DELAY_SECONDS)
      .call(() => this.hit())
      .start();
  }
}
