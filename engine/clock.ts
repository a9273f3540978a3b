// The one clock. What starts during a frame counts time from the next frame on: a slow frame that builds a dialog
// must not use up the dialog's pop-in.
export const clock = {
  /** Frames so far; the running one included. */
  frames: 0,
  /** Milliseconds since the start. */
  time: 0,
  /** Seconds that the running frame lets pass. */
  step: 0,
  running: false,
  /** Milliseconds that taps have taken since the last frame. */
  taps: 0,
};

/**
 * Whether a beat of this length falls into the running frame. What moves in crowds does so on the beat: many changes
 * in one frame cost little more than one, and the frames between are free.
 */
export function isOnBeat(seconds: number): boolean {
  const now = clock.time / 1000;
  return Math.floor(now / seconds) !== Math.floor((now - clock.step) / seconds);
}

/** To be kept by whatever starts now; `isNew` says whether the running frame must pass it over. */
export const startMark = (): number => (clock.running ? clock.frames : -1);
export const isNew = (mark: number): boolean => mark === clock.frames;

/** Frames of 1/60 s add up to a little less than the second. */
export const TOLERANCE = 1e-6;

/** The longest time in seconds that one frame lets pass. */
export const LONGEST = 0.25;

/**
 * For the loop of a page: turns the seconds since the last frame into those that pass in the scene. A single slow frame,
 * such as builds a screen, counts as two usual ones, so that it does not swallow the animation that it started. A page
 * that is always slow keeps its pace.
 */
export function pacer(): (seconds: number) => number {
  let usual = 1 / 60;
  return (seconds) => {
    const passed = Math.min(seconds, LONGEST);
    const step = Math.min(passed, Math.max(usual * 2, 1 / 30));
    usual += (passed - usual) * 0.2;
    return step;
  };
}
