// Scrolling along one axis: content follows a finger, then glides with friction, and a spring pulls it back when it has gone
// beyond its ends.

/** Decay of a glide's speed per second, as an exponent. */
const FRICTION = 2.1;
/** Strength of the spring, which is critically damped. */
const SPRING = 13;
/** A glide ends below this speed, in units per second. */
const SLOWEST = 25;
/** How easily content can be pulled beyond its end. Higher values let it follow the finger further. */
const GIVE = 0.55;
/** The speed of a finger is averaged over so many seconds. */
const MEMORY = 0.04;

const beyond = (offset: number, max: number): number => (offset < 0 ? offset : Math.max(0, offset - max));

/** The offset that is shown when a finger pulls the content to `offset`: beyond the end it follows less and less. */
export function yielding(offset: number, max: number, view: number): number {
  const pull = beyond(offset, max);
  const shown = view - view / ((Math.abs(pull) * GIVE) / view + 1);
  return pull === 0 ? offset : offset - pull + Math.sign(pull) * shown;
}

/** The reverse of `yielding`: where the finger must have pulled the content that is shown at `offset`. */
export function pullOf(offset: number, max: number, view: number): number {
  const shown = Math.min(Math.abs(beyond(offset, max)), view * 0.9);
  if (shown === 0) return offset;
  const pull = ((view / (view - shown) - 1) * view) / GIVE;
  return offset < 0 ? -pull : max + pull;
}

/** The index of the stop at which a released view ends: the next one after a quick swipe, otherwise the nearest. */
export function stopAfter(stops: readonly number[], offset: number, speed: number): number {
  let nearest = 0;
  stops.forEach((stop, i) => {
    if (Math.abs(stop - offset) < Math.abs(stops[nearest]! - offset)) nearest = i;
  });
  const push = Math.sign(speed);
  const pushed = push !== 0 && Math.sign(offset - (stops[nearest] ?? 0)) === push;
  return Math.max(0, Math.min(stops.length - 1, pushed ? nearest + push : nearest));
}

export class ScrollAxis {
  offset = 0;
  /** Units per second. */
  speed = 0;
  private last = 0;

  hold(): void {
    this.last = this.offset;
    this.speed = 0;
  }

  /** Measures the finger's speed. Runs in each frame while it holds the content. */
  follow(dt: number): void {
    if (dt <= 0) return;
    this.speed += ((this.offset - this.last) / dt - this.speed) * (1 - Math.exp(-dt / MEMORY));
    this.last = this.offset;
  }

  /** Moves released content, independent of the frame rate. False once it has stopped. */
  step(dt: number, max: number): boolean {
    const left = beyond(this.offset, max) === 0 ? this.glide(dt, max) : dt;
    if (left > 0) this.swing(left, max);
    const out = beyond(this.offset, max);
    if (Math.abs(this.speed) > SLOWEST || Math.abs(out) > 0.5) return true;
    this.offset -= out;
    this.speed = 0;
    return false;
  }

  /** Returns the time that is left if the content reaches an end. */
  private glide(dt: number, max: number): number {
    const fade = Math.exp(-FRICTION * dt);
    const way = (this.speed / FRICTION) * (1 - fade);
    const room = (this.speed < 0 ? 0 : max) - this.offset;
    if (Math.abs(way) <= Math.abs(room)) {
      this.offset += way;
      this.speed *= fade;
      return 0;
    }
    const needed = -Math.log(1 - (FRICTION * room) / this.speed) / FRICTION;
    this.offset += room;
    this.speed -= FRICTION * room;
    return dt - needed;
  }

  private swing(dt: number, max: number): void {
    const end = this.offset > max || (this.offset === max && this.speed > 0) ? max : 0;
    const out = this.offset - end;
    const rise = this.speed + SPRING * out;
    const fade = Math.exp(-SPRING * dt);
    this.offset = end + (out + rise * dt) * fade;
    this.speed = (this.speed - SPRING * rise * dt) * fade;
  }
}
