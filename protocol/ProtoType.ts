// The registry of the message families: the game socket names a message by family key and message name.

import { apc } from '#client/framework/apc.ts';
import { FAMILIES, FARM_FAMILIES, spaces, type Namespace } from './game.ts';
import { manorProtos } from './ManorProtoType.ts';

type FamilyTable = Record<string, () => Namespace | undefined>;

declare global {
  interface ApcMembers {
    manorProtos?: Record<string, Namespace>;
  }
  interface Doors {
    /** The family with the envelope of all messages and the login. */
    qecom?: Namespace;
    /** The enums of a family that are searched for command numbers. */
    cmdnames?: string[];
    /** Family key to namespace, in the order in which numbers are looked up. Read anew at each look-up. */
    protos?: FamilyTable;
    /** Families of bundles that may join later. */
    synthesisProtos?: { hangUp?: Namespace };
    cardProtos?: { card?: Namespace };
  }
}

const cardGame = Object.entries(FAMILIES).map(([key, name]) => [key, () => spaces[name]] as const);
const farm = Object.keys(FARM_FAMILIES).map((key) => [key, () => manorProtos[key]] as const);
const later = [
  ['hangUp', () => apc.synthesisProtos?.hangUp],
  ['card', () => apc.cardProtos?.card],
] as const;
const afterRooms = 8;

apc.defineVar('qecom', spaces.qecommon_cmd!);
apc.defineVar('cmdnames', ['CommandType']);
export const protos = Object.fromEntries([
  ...cardGame.slice(0, afterRooms),
  ...later,
  ...cardGame.slice(afterRooms),
  ...farm,
]);

apc.defineVar('protos', protos);
