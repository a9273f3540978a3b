import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { type Spot, WalkingFigure } from '../base/WalkingFigure.ts';

interface Worker {
  figure: string;
  idle: string;
  /** Towards the player, and away from him. */
  walk: readonly [down: string, up: string];
  work: string;
}

/** Who looks after the animals, by the building in which they live. */
export const WORKERS: Readonly<Record<number, Worker>> = {
  [BuildingID.ChickenFarm]: {
    figure: 'spine/farm/chicken/yangji',
    idle: 'yangji_01idle',
    walk: ['yangji_02walk', 'yangji_02walk-B'],
    work: 'yangji_03work',
  },
  [BuildingID.DairyFarm]: {
    figure: 'spine/farm/cattle/yangniu',
    idle: '01idle-1front',
    walk: ['02walk-1front', '02walk-2back'],
    work: '03hat-1front',
  },
  [BuildingID.SheepFarm]: {
    figure: 'spine/farm/sheep/yangyang',
    idle: '01idle-1F',
    walk: ['02walk-1F', '02walk-2B'],
    work: '03touch-1F',
  },
};

const HOME: Spot = [78, -34];
const ANIMALS: Spot = [-14, -72];
// Seconds.
const WALK = 3;
const WORK = 4;
const REST = 5;

/** Goes to the animals and back again; works there as long as one of them eats. */
export class EmployeeAnim extends WalkingFigure {
  private worker!: Worker;
  private isNeeded = false;

  renderEmployee(type: number, isNeeded: boolean): void {
    this.isNeeded = isNeeded;
    if (this.node.active) return;
    this.worker = WORKERS[type]!;
    this.node.active = true;
    this.stand(HOME);
    this.rest(REST * Math.random());
  }

  hideEmployee(): void {
    this.halt();
    this.node.active = false;
  }

  private rest(seconds = REST): void {
    this.play(this.worker.idle);
    this.scheduleOnce(this.goOut, seconds);
  }

  private readonly goOut = (): void => {
    this.play(this.worker.walk[0]);
    this.walkTo(ANIMALS, WALK, () => (this.isNeeded ? this.work() : this.goHome()));
  };

  private work(): void {
    this.play(this.worker.work);
    this.scheduleOnce(this.goHome, WORK);
  }

  private readonly goHome = (): void => {
    this.play(this.worker.walk[1]);
    this.walkTo(HOME, WALK, () => this.rest());
  };
}
