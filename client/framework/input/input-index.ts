import { InputAgency } from './input-agency.ts';

export const inputAgency = new InputAgency();
