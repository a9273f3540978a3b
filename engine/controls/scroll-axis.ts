// How scrolled content moves along one axis: it follows a finger, then glides, and a spring brings it back from beyond
// its ends.

/** The speed fades by this exponent in a second. */
const FRICTION = 2.1;
/** The spring comes to rest without passing the end; higher is faster. */
const SPRING = 13;
/** Units a second below which a glide is over. */
const SLOWEST = 25;
/** How easily a pull goes beyond the end. */
const GIVE = 0.55;
/** Seconds over which the speed of a finger is averaged. */
const MEMORY = 0.04;

const beyond = (offset: number, max: number): number => (offset < 0 ? offset : Math.max(0, offset - max));

/** Where content stands that a finger pulls to an offset: beyond the end it follows less and less. */
export function yielding(offset: number, max: number, view: number): number {
  const pull = beyond(offset, max);
  const shown = view - view / ((Math.abs(pull) * GIVE) / view + 1);
  return pull === 0 ? offset : offset - pull + Math.sign(pull) * shown;
}

/** The pull that made content stand at an offset. */
export function pullOf(offset: number, max: number, view: number): number {
  const shown = Math.min(Math.abs(beyond(offset, max)), view * 0.9);
  if (shown === 0) return offset;
  const pull = ((view / (view - shown) - 1) * view) / GIVE;
  return offset < 0 ? -pull : max + pull;
}

/** The index of the stop where a released view comes to rest: a push leads to the next one, a slow pull to the nearest. */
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
  /** Units a second. */
  speed = 0;
  private last = 0;

  hold(): void {
    this.last = this.offset;
    this.speed = 0;
  }

  /** Once a frame while a finger holds the content. */
  follow(dt: number): void {
    if (dt <= 0) return;
    this.speed += ((this.offset - this.last) / dt - this.speed) * (1 - Math.exp(-dt / MEMORY));
    this.last = this.offset;
  }

  /** Free movement, the same at any frame length. False once it is at rest. */
  step(dt: number, max: number): boolean {
    const left = beyond(this.offset, max) === 0 ? this.glide(dt, max) : dt;
    if (left > 0) this.swing(left, max);
    const out = beyond(this.offset, max);
    if (Math.abs(this.speed) > SLOWEST || Math.abs(out) > 0.5) return true;
    this.offset -= out;
    this.speed = 0;
    return false;
  }

  /** Answers the time that is left when it meets an end. */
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
