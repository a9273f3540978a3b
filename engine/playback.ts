// Plays a clip piece by piece. Music is decoded while it plays: a whole tune would take 20 MB and start late. Sound effects
// are a single piece.

import type { AudioClip } from './assets/clip.ts';

/** How far ahead music is decoded. */
const AHEAD_SECONDS = 5;
/** Music starts after this delay, so that its exact start is known and the next piece can follow without a gap. */
const START_SECONDS = 0.05;

interface Piece {
  sound: AudioBuffer;
  /** The seconds of the clip at which it begins and ends. Pieces overlap, since decoders need a lead-in. */
  from: number;
  until: number;
  isLast: boolean;
}

/** A cache of first pieces, so that sounds that play again start without delay. */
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

/** Plays a clip once or in a loop. */
export class Playback {
  private readonly parts = new Set<AudioBufferSourceNode>();
  private timer?: ReturnType<typeof setTimeout>;
  private isStopped = false;

  constructor(
    private readonly clip: AudioClip,
    private readonly into: AudioNode,
    private readonly out: AudioContext,
  ) {}

  /** Plays from the second `at`, and loops as long as `turns` is true. Resolves at the end. */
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
      when = Math.max(when, this.out.currentTime + START_SECONDS);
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

  /** Waits until the next piece has to be decoded. The audio clock stops while the page is hidden. */
  private async rest(when: number): Promise<void> {
    for (;;) {
      const spare = when - this.out.currentTime - AHEAD_SECONDS;
      if (spare <= 0 || this.isStopped) return;
      await new Promise((go) => (this.timer = setTimeout(go, spare * 1000)));
    }
  }
}
