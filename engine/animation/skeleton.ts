import type { SpriteFrame } from '../assets/index.ts';
import { isNew, isOnBeat, startMark, TOLERANCE } from '../clock.ts';
import { Component } from '../component.ts';
import { report } from '../errors.ts';
import { logger } from '../log.ts';
import { loaded } from '../prefab.ts';
import { Changed, type Drawn, type Pen } from '../view.ts';
import { watched } from '../watched.ts';
import { drawFigure } from './figure.ts';
import { valueAt } from './keys.ts';
import { POSE_FIELDS, type Attachment, type Pose, type SkeletonClip, type SkeletonData } from './skeleton-data.ts';

const log = logger('engine');

/** An animation that plays. */
export interface Track {
  readonly index: number;
  readonly name: string;
  readonly loop: boolean;
}

interface Run extends Track {
  readonly clip: SkeletonClip;
  time: number;
  /** Index of the next event. */
  cursor: number;
  ended: boolean;
  readonly mark: number;
}

/** A slot's current state. `show`: undefined is the default picture, null is none. */
export interface PosedSlot extends Pose {
  show: string | null | undefined;
}

const REST: Pose = { x: 0, y: 0, angle: 0, scaleX: 1, scaleY: 1, opacity: 255 };

/** Draws and animates a figure. Where several tracks move the same part, the highest track wins. */
export class Skeleton extends Component implements Drawn {
  static override readonly saved = ['data', 'skin', 'loop', 'timeScale', 'beat', 'paused', 'animation'];

  @watched data: SkeletonData | null = null;
  @watched skin = 'default';
  @watched look: 'normal' | 'grey' = 'normal';
  /** Whether animations set by `animation` loop. */
  loop = false;
  paused = false;
  timeScale = 1;
  /** Seconds between two poses; 0 is every frame. Saves time where many small figures are shown. See `isOnBeat`. */
  beat = 0;
  /** Since the last pose. */
  private sincePose = 0;

  /** By track. */
  private runs: (Run | undefined)[] = [];
  private waiting: { track: number; name: string; loop: boolean }[] = [];
  private swapped = new Map<string, Attachment | null>();
  private posed = new Map<string, PosedSlot>();
  private posedData: SkeletonData | null = null;
  private wanted = '';
  private onComplete: ((track: Track) => void) | null = null;
  private onEvent: ((name: string, track: Track) => void) | null = null;

  override onAttached(): void {
    this.refresh();
    if (this.wanted) this.animation = this.wanted;
  }

  /** Runs when a watched field has changed. */
  refresh(): void {
    if (this.data !== this.posedData) {
      this.posedData = this.data;
      this.runs = [];
      this.waiting = [];
      this.swapped.clear();
      this.posed.clear();
      this.pose();
    }
    this.redraw();
  }

  // ---- playing animations

  /** The animation of the lowest track. Setting an empty name restores the default pose. */
  get animation(): string {
    return this.runs.find((run) => run)?.name ?? (this.node ? '' : this.wanted);
  }

  set animation(name: string) {
    this.wanted = name;
    if (!this.node) return;
    if (name) {
      this.setAnimation(0, name, this.loop);
      return;
    }
    this.clearTracks();
    this.pose();
    this.redraw();
  }

  setAnimation(track: number, name: string, loop = false): Track {
    this.waiting = this.waiting.filter((next) => next.track !== track);
    const run = this.begin(track, name, loop);
    this.pose();
    this.redraw();
    return run;
  }

  /** Queues an animation: it begins when the one on the track ends, or completes its current loop. */
  addAnimation(track: number, name: string, loop = false): void {
    const run = this.runs[track];
    if (!run || run.ended) this.setAnimation(track, name, loop);
    else this.waiting.push({ track, name, loop });
  }

  /** Stops all animations. The pose stays. */
  clearTracks(): void {
    this.runs = [];
    this.waiting = [];
  }

  /** @outside */
  clearTrack(track: number): void {
    this.runs[track] = undefined;
    this.waiting = this.waiting.filter((next) => next.track !== track);
  }

  /** The listener runs at the end of every loop. An animation that it sets begins at that moment. */
  setCompleteListener(cb: ((track: Track) => void) | null): void {
    this.onComplete = cb;
  }

  setEventListener(cb: ((name: string, track: Track) => void) | null): void {
    this.onEvent = cb;
  }

