// Sounds of a hand: the players' voices, the effects, and the music, which depends on how far the hand is.

import { assets } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { audio, AudioChannel } from '#client/framework/audio/audio-index.ts';
import type { AudioRoute } from '#client/framework/audio/audio-manager.ts';
import { events } from '#client/framework/event/event-hub.ts';
import type { TimerHandle } from '#client/framework/retainer/retainer-scheduler.ts';
import { Task } from '#client/framework/shared/task/task.ts';
import { random } from '#client/framework/shared/utils/random.ts';
import { XObject } from '#client/framework/x-object.ts';
import { VazMod } from '#client/room/util/mon/VazMod.ts';
import { resCfg, type SoundRoute } from '#client/src/framework/resMgr/res-config.ts';
import { rData } from '../tableinfo/RData.ts';
import { SettleAudio } from './SettleAudio.ts';
import { playRoomMusic, TableMusic } from './TableMusic.ts';

type Entry = (typeof resCfg.sound)[string] | undefined;
export type PlayNames = Readonly<Record<number, readonly [man: string, woman: string]>>;

const MAN = 1;
/** Names of the figures, from 3 up. */
const FIGURES = ['3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K', 'A', '2', 'xiaowang', 'dawang'];
/** Plays whose voice names their figure. */
const BY_FIGURE: Readonly<Record<number, string>> = { 1: 'single', 2: 'pair', 3: 'trio' };
const same = (name: string) => [name, name] as const;
export const BOMB = ['bomb', 'bomb1'] as const;
export const ROCKET = ['joker', 'joker1'] as const;
const PLAYS: PlayNames = {
  4: same('trio_with_one'),
  5: same('trio_with_two'),
  8: same('four_with_two'),
  9: same('four_with_twoPair'),
  21: same('singleStraight'),
  22: same('pairStraight'),
  23: same('trioStraight'),
  24: same('trioStraight'),
  25: same('trioStraight'),
  41: BOMB,
  51: ROCKET,
};
const MUSIC_VOLUME = 0.65;
/** Pause between two phrases of one player, since a voice may start a little late. */
const VOICE_GAP_MS = 200;
const LATE_MS = 1000;
const effects = R.gameSound.sound.poker_effect;

/** Sex 1 speaks with a man's voice, any other value with a woman's. */
export class InGameAudio extends XObject {
  readonly settleAudio = new SettleAudio();
  /** Voices of the plays that are named by their kind, not by their figure. */
  protected readonly plays: PlayNames = PLAYS;
  private readonly music = new TableMusic();
  /** Track that plays in place of the room's music. */
  private track: 'limit' | 'rocket' | null = null;
  /** True while a player has only a few cards left. */
  private limitIsOn = false;
  /** When the voice that names the latest play ends, in milliseconds since 1970. */
  private namedAt = 0;
  private warning: TimerHandle | undefined;

  constructor() {
    super();
    events.on('MusicSwitch', this.onMusicSwitch, this);
  }

  // Effects

  /** Skips the effect if it takes so long to load that the hand has moved on. */
  playSound(clip: AudioRoute): ReturnType<typeof audio.playAudio> {
    const playing = audio.playAudio(clip);
    if (playing instanceof Task && !playing.isSettled) this.retainer.setTimeout(() => playing.cancel('late'), LATE_MS);
    return playing;
  }

  stopAllSound(): void {
    audio.stopByChannel(AudioChannel.Effect);
  }

  dealPokerEffect(): void {
    this.playSound(effects.fapainew);
  }

  showPokerEffect(): void {
    this.playSound(effects.specialGiveSound);
  }

  selectPokerEffect(): void {
    this.playSound(effects.selectCardSound);
  }

  countDownEffect(): void {
    this.playSound(effects.timeoutWarmingSound);
  }

  alarmTwoPokerSound(): void {
    this.playSound(effects.specialAlertSound);
  }

  pairStraightEffect(): void {
    this.playSound(effects.pairStraightSound);
  }

  trioStraightEffect(): void {
    this.playSound(effects.planeSound);
  }

  bombEffect(): void {
    this.playSound(effects.bombSound);
  }

  jokeyFlyEffect(): void {
    this.playSound(effects.rocketFlySound);
  }

