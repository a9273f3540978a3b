import { Asset } from './asset.ts';
import type { Sound } from './manifest.ts';

export class AudioClip extends Asset {
  constructor(
    readonly data: ArrayBuffer | null = null,
    readonly sound: Omit<Sound, 'file'> = { seconds: 0 },
  ) {
    super();
  }

  /** Seconds. */
  get duration(): number {
    return this.sound.seconds;
  }
}
