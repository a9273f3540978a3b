import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { audio, AudioChannel } from '#client/framework/audio/audio-index.ts';
import { XObject } from '#client/framework/x-object.ts';
import { type SoundRoute, resCfg } from '#client/src/framework/resMgr/res-config.ts';
import { playRoomMusic, TableMusic } from './TableMusic.ts';

/** The sounds of a result. */
export class SettleAudio extends XObject {
  private readonly jingle = new TableMusic();

  /** Won or lost, the hand ends with the same tune. The room's music follows it, if the player is still there. */
  playSettleWin(): Promise<void> {
    return this.jingle.play('res_win', { volume: 1 }, () => {
      if (apc.rData.inRoom) playRoomMusic();
    });
  }

  playSettleLose(): Promise<void> {
    return this.playSettleWin();
  }

  playResWin(): void {
    audio.playAudio(R.gameSound.sound.settle.res_win);
  }

  playResLose(): void {
    audio.playAudio(R.gameSound.sound.settle.res_fail);
  }

  playSettleGradeWin(): void {
    this.playGrade('win');
  }

  playSettleGradeLose(): void {
    this.playGrade('lose');
  }

  playSettleGradeStarUp(): void {
    this.playGrade('starUp');
  }

  playSettleGradeStarDown(): void {
    this.playGrade('starDrop');
  }

  /** Cuts the tune short, if it plays. */
  stopWinLoseAudio(): void {
    if (!this.jingle.isPlaying) return;
    this.jingle.stop();
    playRoomMusic();
  }

  stopJingle(): void {
    this.jingle.stop();
  }

  stopAllSound(): void {
    audio.stopByChannel(AudioChannel.Effect);
  }

  private playGrade(change: string): void {
    audio.playAudio(resCfg.sound[`settle_grade_${change}`] as SoundRoute);
  }
}
