import { dotNumbers } from './dotNumbers.ts';

export type DotName = keyof typeof dotNumbers;
export type DotEntry = readonly [number: number];

/** A tracking point, as it is sent. Times are in milliseconds since 1970. */
export interface DotRecord {
  screen: string;
  /** Time of the previous record. */
  lasttime: number;
  network: string;
  time: number;
  data: string | null;
  gametype: number;
  basescore: number;
  os: string;
}

/** The queue, and the names of all tracking points. */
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
