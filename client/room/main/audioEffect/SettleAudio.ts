import { R } from '#client/core/common/reference/R.ts';
import { audio, AudioChannel, audioSwitch } from '#client/framework/audio/audio-index.ts';
import type { AudioPlayingData } from '#client/framework/audio/audio-manager.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { XObject } from '#client/framework/x-object.ts';
import { type SoundRoute, resCfg } from '#client/src/framework/resMgr/res-config.ts';
import { rData } from '../tableinfo/RData.ts';
import { playRoomMusic, TableMusic } from './TableMusic.ts';

/** Sounds of a result. */
export class SettleAudio extends XObject {
  private readonly jingle = new TableMusic();
  private gradeTune: AudioPlayingData | undefined;

  /** A won and a lost hand end with the same tune. The room's music follows if the player is still at the table. */
  playSettleWin(): Promise<void> {
    return this.jingle.play('res_win', { volume: 1 }, goOn);
  }

  /** @outside */
  playSettleLose(): Promise<void> {
    return this.playSettleWin();
  }

  /** @outside */
  playResWin(): void {
    audio.playAudio(R.gameSound.sound.settle.res_win);
  }

  /** @outside */
  playResLose(): void {
    audio.playAudio(R.gameSound.sound.settle.res_fail);
  }

  playSettleGradeWin(): void {
    void this.playGradeTune('win');
  }

  playSettleGradeLose(): void {
    void this.playGradeTune('lose');
  }

  playSettleGradeStarUp(): void {
    void playGrade('starUp');
  }

  playSettleGradeStarDown(): void {
    void playGrade('starDrop');
  }

  /** Interrupts the tune if it is playing. */
  stopWinLoseAudio(): void {
    if (!this.jingle.isPlaying) return;
    this.stopTunes();
    playRoomMusic();
  }

  stopJingle(): void {
    this.jingle.stop();
  }

  stopTunes(): void {
    this.jingle.stop();
    this.stopGradeTune();
  }

  private stopGradeTune(): void {
    newest(this, 'gradeTune');
    this.gradeTune?.stop();
  }

  stopAllSound(): void {
    audio.stopByChannel(AudioChannel.Effect);
  }

  /** Plays one tune at a time, in place of the hand's final tune or the room's music. */
  private async playGradeTune(change: string): Promise<void> {
    this.stopGradeTune();
    const isLatest = newest(this, 'gradeTune');
    const { value: tune } = await playGrade(change);
    if (!isLatest()) {
      tune?.stop();
      return;
    }
    this.gradeTune = tune;
    const seconds = this.gradeTune?.source?.duration;
    if (seconds && audioSwitch.getMusicIsOpen) this.jingle.giveWay(seconds, goOn);
  }
}

/** Resumes the room's music if the player is still at the table. */
function goOn(): void {
  if (rData.inRoom) playRoomMusic();
}

const playGrade = (change: string): ReturnType<typeof audio.playAudio> =>
  audio.playAudio(resCfg.sound[`settle_grade_${change}`] as SoundRoute);
