// The farm's message families join the registry here.

import { apc } from '#client/framework/apc.ts';
import { FARM_FAMILIES, spaces } from './game.ts';

export const manorProtos = Object.fromEntries(Object.entries(FARM_FAMILIES).map(([key, name]) => [key, spaces[name]!]));

apc.defineVar('manorProtos', manorProtos);
