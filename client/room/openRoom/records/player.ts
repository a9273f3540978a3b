import { rData } from '#client/room/main/tableinfo/RData.ts';

/** Colours of points, as on the result panel. */
export const GAIN = 0xe4573f;
export const LOSS = 0x4a6295;

export function shortName(name: string, longest: number): string {
  const shown = rData.getSafeName(name);
  return shown.length > longest ? `${shown.slice(0, longest)}...` : shown;
}
