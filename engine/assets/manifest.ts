// The manifest of a bundle, written by the build. Lengths are design units; a file has as many pixels times its scale.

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
  /** Size of the whole picture, and where `rect` starts in it from the upper left. Missing if it has no empty margin. */
  full?: readonly [width: number, height: number, left: number, top: number];
  /** Nine-slice borders: left, top, right, bottom. */
  borders?: readonly [number, number, number, number];
}

export interface Sound {
  file: string;
  seconds: number;
  /** Where a loop begins and ends, in seconds. */
  loop?: readonly [number, number];
  /** Random change of speed each time it plays: 0.1 is up to 10 % faster or slower. */
  vary?: number;
  /** Pieces of music, which are decoded while it plays: the second at which each ends, and its bytes in the file. */
  pieces?: readonly (readonly [until: number, from: number, to: number])[];
  /** The spoken text, for devices with a voice of their own. */
  line?: { sex: 'man' | 'woman'; text: string; mood: 0 | 1 | 2 };
}

export interface Manifest {
  name: string;
  /** Bundles that this one's assets refer to. */
  deps: readonly string[];
  pages: readonly Page[];
  frames: Readonly<Record<string, Cut>>;
  /** Paths of atlases. The paths of their frames begin with them. */
  atlases: readonly string[];
  sounds: Readonly<Record<string, Sound>>;
  /** Small data files, packed into one: each path has one line of `file`. */
  data: { file: string; json: readonly string[]; texts: readonly string[] } | null;
  /** Other files, loaded by their ending. */
  files: Readonly<Record<string, string>>;
}

/** The list of all bundles: version and manifest file by name. */
export type BundleList = Readonly<Record<string, { version: string; file: string }>>;
