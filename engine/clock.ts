// The clock of the scene. A timer or tween that starts during a frame begins to count with the next one: a slow frame that
// builds a dialog must not use up the dialog's opening animation.

export const clock = {
  /** Frames so far, with the running one. */
  frames: 0,
  /** Milliseconds since the start. */
  time: 0,
  /** Duration of the running frame in seconds. */
  step: 0,
  running: false,
  /** Milliseconds that taps have taken since the last frame. */
  taps: 0,
};

/**
 * True once every so many seconds. Things that move in large numbers move together, in the frames for which this is true:
 * many changes in one frame cost little more than one, and the frames between cost nothing.
 */
export function isOnBeat(seconds: number): boolean {
  const now = clock.time / 1000;
  return Math.floor(now / seconds) !== Math.floor((now - clock.step) / seconds);
}

/** A timer or tween keeps this when it starts; `isNew` tells whether it has to skip the running frame. */
export const startMark = (): number => (clock.running ? clock.frames : -1);
export const isNew = (mark: number): boolean => mark === clock.frames;

/** Sixty frames of 1/60 s add up to slightly less than a second. */
export const TOLERANCE = 1e-6;

/** The longest duration of a frame, in seconds. */
export const LONGEST = 0.25;

/**
 * Turns the seconds since the last frame into those that pass in the scene. A single slow frame, such as one that builds a
 * screen, counts as two usual ones, so that it doesn't skip the animation that it started. On a page where all frames are
 * slow, time passes at its normal speed.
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
