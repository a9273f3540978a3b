// Plays sounds with Web Audio. Without it, as in tests, sounds are silent but last as long.

import type { AudioClip } from './assets/clip.ts';
import { report } from './errors.ts';
import { pieceAt, Playback } from './playback.ts';
import { say } from './speak.ts';
import { game } from './system.ts';

/** Music that starts once the browser allows sound. */
const waiting = new Set<() => void>();
let context: AudioContext | null = null;
let desk: AudioNode | null = null;

/** Sample rate of our files. Decoding at the device's usual 48,000 would take half as much memory again. */
const RATE = 32_000;
/** Music fades in and out, so two tracks overlap. */
const FADE_SECONDS = 0.4;
/** A sound effect that is stopped fades quickly, since a sudden stop clicks. */
const STOP_SECONDS = 0.02;
/** Clips that last longer are music. */
const EFFECT_SECONDS = 4;

/** The audio context. It pauses while the page is hidden. */
function openContext(): AudioContext | null {
  if (!globalThis.AudioContext) context = null;
  if (context || !globalThis.AudioContext) return context;
  const made = new AudioContext({ sampleRate: RATE });
  made.onstatechange = () => {
    if (made.state === 'running') for (const start of waiting) start();
  };
  game.on('hide', () => void made.suspend());
  game.on('show', () => void made.resume());
  context = made;
  desk = openDesk(made);
  return made;
}

// Browsers allow sound after the first tap or key, some only if the page asks for it in that event.
for (const event of ['pointerup', 'touchend', 'keydown'])
  globalThis.addEventListener?.(event, () => void openContext()?.resume(), true);

/** A limiter for all sounds, so that several loud ones at once don't distort. */
function openDesk(out: AudioContext): AudioNode {
  const limiter = new DynamicsCompressorNode(out, { threshold: -4, knee: 0, ratio: 20, attack: 0.002, release: 0.12 });
  // The compressor raises soft sounds. The gain reverses that.
  limiter.connect(new GainNode(out, { gain: 0.77 })).connect(out.destination);
  return limiter;
}

/** Decodes a clip ahead, so that it starts without delay. Null when there is nothing to wait for. */
export function prepareSound(clip: AudioClip): Promise<unknown> | null {
  const out = openContext();
  if (out?.state !== 'running' || !clip.data) return null;
  return pieceAt(clip, 0, out).catch(() => null); // the start reports it
}

function ramp(gain: AudioParam, from: number, to: number, now: number, length = FADE_SECONDS): void {
  gain.cancelScheduledValues(now);
  gain.setValueAtTime(from, now);
  gain.linearRampToValueAtTime(to, now + length);
}

const seconds = (): number => openContext()?.currentTime ?? performance.now() / 1000;

/** Plays one clip at a time. */
export class AudioSource {
  clip: AudioClip | null = null;
  state: 'stopped' | 'playing' | 'paused' | 'error' = 'stopped';
  /** Runs when the sound reaches its end, not when it is stopped. */
  onEnded: (() => void) | null = null;
  loop = false;
  private loudness = 1;
  /** The second of the clip at which it started, and the time of that. */
  private from = 0;
  private since = 0;
  /** Stops the current sound. */
  private halt: (() => void) | null = null;
  private gain: GainNode | null = null;

  get isPlaying(): boolean {
    return this.state === 'playing';
  }

  /** Seconds. */
  get duration(): number {
    return this.clip?.duration ?? 0;
  }

  /** 0 to 1. */
  get volume(): number {
    return this.loudness;
  }
  set volume(value: number) {
    this.loudness = value;
    this.gain?.gain.cancelScheduledValues(0);
    if (this.gain) this.gain.gain.value = value;
  }

  play(): void {
    this.stop();
    if (!this.clip) return;
    this.state = 'playing';
    this.since = seconds();
    const { line } = this.clip.sound;
    const silence = line && say(line, this.duration, this.loudness, () => this.end('stopped'));
    if (silence) this.halt = silence;
    else this.start(0);
  }

  pause(): void {
    if (!this.isPlaying) return;
    this.from += seconds() - this.since;
    this.silence();
    this.state = 'paused';
  }

  resume(): void {
    if (this.state !== 'paused') return;
    this.state = 'playing';
    this.start(this.loop ? this.from % (this.duration || 1) : this.from);
  }

  stop(): void {
    this.silence();
    this.state = 'stopped';
    this.from = 0;
  }

  private silence(): void {
    this.halt?.();
    this.halt = this.gain = null;
  }

  private end(state: 'stopped' | 'error'): void {
    this.silence();
    this.state = state;
    this.from = 0;
    try {
      this.onEnded?.();
    } catch (error) {
      report(error, 'end of a sound');
    }
  }

  private start(at: number): void {
    this.from = at;
    this.since = seconds();
    const out = openContext();
    if (out?.state === 'running') {
      void this.sound(out, at);
    } else if (this.loop) {
      const begin = () => {
        waiting.delete(begin);
        this.start(at);
      };
      waiting.add(begin);
      this.halt = () => waiting.delete(begin);
    } else {
      const timer = setTimeout(() => this.end('stopped'), (this.duration - at) * 1000);
      this.halt = () => clearTimeout(timer);
    }
  }

  private async sound(out: AudioContext, at: number): Promise<void> {
    const clip = this.clip!;
    const isMusic = clip.duration > EFFECT_SECONDS;
    let isWanted = true;
    this.halt = () => (isWanted = false);
    try {
      await pieceAt(clip, 0, out);
      if (!isWanted) return;
      const volume = new GainNode(out, { gain: this.loudness });
      volume.connect(desk!);
      this.gain = volume;
      const playback = new Playback(clip, volume, out);
      this.halt = () => {
        isWanted = false;
        const length = isMusic ? FADE_SECONDS : STOP_SECONDS;
        ramp(volume.gain, volume.gain.value, 0, out.currentTime, length);
        playback.stop(length);
      };
      if (isMusic && this.loop) ramp(volume.gain, 0, this.loudness, out.currentTime);
      await playback.play((clip.sound.loop?.[0] ?? 0) + at, () => this.loop);
      if (isWanted) this.end('stopped');
    } catch (error) {
      report(error, `sound ${clip.name}`);
      if (isWanted) this.end('error');
    }
  }
}
