// What a frame may spend. A screen shows 60 frames a second, so each has 16 ms, and a new dialog or table needs many times
// that. Its work is therefore spread over several frames, in this order:
//
// 1. Nodes load and start for `firstSteps`. The rest follows in the next frames, and the game stands still meanwhile, but
//    for `standing` frames at most; after `lateScreen` all of the rest is done at once.
// 2. The game moves on: updates, timers, tweens, animations and layout always run to their end.
// 3. What was destroyed ends its life in what `firstSteps` has left.
// 4. If all this took longer than `busy`, the drawing waits for the next frame.
// 5. The drawing describes nodes on screen at once and hidden ones for `hiddenViews`, draws new characters for `letters`,
//    and then sends pictures to the graphics card for `pictures`.

/** In milliseconds, unless another unit is named. */
export const BUDGET = {
  firstSteps: 8,
  /** Frames. A busy machine might take one for each node. */
  standing: 2,
  /** A busy machine has few frames, a hidden page none. */
  lateScreen: 200,
  busy: 4,
  /** Making a tree of nodes, before the page gets a turn. */
  treePiece: 4,
  hiddenViews: 5,
  /** Sending them to the graphics card takes as long again. */
  letters: 3,
  /** Where frames are long anyway, the part of one for letters, so that nobody waits for words. */
  lettersShare: 0.2,
  lettersMost: 50,
  pictures: 3,
  /** Without a frame for so long, nobody waits any longer for pictures to be sent. */
  latePictures: 1000,
  /**
   * An update of so many nodes, or one that takes so long, is painted in the next frame, but once per `newScreenEvery` only.
   */
  newScreenNodes: 100,
  newScreen: 10,
  newScreenEvery: 100,
} as const;