  jokeyBombEffect(): void {
    this.playSound(effects.rocketBombSound);
  }

  playSpringSound(): void {
    this.playSound(R.gameSound.sound.settle.spring);
  }

  // Voices

  outPokerSound(sex: number, tzz: number): void {
    const { a: head, c: rest } = VazMod.resolveFeatureValue(tzz);
    const [man, woman] = this.plays[head] ?? same(`${BY_FIGURE[head]}_${FIGURES[Math.round(rest / 10) - 3]}`);
    const clip = this.say(sex, `out_man_${man}`, `out_woman_${woman}`);
    if (clip) this.namedAt = serverNow() + 1000 * assets.lengthOf(clip as SoundRoute);
  }

  passSound(sex: number): void {
    this.say(sex, 'out_man_pass', 'out_woman_pass');
  }

  /** @outside */
  thanYouLargerSound(sex: number): void {
    this.say(sex, 'out_man_lager', 'out_woman_lager');
  }

  residueTwoPokerSound(sex = MAN): void {
    this.warn(sex, 'twoPoker');
  }

  residueOnePokerSound(sex = MAN): void {
    this.warn(sex, 'onePoker');
  }

  /** Waits until the voice has named the play. */
  private warn(sex: number, left: string): void {
    this.retainer.clearTimeout(this.warning);
    const say = () => this.say(sex, `out_man_prompt_${left}`, `out_woman_prompt_${left}`);
    this.warning = this.retainer.setTimeout(say, Math.max(0, this.namedAt - serverNow()) + VOICE_GAP_MS);
    this.startLimit();
  }

  /** Plays a built-in chat phrase, by its index from 0, and returns its length in seconds. @outside */
  async playChat(sex: number, index: number): Promise<{ id: number; duration: number }> {
    const key = `chat_${String(index + 1).padStart(2, '0')}`;
    this.say(sex, `${key}_man`, `${key}_woman`);
    return { id: -1, duration: 3.5 };
  }

  /** Picks one of several recordings at random, but never the first one of a man's voice. */
  getFianlPath(sex: number, man: Entry, woman: Entry): AudioRoute | undefined {
    const entry = sex === MAN ? man : woman;
    if (!Array.isArray(entry)) return entry as AudioRoute | undefined;
    return entry[random(sex === MAN ? 1 : 0, entry.length - 1)];
  }

  protected say(sex: number, man: string, woman: string): AudioRoute | undefined {
    const clip = this.getFianlPath(sex, resCfg.sound[man], resCfg.sound[woman]);
    if (clip) this.playSound(clip);
    return clip;
  }

  // Music

  /** Plays until the hand ends or a rocket interrupts it. */
  playLimitMusic(): void {
    if (this.track) return;
    this.track = 'limit';
    void this.music.play('limitPokerMusic', { volume: MUSIC_VOLUME, loop: true });
  }

  playRocketMusic(): void {
    if (rData.isEndGame || this.track === 'rocket') return;
    this.track = 'rocket';
    void this.music.play('rocketMusic', { volume: MUSIC_VOLUME }, () => this.goOn());
  }

  stopForEndGame(): void {
    this.endTrack();
    if (rData.cardGame.paysDuringHand) playRoomMusic();
    else void this.settleAudio.playSettleWin();
  }

  /** The next scene starts its own music. */
  stopForQuitGame(): void {
    this.endTrack();
    this.settleAudio.stopTunes();
  }

  private startLimit(): void {
    this.limitIsOn = true;
    this.playLimitMusic();
  }

  /** Resumes the music that fits the state of the hand. */
  private goOn(): void {
    this.track = null;
    if (this.limitIsOn) this.playLimitMusic();
    else playRoomMusic();
  }

  private endTrack(): void {
    this.retainer.clearTimeout(this.warning);
    this.music.stop();
    this.track = null;
    this.limitIsOn = false;
  }

  /** Stops or resumes only the tracks of the hand. The music switch itself controls the room's music. */
  private onMusicSwitch(isOn: boolean): void {
    this.settleAudio.stopJingle();
    this.music.stop();
    this.track = null;
    if (isOn && this.limitIsOn) this.playLimitMusic();
  }
}

/** @outside */
export const inGameAudio = new InGameAudio();
