import { rData } from '#client/room/main/tableinfo/RData.ts';

export function shortName(name: string, longest: number): string {
  const shown = rData.getSafeName(name);
  return shown.length > longest ? `${shown.slice(0, longest)}...` : shown;
}
