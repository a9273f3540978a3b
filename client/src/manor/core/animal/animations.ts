import type { Skeleton } from '#engine';
import { BuildingID } from '../../../generated/BuildingConfigTable/BuildingID.ts';
import { AnimalState } from './ManorFarm.ts';

const { HUNGER, EAT, PRODUCE_FINISH, TIRED } = AnimalState;

/** The animations for one state of an animal. */
export interface Act {
  /** Played once if the state begins while the animal is on the screen. */
  start?: string;
  loop: string;
  /** Played now and then between two loops. */
  glance?: string;
}

interface AnimalLook {
  figure: string;
  acts: Readonly<Record<AnimalState, Act>>;
  /** Played when the player taps the animal while its product is ready. */
  touched?: string;
  /** Played when the product is collected. */
  gives?: string;
  /** Its kind in the table of skins. */
  dress: number;
}

const LOOPS_TO_GLANCE = 3;
const HUNGRY_HEN: Act = { loop: 'ji_01hunger' };
const HUNGRY_COW: Act = { loop: 'niu_04tired-1', glance: 'niu_04tired-2look' };

/** By the id of the building that they live in. */
export const ANIMALS: Readonly<Record<number, AnimalLook>> = {
  [BuildingID.ChickenFarm]: {
    figure: 'spine/farm/chicken/yzc_ji',
    acts: {
      [HUNGER]: HUNGRY_HEN,
      [EAT]: { loop: 'ji_02eat' },
      [PRODUCE_FINISH]: { loop: 'ji_03-2producefinish' },
      [TIRED]: HUNGRY_HEN,
    },
    dress: 6,
  },
  [BuildingID.DairyFarm]: {
    figure: 'spine/farm/cattle/yzc_niu',
    acts: {
      [HUNGER]: HUNGRY_COW,
      [EAT]: { loop: 'niu_02eat' },
      [PRODUCE_FINISH]: { start: 'niu_03producing1-1start', loop: 'niu_03producing1-2loop' },
      [TIRED]: HUNGRY_COW,
    },
    dress: 5,
  },
  [BuildingID.SheepFarm]: {
    figure: 'spine/farm/sheep/yzc_yang',
    acts: {
      [HUNGER]: { loop: 'yang_01hunger' },
      [EAT]: { start: 'yang_02eat-1start', loop: 'yang_02eat-2loop' },
      [PRODUCE_FINISH]: { loop: 'yang_03produce-1dile' },
      [TIRED]: { loop: 'yang_04tired' },
    },
    touched: 'yang_03produce-2clik',
    gives: 'yang_03produce-3drop',
    dress: 7,
  },
};

/** Starts the animations of a state, unless one of them is already playing. */
export function act(animal: Skeleton, { start, loop, glance }: Act): void {
  const before = animal.animation;
  if (before && [start, loop, glance].includes(before)) return;
  if (before && start) {
    animal.setAnimation(0, start);
    animal.addAnimation(0, loop, true);
  } else animal.setAnimation(0, loop, true);
  let loops = 0;
  animal.setCompleteListener(({ name }) => {
    if (!glance || name !== loop || ++loops % LOOPS_TO_GLANCE > 0) return;
    animal.setAnimation(0, glance);
    animal.addAnimation(0, loop, true);
  });
}

/** Plays an animation once; the caller then starts the next one. */
export const perform = (animal: Skeleton, movement: string): Promise<void> =>
  new Promise((resolve) => {
    animal.setAnimation(0, movement);
    animal.setCompleteListener(() => resolve());
  });
