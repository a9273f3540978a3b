import { touches } from '#engine';
import { InputAgency } from './input-agency.ts';
import { InputType } from './input-type.ts';

export const inputAgency = new InputAgency();
touches.admits = () => inputAgency.input(InputType.Touch, 0);
