// Sounds through Web Audio. Without it, as in tests, they pass in silence and end in time.

import type { AudioClip } from './assets/clip.ts';
import { report } from './errors.ts';
import { say } from './speak.ts';
import { game } from './system.ts';

/** Unpacked clips, also those on their way. Music is large: once it is there, only what plays keeps it. */
const decoded = new WeakMap<AudioClip, Promise<AudioBuffer>>();
const music = new WeakMap<AudioClip, WeakRef<AudioBuffer>>();
/** The latest tune that plays on and on. It mostly comes again, as the table's after a hand's end. */
const latest: { tune: AudioBuffer | null } = { tune: null };
/** Music that began before the browser allowed any sound. */
const waiting = new Set<() => void>();
let context: AudioContext | null = null;
let desk: AudioNode | null = null;

/** Of our files. At the rate of the loudspeaker, a tune would take half as much memory again, and longer to unpack. */
const RATE = 32_000;
/** Seconds in which music comes and goes. Two tracks overlap for so long. */
const FADE = 0.4;
/** From so many seconds on a clip is music: cut off, it would startle. */
const MUSIC = 4;

/** Browsers allow sound from the first tap or key on. While the page is hidden, all of it pauses. */
function openContext(): AudioContext | null {
  if (!globalThis.AudioContext) context = null;
  if (context || !globalThis.AudioContext) return context;
  const made = new AudioContext({ sampleRate: RATE });
  const wake = () => void made.resume();
  for (const event of ['pointerup', 'touchend', 'keydown']) addEventListener(event, wake, true);
  made.onstatechange = () => {
    if (made.state === 'running') for (const start of waiting) start();
  };
  game.on('hide', () => {
    void made.suspend();
    globalThis.speechSynthesis?.cancel();
  });
  game.on('show', wake);
  context = made;
  desk = openDesk(made);
  return made;
}

/** All sounds go through it: several loud ones at once stay clean. */
function openDesk(out: AudioContext): AudioNode {
  const limiter = new DynamicsCompressorNode(out, { threshold: -4, knee: 0, ratio: 20, attack: 0.002, release: 0.12 });
  // A limiter raises what is soft. This takes it back.
  limiter.connect(new GainNode(out, { gain: 0.77 })).connect(out.destination);
  return limiter;
}

function bufferOf(clip: AudioClip, from: AudioContext): Promise<AudioBuffer> {
  const last = music.get(clip)?.deref();
  if (last) return Promise.resolve(last);
  const coming = decoded.get(clip);
  if (coming) return coming;
  const buffer = from.decodeAudioData(clip.data!.slice(0));
  decoded.set(clip, buffer);
  if (clip.duration > MUSIC) void keepLoosely(clip, buffer);
  return buffer;
}

async function keepLoosely(clip: AudioClip, buffer: Promise<AudioBuffer>): Promise<void> {
  const there = await buffer.catch(() => null); // the start reports it
  if (!there) return;
  music.set(clip, new WeakRef(there));
  decoded.delete(clip);
}

/**
 * Makes a clip ready, so that it starts at once: unpacking music takes a while. Null when there is nothing to wait for.
 */
export function prepareSound(clip: AudioClip): Promise<unknown> | null {
  const out = openContext();
  if (out?.state !== 'running' || !clip.data) return null;
  return bufferOf(clip, out).catch(() => null); // the start reports it
}

function ramp(gain: AudioParam, from: number, to: number, now: number): void {
  gain.cancelScheduledValues(now);
  gain.setValueAtTime(from, now);
  gain.linearRampToValueAtTime(to, now + FADE);
}

const seconds = (): number => openContext()?.currentTime ?? performance.now() / 1000;

/** Plays one clip at a time. It needs no node. */
export class AudioSource {
  clip: AudioClip | null = null;
  state: 'stopped' | 'playing' | 'paused' | 'error' = 'stopped';
  /** The sound came to its end by itself. */
  onEnded: (() => void) | null = null;
  private loudness = 1;
  private loops = false;
  /** How far into the clip it began, and when. */
  private from = 0;
  private since = 0;
  /** Silences what plays now. */
  private halt: (() => void) | null = null;
  private node: AudioBufferSourceNode | null = null;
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

  get loop(): boolean {
    return this.loops;
  }
  set loop(value: boolean) {
    this.loops = value;
    if (this.node) this.node.loop = value;
  }

  play(): void {
    this.stop();
    if (!this.clip) return;
    this.state = 'playing';
    this.since = seconds();
    const { line } = this.clip.sound;
    const silence = line && say(line, this.loudness, () => this.end('stopped'));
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
    this.start(this.loops ? this.from % (this.duration || 1) : this.from);
  }

  stop(): void {
    this.silence();
    this.state = 'stopped';
    this.from = 0;
  }

  private silence(): void {
    this.halt?.();
    this.halt = this.node = this.gain = null;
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
      this.sound(out, at);
    } else if (this.loops) {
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

  private sound(out: AudioContext, at: number): void {
    const clip = this.clip!;
    const { loop, vary = 0 } = clip.sound;
    let wanted = true;
    this.halt = () => (wanted = false);
    const begin = (buffer: AudioBuffer) => {
      if (!wanted) return;
      const [first, last] = loop ?? [0, buffer.duration];
      const node = new AudioBufferSourceNode(out, {
        buffer,
        loop: this.loops,
        loopStart: first,
        loopEnd: last,
        playbackRate: 1 + vary * (2 * Math.random() - 1),
      });
      const isMusic = buffer.duration > MUSIC;
      const { gain } = (this.gain = new GainNode(out, { gain: this.loudness }));
      this.node = node;
      node.connect(this.gain).connect(desk!);
      if (isMusic && this.loops) {
        latest.tune = buffer;
        ramp(gain, 0, this.loudness, out.currentTime);
      }
      node.onended = () => this.end('stopped');
      node.start(0, first + at);
      this.halt = () => {
        node.onended = null;
        if (isMusic) ramp(gain, gain.value, 0, out.currentTime);
        node.stop(isMusic ? out.currentTime + FADE : 0);
      };
    };
    bufferOf(clip, out).then(begin, (error: unknown) => {
      report(error, `sound ${clip.name}`);
      if (wanted) this.end('error');
    });
  }
}
