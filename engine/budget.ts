// What a frame may spend. A screen shows 60 frames a second, so each has 16 ms, and a new dialog or table needs many times
// that. Its work is therefore spread over several frames, in this order:
//
// 1. New nodes run `onLoad` and `start` for `firstSteps`. The rest follows in the next frames, and the game pauses meanwhile:
//    for `lateScreen` at most while nodes load, and for `standing` frames at most while they start.
// 2. The game moves on: updates, timers, tweens, animations and layout always run to their end.
// 3. Destroyed nodes are released for `firstSteps`, less the time that taps took. The rest follows in the next frames.
// 4. If steps 1 and 3 took longer than `busy`, nothing is drawn until the next frame.
// 5. Drawing updates the nodes on screen, and others for `hiddenViews`. It draws new characters for `letters`, and then
//    uploads pictures to the graphics card for `pictures`.

/** In milliseconds, unless another unit is named. */
export const BUDGET = {
  firstSteps: 8,
  /** In frames. On a busy device each frame might otherwise start a single node. */
  standing: 2,
  /** A screen that has been loading for this long loads the rest at once. Slow devices have few frames, hidden pages none. */
  lateScreen: 200,
  busy: 4,
  /** Making a tree of nodes pauses after this time, so that a frame can be drawn. */
  treePiece: 4,
  hiddenViews: 5,
  /** Uploading them takes as long again. */
  letters: 3,
  /** On slow devices new characters get this share of a frame instead, up to `lettersMost`, so that texts appear soon. */
  lettersShare: 0.2,
  lettersMost: 50,
  pictures: 3,
  /** If no frame was drawn for this long, loading no longer waits for the upload of its pictures. */
  latePictures: 1000,
  /**
   * After an update of this many nodes, or one that took longer than `newScreen`, painting waits for the next frame, unless
   * the last such update was less than `newScreenEvery` ago.
   */
  newScreenNodes: 100,
  newScreen: 10,
  newScreenEvery: 100,
} as const;
