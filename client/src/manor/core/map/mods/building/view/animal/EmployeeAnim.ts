import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { type Spot, WalkingFigure } from '../base/WalkingFigure.ts';

interface Worker {
  figure: string;
  idle: string;
  /** Walking towards the camera and away from it. */
  walk: readonly [down: string, up: string];
  work: string;
  /** From the resting place to the working place. The way back is the same. */
  route: readonly Spot[];
  /** Seconds between two points of the route. */
  pace: number;
}

/** Who looks after the animals, by the id of their building. */
export const WORKERS: Readonly<Record<number, Worker>> = {
  [BuildingID.ChickenFarm]: {
    figure: 'spine/farm/chicken/yangji',
    idle: 'yangji_01idle',
    walk: ['yangji_02walk', 'yangji_02walk-B'],
    work: 'yangji_03work',
    route: [
      [78, -34],
      [-14, -72],
    ],
    pace: 3,
  },
  [BuildingID.DairyFarm]: {
    figure: 'spine/farm/cattle/yangniu',
    idle: '01idle-1front',
    walk: ['02walk-1front', '02walk-2back'],
    work: '03hat-1front',
    route: [
      [96, -28],
      [44, -70],
      [-34, -84],
      [-92, -46],
    ],
    pace: 5,
  },
  [BuildingID.SheepFarm]: {
    figure: 'spine/farm/sheep/yangyang',
    idle: '01idle-1F',
    walk: ['02walk-1F', '02walk-2B'],
    work: '03touch-1F',
    route: [
      [-100, -28],
      [-44, -72],
      [34, -76],
    ],
    pace: 5,
  },
};

const WORK_SECONDS = 4;
const REST_SECONDS = 5;

/** Walks to the animals and back. Works there as long as one of them is eating. */
export class EmployeeAnim extends WalkingFigure {
  private worker!: Worker;
  private isNeeded = false;

  renderEmployee(type: number, isNeeded: boolean): void {
    this.isNeeded = isNeeded;
    if (this.node.active) return;
    this.worker = WORKERS[type]!;
    this.node.active = true;
    this.stand(this.worker.route[0]!);
    this.rest(REST_SECONDS * Math.random());
  }

  hideEmployee(): void {
    this.halt();
    this.node.active = false;
  }

  private rest(seconds = REST_SECONDS): void {
    this.play(this.worker.idle);
    this.scheduleOnce(this.goOut, seconds);
  }

  private readonly goOut = (): void => {
    this.follow(this.worker.route.slice(1), () => (this.isNeeded ? this.work() : this.goHome()));
  };

  private work(): void {
    this.play(this.worker.work);
    this.scheduleOnce(this.goHome, WORK_SECONDS);
  }

  private readonly goHome = (): void => {
    this.follow(this.worker.route.slice(0, -1).reverse(), () => this.rest());
  };

  private follow([next, ...others]: readonly Spot[], arrived: () => void): void {
    if (!next) {
      arrived();
      return;
    }
    const [down, up] = this.worker.walk;
    this.play(next[1] < this.spot[1] ? down : up);
    this.walkTo(next, this.worker.pace, () => this.follow(others, arrived));
  }
}
