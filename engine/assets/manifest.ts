// What the build tells of a bundle. Lengths are design units; a file's pixels are these times its scale.

/** A picture file: an atlas page or a single picture. */
export interface Page {
  width: number;
  height: number;
  /** The files by scale, the smallest first. */
  files: readonly (readonly [scale: number, file: string])[];
}

/** A picture on a page. */
export interface Cut {
  page: number;
  /** Place on the page, without the empty margin. */
  rect: readonly [x: number, y: number, width: number, height: number];
  /** The whole picture, and where `rect` starts in it from the upper left. Left out when nothing was cut off. */
  full?: readonly [width: number, height: number, left: number, top: number];
  /** Left, top, right, bottom: what does not stretch. */
  borders?: readonly [number, number, number, number];
}

export interface Sound {
  file: string;
  seconds: number;
  /** Where a loop begins and ends, in seconds. */
  loop?: readonly [number, number];
  /** Plays each time at 1 plus or minus up to this part of its speed. */
  vary?: number;
  /** Music is unpacked while it plays: the second at which each piece ends, and its bytes in the file. */
  pieces?: readonly (readonly [until: number, from: number, to: number])[];
  /** What it says, for the machine's own voice. */
  line?: { sex: 'man' | 'woman'; text: string; mood: 0 | 1 | 2 };
}

export interface Manifest {
  name: string;
  /** Bundles that this one's assets refer to. */
  deps: readonly string[];
  pages: readonly Page[];
  frames: Readonly<Record<string, Cut>>;
  /** Atlases by path; their frames lie below them. */
  atlases: readonly string[];
  sounds: Readonly<Record<string, Sound>>;
  /** Small data files travel together: one line of `file` for each path. */
  data: { file: string; json: readonly string[]; texts: readonly string[] } | null;
  /** Other files, loaded by their ending. */
  files: Readonly<Record<string, string>>;
}

/** The list of all bundles: version and manifest file by name. */
export type BundleList = Readonly<Record<string, { version: string; file: string }>>;
