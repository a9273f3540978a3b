// The groups of pictures that `assets/<bundle>/art.ts` lists for a bundle.

import { rigFrames, type Rig } from './look/farm/rig.ts';
import type { Frame } from './look/frame.ts';

/** Pictures that are needed together, so they share atlas pages. Their names are paths in the bundle. */
export interface Group {
  frames: readonly Frame[];
  /** The folder that can also be loaded as one atlas. */
  atlas?: string;
  /** Large pictures, loaded one by one, each with a file of its own. */
  single?: true;
  /** The highest scale that is worth its size; by default 2 pixels per design unit. */
  scale?: 1;
  /** Skeletons made of these pictures, by their paths in the bundle. */
  figures?: Readonly<Record<string, object>>;
}

export const into = (folder: string, frames: readonly Frame[]): Frame[] =>
  frames.map((frame) => ({ ...frame, name: `${folder}/${frame.name}` }));

/**
 * Sorts frames into folders: each goes to the first one whose pattern matches its name. Frames that match none are left out.
 */
export function sorted(frames: readonly Frame[], folders: Readonly<Record<string, RegExp>>): Frame[] {
  return frames.flatMap((frame) => {
    const folder = Object.keys(folders).find((one) => folders[one]!.test(frame.name));
    return folder === undefined ? [] : into(folder, [frame]);
  });
}

/** Skeletons with their pictures, in a folder of the bundle. */
export function figures(folder: string, rigs: readonly Rig[]): Pick<Group, 'frames' | 'figures'> {
  const path = (name: string): string => `${folder}/${name}`;
  const data = ({ slots, attachments, skins, animations }: Rig): object => ({
    slots,
    attachments: Object.fromEntries(
      Object.entries(attachments).map(([slot, pictures]) => [
        slot,
        Object.fromEntries(Object.entries(pictures).map(([name, one]) => [name, { ...one, frame: path(one.frame) }])),
      ]),
    ),
    skins,
    animations,
  });
  return {
    frames: into(folder, rigs.flatMap(rigFrames)),
    figures: Object.fromEntries(rigs.map((rig) => [path(rig.name), data(rig)])),
  };
}
