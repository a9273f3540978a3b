// The one clock. What starts during a frame counts time from the next frame on: a slow frame that builds a dialog
// must not use up the dialog's pop-in.
export const clock = {
  /** Frames so far; the running one included. */
  frames: 0,
  /** Milliseconds since the start. */
  time: 0,
  running: false,
};

/** To be kept by whatever starts now; `isNew` says whether the running frame must pass it over. */
export const startMark = (): number => (clock.running ? clock.frames : -1);
export const isNew = (mark: number): boolean => mark === clock.frames;

/** Frames of 1/60 s add up to a little less than the second. */
export const TOLERANCE = 1e-6;
