// Music is unpacked while it plays: all of a tune at once would take 20 MB, and come late. An effect is one piece.

import type { AudioClip } from './assets/clip.ts';

/** Seconds of music that are ready before they are heard. */
const AHEAD = 5;
/** Seconds between the call and the first tone, where more follows: the next piece must know when the first began. */
const BREATH = 0.05;

interface Piece {
  sound: AudioBuffer;
  /** Seconds of the clip at which its sound begins and ends. The first tones only lead the decoder in. */
  from: number;
  until: number;
  isLast: boolean;
}

/** Beginnings are kept, also those on their way: effects come often, and a tune mostly comes again. */
const beginnings = new WeakMap<AudioClip, Promise<Piece>>();

async function unpack(clip: AudioClip, number: number, out: AudioContext): Promise<Piece> {
  const { pieces } = clip.sound;
  const [end, first, last] = pieces?.[number] ?? [null, 0];
  const sound = await out.decodeAudioData(clip.data!.slice(first, last));
  const until = end ?? sound.duration;
  return { sound, from: until - sound.duration, until, isLast: !pieces || number === pieces.length - 1 };
}

/** The piece that holds this second. */
export function pieceAt(clip: AudioClip, second: number, out: AudioContext): Promise<Piece> {
  const number = Math.max(0, clip.sound.pieces?.findIndex(([until]) => until > second) ?? 0);
  const piece = (number === 0 && beginnings.get(clip)) || unpack(clip, number, out);
  if (number === 0) beginnings.set(clip, piece);
  return piece;
}

/** Plays a clip once, or on and on. */
export class Playback {
  private readonly parts = new Set<AudioBufferSourceNode>();
  private timer?: ReturnType<typeof setTimeout>;
  private isStopped = false;

  constructor(
    private readonly clip: AudioClip,
    private readonly into: AudioNode,
    private readonly out: AudioContext,
  ) {}

  /** From the second `at` on, and anew for as long as `turns` says so. Resolves with the end of the last tone. */
  async play(at: number, turns: () => boolean): Promise<void> {
    const { loop, vary = 0 } = this.clip.sound;
    const playbackRate = 1 + vary * (2 * Math.random() - 1);
    let when = 0;
    for (;;) {
      const { sound, from, until, isLast } = await pieceAt(this.clip, at, this.out);
      if (this.isStopped) return;
      const [first, turn] = loop ?? [0, isLast ? until : Infinity];
      const isTurning = turns() && at < turn && turn <= until;
      const length = (isTurning ? turn : until) - at;
      const part = new AudioBufferSourceNode(this.out, { buffer: sound, playbackRate });
      const ended = this.follow(part);
      if (isLast && !isTurning) {
        part.start(when, at - from);
        return ended;
      }
      when = Math.max(when, this.out.currentTime + BREATH);
      part.start(when, at - from, length);
      when += length / playbackRate;
      at = isTurning ? first : until;
      await this.rest(when);
    }
  }

  stop(seconds: number): void {
    this.isStopped = true;
    clearTimeout(this.timer);
    for (const part of this.parts) part.stop(this.out.currentTime + seconds);
  }

  private follow(part: AudioBufferSourceNode): Promise<void> {
    part.connect(this.into);
    this.parts.add(part);
    return new Promise((done) => {
      part.onended = () => {
        this.parts.delete(part);
        done();
      };
    });
  }

  /** Until the next piece is needed. The clock stands still while the page is hidden. */
  private async rest(when: number): Promise<void> {
    for (;;) {
      const spare = when - this.out.currentTime - AHEAD;
      if (spare <= 0 || this.isStopped) return;
      await new Promise((go) => (this.timer = setTimeout(go, spare * 1000)));
    }
  }
}