  private begin(index: number, name: string, loop: boolean): Run {
    const clip = this.data?.animations[name];
    // An unknown animation completes in the next frame, so that code that waits for its end goes on.
    if (!clip) log.warn(`"${this.node.name}" has no animation "${name}"`);
    const run = {
      index,
      name,
      loop: loop && clip !== undefined && clip.duration > 0,
      clip: clip ?? { duration: 0 },
      time: 0,
      cursor: 0,
      ended: false,
      mark: startMark(),
    };
    this.runs[index] = run;
    return run;
  }

  // ---- time

  override stepAnimation(dt: number): void {
    if (this.paused || this.runs.every((run) => run?.ended ?? true)) return;
    this.sincePose += dt;
    if (this.beat > 0 && !isOnBeat(this.beat)) return;
    const passed = this.sincePose * this.timeScale;
    this.sincePose = 0;
    for (const run of this.runs) if (run && !run.ended && !isNew(run.mark)) this.advance(run, passed);
    if (this.runs.some((run) => run)) this.pose();
    this.redraw();
  }

  private advance(first: Run, seconds: number): void {
    let left = seconds;
    for (let run: Run | undefined = first; run && !run.ended; run = this.runs[first.index]) {
      const rest = run.clip.duration - run.time;
      if (left < rest - TOLERANCE) {
        run.time += left;
        this.raise(run);
        return;
      }
      left = Math.max(0, left - rest);
      run.time = run.clip.duration;
      this.raise(run);
      if (this.runs[first.index] === run) this.complete(run);
    }
  }

  private complete(run: Run): void {
    if (run.loop) {
      run.time = 0;
      run.cursor = 0;
    } else run.ended = true;
    this.call(() => this.onComplete?.(run));
    if (this.runs[run.index] !== run) return;
    const next = this.waiting.find(({ track }) => track === run.index);
    if (!next) return;
    this.waiting = this.waiting.filter((other) => other !== next);
    this.begin(next.track, next.name, next.loop);
  }

  /** Reports the events up to the current time, in order. */
  private raise(run: Run): void {
    const { events = [] } = run.clip;
    while (run.cursor < events.length && events[run.cursor]![0] <= run.time + TOLERANCE) {
      const [, name] = events[run.cursor++]!;
      this.call(() => this.onEvent?.(name, run));
      if (this.runs[run.index] !== run) return;
    }
  }

  private call(listener: () => void): void {
    try {
      listener();
    } catch (error) {
      report(error, `listener of "${this.node.name}"`);
    }
  }

  // ---- pose and pictures

  private pose(): void {
    for (const slot of this.data?.slots ?? []) {
      const posed = this.posed.get(slot.name) ?? ({} as PosedSlot);
      for (const field of POSE_FIELDS) posed[field] = slot[field] ?? REST[field];
      posed.show = slot.show;
      this.posed.set(slot.name, posed);
    }
    for (const run of this.runs) {
      if (!run) continue;
      for (const [name, keys] of Object.entries(run.clip.slots ?? {})) {
        const slot = this.posed.get(name);
        if (!slot) continue;
        for (const field of POSE_FIELDS) if (keys[field]) slot[field] = valueAt(keys[field], run.time);
        const shown = keys.show?.findLast(([time]) => time <= run.time + TOLERANCE);
        if (shown) slot.show = shown[1];
      }
    }
  }

  hasSlot(slot: string): boolean {
    return this.posed.has(slot);
  }

  /** The picture that the slot shows now. */
  getAttachment(slot: string): Attachment | null {
    const show = this.posed.get(slot)?.show;
    if (show === null) return null;
    const swapped = this.swapped.get(slot);
    if (swapped !== undefined) return swapped;
    if (show === undefined) return null;
    return this.data!.attachments[slot]?.[this.data!.skins[this.skin]?.[show] ?? show] ?? null;
  }

  /** Replaces all pictures of a slot. An unknown slot is ignored. */
  setAttachment(slot: string, attachment: Attachment | null): void {
    if (!this.hasSlot(slot)) return;
    this.swapped.set(slot, attachment);
    this.redraw();
  }

  private redraw(): void {
    this.node.view?.changed(Changed.quads);
  }

  paint(pen: Pen): void {
    if (!this.data) return;
    const shownIn = (slot: string): (Attachment & { frame: SpriteFrame }) | null => {
      const shown = this.getAttachment(slot);
      return shown && { ...shown, frame: loaded(shown.frame) };
    };
    drawFigure(pen, this.data.slots, this.posed, shownIn, this.look);
  }
}
