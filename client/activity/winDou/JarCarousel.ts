// A carousel of three jars: one in front, the others at its sides.

import { type Node, stopTweens, type TouchEvent, tween } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';

enum Place {
  Left,
  Centre,
  Right,
}

interface Rest {
  x: number;
  y: number;
  scale: number;
}

const JARS: Readonly<Record<Place, Rest>> = {
  [Place.Left]: { x: -240, y: -14, scale: 0.7 },
  [Place.Centre]: { x: 0, y: -7, scale: 1 },
  [Place.Right]: { x: 240, y: -14, scale: 0.7 },
};
const PLATES: Readonly<Record<Place, Rest>> = {
  [Place.Left]: { x: -240, y: -114, scale: 0.83 },
  [Place.Centre]: { x: 0, y: -141, scale: 1 },
  [Place.Right]: { x: 240, y: -114, scale: 0.83 },
};
/** How far a finger has to move to turn the carousel by one place. */
const WAY = 480;
const SIDE = 240;
const HALF = 120;
const TURN_SECONDS = 0.3;
const THEN_TOUCH = 0.1;
const ALL = 6;

const between = (from: Rest, to: Rest, share: number): Rest => ({
  x: from.x + (to.x - from.x) * share,
  y: from.y + (to.y - from.y) * share,
  scale: from.scale + (to.scale - from.scale) * share,
});

/** The next position; `direction` 1 is to the right. Beyond the last position the jar passes behind the others. */
const next = (place: Place, direction: 1 | -1): Place => (place + direction + 3) % 3;

export class JarCarousel {
  private places: Place[] = [Place.Left, Place.Centre, Place.Right];
  private isTurning = false;
  private touch: number | null = null;
  private dragged = 0;

  constructor(
    private readonly jars: readonly Node[],
    private readonly plates: readonly Node[],
    private readonly onTurned: () => void,
  ) {}

  /** The index of the node in front. */
  get front(): number {
    return this.places.indexOf(Place.Centre);
  }

  listen(area: Node, target: object): void {
    NodeTool.onTouchStart(area, (event) => this.begin(event), target);
    NodeTool.onTouchMove(area, (event) => this.drag(event), target);
    for (const bind of [NodeTool.onTouchEnd, NodeTool.onTouchCancel])
      bind(area, (event) => this.release(event), target);
  }

  /** Restores the initial positions, also during a movement. */
  reset(): void {
    for (const node of [...this.jars, ...this.plates]) stopTweens(node);
    this.isTurning = false;
    this.touch = null;
    this.places = [Place.Left, Place.Centre, Place.Right];
    this.jars.forEach((_, index) => this.put(index, JARS[this.places[index]!], PLATES[this.places[index]!], false));
  }

  turn(direction: 1 | -1): void {
    if (this.isTurning || this.touch !== null) return;
    this.settle(
      this.places.map((place) => next(place, direction)),
      direction,
    );
  }

  private put(index: number, jar: Rest, plate: Rest, isBehind: boolean): void {
    Object.assign(this.jars[index]!, { ...jar, zIndex: isBehind ? 0 : 2 });
    Object.assign(this.plates[index]!, { ...plate, zIndex: isBehind ? 1 : 3 });
  }

  // ---- dragging

  private begin(event: TouchEvent): void {
    if (this.isTurning || this.touch !== null) return;
    this.touch = event.getID();
    this.dragged = 0;
  }

  private drag(event: TouchEvent): void {
    if (event.getID() !== this.touch) return;
    const { x } = event.getLocation();
    const way = Math.max(-WAY, Math.min(WAY, x - event.getStartLocation().x));
    this.dragged = way;
    const direction = way > 0 ? 1 : -1;
    const share = Math.abs(way) / WAY;
    this.places.forEach((place, index) => {
      const to = next(place, direction);
      const isBehind = Math.abs(JARS[to].x - JARS[place].x) > SIDE;
      this.put(index, between(JARS[place], JARS[to], share), between(PLATES[place], PLATES[to], share), isBehind);
    });
  }

  private release(event: TouchEvent): void {
    if (event.getID() !== this.touch) return;
    this.touch = null;
    if (this.dragged === 0) return;
    const direction = this.dragged > 0 ? 1 : -1;
    this.settle(
      this.places.map((place, index) => this.nearest(this.jars[index]!.x, next(place, direction), place)),
      direction,
    );
  }

  private nearest(x: number, to: Place, from: Place): Place {
    if (Math.abs(JARS[to].x - JARS[from].x) > SIDE) return x > 0 ? Place.Right : Place.Left;
    if (x >= -HALF && x < HALF) return Place.Centre;
    return x > 0 ? Place.Right : Place.Left;
  }

  private settle(to: Place[], direction: 1 | -1): void {
    this.isTurning = true;
    let moving = ALL;
    const onMoved = (): void => {
      if (--moving > 0) return;
      this.onTurned();
      tween(this.jars[0]!)
        .delay(THEN_TOUCH)
        .call(() => {
          this.isTurning = false;
        })
        .start();
    };
    this.places.forEach((place, index) => {
      const isBehind = Math.abs(JARS[next(place, direction)].x - JARS[place].x) > SIDE;
      const [jar, plate] = [this.jars[index]!, this.plates[index]!];
      [jar.zIndex, plate.zIndex] = isBehind ? [0, 1] : [2, 3];
      const target = to[index]!;
      tween(jar).to(TURN_SECONDS, JARS[target]).call(onMoved).start();
      tween(plate).to(TURN_SECONDS, PLATES[target]).call(onMoved).start();
    });
    this.places = to;
    this.dragged = 0;
  }
}
