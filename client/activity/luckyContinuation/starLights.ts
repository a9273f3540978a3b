// The decorative stars between the prizes.

import { type Node, stopTweens, type Tween, tween } from '#engine';

function anew(star: Node): Tween {
  stopTweens(star);
  star.opacity = 0;
  return tween(star);
}

/** The stars light up in turn while no draw runs. */
export function glimmer(stars: readonly Node[]): void {
  stars.forEach((star, index) => {
    const course = tween(star).to(2, { opacity: 255 }).to(1.5, { opacity: 0 }).delay(0.5);
    anew(star)
      .delay(index % 2 === 0 ? 0 : 2)
      .repeatForever(course)
      .start();
  });
}

/** The stars blink together during a draw. */
export function blink(stars: readonly Node[]): void {
  for (const star of stars)
    anew(star).set({ opacity: 255 }).delay(0.125).set({ opacity: 0 }).delay(0.125).repeatForever().start();
}
