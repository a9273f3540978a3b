import { isNew, startMark, TOLERANCE } from '../clock.ts';
import { Component } from '../component.ts';
import { Emitter } from '../emitter.ts';
import { logger } from '../log.ts';
import { AnimationClip } from './clip.ts';

const log = logger('engine');

interface Run {
  readonly clip: AnimationClip;
  /** Seconds since the clip began. */
  time: number;
  /** How many runs are left, including the current one. */
  left: number;
  readonly mark: number;
}

/**
 * Plays animation clips on a node and its children. Events, each with the clip's name: `finished` when the clip reaches its
 * end, and `stop` whenever it ends, also when it is stopped before.
 */
export class Animation extends Component {
  static override readonly saved = ['clips', 'defaultClip', 'playOnLoad'];

  clips: AnimationClip[] = [];
  defaultClip: AnimationClip | null = null;
  playOnLoad = false;

  private readonly events = new Emitter();
  private runs: Run[] = [];
  private paused = false;

  override onLoad(): void {
    if (this.playOnLoad && this.defaultClip && this.runs.length === 0) this.play();
  }

  on(event: 'finished' | 'stop', cb: (clip: string) => void, target?: object): void {
    this.events.on(event, cb, target);
  }

  once(event: 'finished' | 'stop', cb: (clip: string) => void, target?: object): void {
    this.events.once(event, cb, target);
  }

  off(event: 'finished' | 'stop', cb?: Function, target?: object): void {
    this.events.off(event, cb, target);
  }

  /** Ends the other clips. `repeat`: how often it plays; by default once, or for ever when the clip loops. */
  play(name?: string, repeat?: number): void {
    this.stop();
    this.begin(name, repeat);
  }

  /** Plays beside the other clips. */
  playAdditive(name: string): void {
    this.stop(name);
    this.begin(name);
  }

  private begin(name = this.defaultClip?.name ?? this.clips[0]?.name ?? '', repeat?: number): void {
    const clip = this.clipOf(name);
    const left = repeat ?? (clip.wrap === 'loop' ? Infinity : 1);
    this.paused = false;
    this.runs.push({ clip, time: 0, left, mark: startMark() });
    clip.pose(this.node, 0);
  }

  /** An unknown clip ends in the next frame, so that code that waits for its end goes on. */
  private clipOf(name: string): AnimationClip {
    const clip = [this.defaultClip, ...this.clips].find((one) => one?.name === name);
    if (!clip) log.warn(`"${this.node.name}" has no clip "${name}"`);
    return clip ?? AnimationClip.of(name, []);
  }

  /** Without a name: all clips. */
  stop(name?: string): void {
    for (const run of this.runs) if (name === undefined || run.clip.name === name) this.end(run);
  }

  pause(): void {
    this.paused = true;
  }

  resume(): void {
    this.paused = false;
  }

  isPlaying(name?: string): boolean {
    return this.runs.some((run) => name === undefined || run.clip.name === name);
  }

  override stepAnimation(dt: number): void {
    if (this.paused) return;
    for (const run of this.runs) if (!isNew(run.mark)) this.advance(run, dt);
  }

  private advance(run: Run, dt: number): void {
    const { clip } = run;
    run.time += dt;
    while (run.time >= clip.duration - TOLERANCE) {
      if (--run.left <= 0 || clip.duration === 0) {
        clip.pose(this.node, clip.duration);
        this.end(run, true);
        return;
      }
      run.time -= clip.duration;
    }
    clip.pose(this.node, Math.max(0, run.time));
  }

  private end(run: Run, naturally = false): void {
    // A listener may have ended it already.
    if (!this.runs.includes(run)) return;
    this.runs = this.runs.filter((other) => other !== run);
    if (naturally) this.events.emit('finished', run.clip.name);
    this.events.emit('stop', run.clip.name);
  }
}
