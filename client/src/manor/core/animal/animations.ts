import { BuildingID } from '../../../generated/BuildingConfigTable/BuildingID.ts';
import { AnimalState } from './ManorFarm.ts';

const { HUNGER, EAT, PRODUCE_FINISH } = AnimalState;

interface AnimalLook {
  figure: string;
  /** What it does in each state. */
  play: Readonly<Record<AnimalState, string>>;
  /** The kind of its clothes, as the table of skins numbers it. */
  dress: number;
}

/** By the building in which they live. */
export const ANIMALS: Readonly<Record<number, AnimalLook>> = {
  [BuildingID.ChickenFarm]: {
    figure: 'spine/farm/chicken/yzc_ji',
    play: { [HUNGER]: 'ji_01hunger', [EAT]: 'ji_02eat', [PRODUCE_FINISH]: 'ji_03-2producefinish' },
    dress: 6,
  },
  [BuildingID.DairyFarm]: {
    figure: 'spine/farm/cattle/yzc_niu',
    play: { [HUNGER]: 'niu_04tired-1', [EAT]: 'niu_02eat', [PRODUCE_FINISH]: 'niu_03producing1-2loop' },
    dress: 5,
  },
  [BuildingID.SheepFarm]: {
    figure: 'spine/farm/sheep/yzc_yang',
    play: { [HUNGER]: 'yang_01hunger', [EAT]: 'yang_02eat-2loop', [PRODUCE_FINISH]: 'yang_03produce-1dile' },
    dress: 7,
  },
};
