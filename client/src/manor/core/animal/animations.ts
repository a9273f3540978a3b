import { BuildingID } from '../../../generated/BuildingConfigTable/BuildingID.ts';
import { AnimalState } from './ManorFarm.ts';

const { HUNGER, EAT, PRODUCE_FINISH } = AnimalState;

/** The figure of each kind of animal, and what it does in each state. */
export const ANIMALS: Readonly<Record<number, { figure: string; play: Readonly<Record<AnimalState, string>> }>> = {
  [BuildingID.ChickenFarm]: {
    figure: 'spine/farm/chicken/yzc_ji',
    play: { [HUNGER]: 'ji_01hunger', [EAT]: 'ji_02eat', [PRODUCE_FINISH]: 'ji_03-2producefinish' },
  },
  [BuildingID.DairyFarm]: {
    figure: 'spine/farm/cattle/yzc_niu',
    play: { [HUNGER]: 'niu_04tired-1', [EAT]: 'niu_02eat', [PRODUCE_FINISH]: 'niu_03producing1-2loop' },
  },
  [BuildingID.SheepFarm]: {
    figure: 'spine/farm/sheep/yzc_yang',
    play: { [HUNGER]: 'yang_01hunger', [EAT]: 'yang_02eat-2loop', [PRODUCE_FINISH]: 'yang_03produce-1dile' },
  },
};
