import { dotNumbers } from './dotNumbers.ts';

export type DotName = keyof typeof dotNumbers;
export type DotEntry = readonly [number: number];

/** One moment of the player's path, as it is sent. Times in milliseconds since 1970. */
export interface DotRecord {
  screen: string;
  /** Of the record before. */
  lasttime: number;
  network: string;
  time: number;
  data: string | null;
  gametype: number;
  basescore: number;
  os: string;
}

/** What waits to be sent, and the names of all moments. */
class DotData {
  data: DotRecord[] = [];
  lastTime = 0;
  readonly dotName = Object.fromEntries(
    Object.entries(dotNumbers).map(([name, number]) => [name, [number]]),
  ) as unknown as {
    readonly [Name in DotName]: DotEntry;
  };
}

export default new DotData();
