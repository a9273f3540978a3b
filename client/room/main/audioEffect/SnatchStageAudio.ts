import { throttle } from '#client/framework/shared/throttle.ts';
import { InGameAudio } from './InGameAudio.ts';

const ACTS: Readonly<Record<number, readonly [man: string, woman: string]>> = {
  0: ['Call', 'call'],
  1: ['noCall', 'noCall'],
  2: ['snatch', 'snatch'],
  3: ['noSnatch', 'noSnatch'],
};

/** Voices for bidding and doubling. */
export class SnatchStageAudio extends InGameAudio {
  /** `act`: 0 call, 1 no call, 2 grab, 3 no grab. */
  jdzSound_normal(sex: number, act: number): void {
    if (ACTS[act]) this.sayBid(sex, ...ACTS[act]);
  }

  /** `score`: 0 to 3 points. */
  jdzSound_score(sex: number, score: number): void {
    if (score === 0) this.sayBid(sex, 'noCall');
    else this.sayBid(sex, `score${score}`);
  }

  multipleSound(sex: number, isDoubled: boolean, isSuper: boolean): void {
    if (isDoubled) this.sayBid(sex, isSuper ? 'superMultiple' : 'multiple');
    else this.decline(sex);
  }

  /** Throttled: when the time runs out for all players at once, only one voice is heard. */
  @throttle(100)
  private decline(sex: number): void {
    this.sayBid(sex, 'noMultiple');
  }

  /** A player shows an open hand. */
  barePoker(sex: number): void {
    this.sayBid(sex, 'barePoker');
  }

  private sayBid(sex: number, man: string, woman = man): void {
    this.say(sex, `snatch_man_${man}`, `snatch_woman_${woman}`);
  }
}
