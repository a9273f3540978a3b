import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { audio, AudioChannel } from '#client/framework/audio/audio-index.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { Task } from '#client/framework/shared/task/task.ts';
import { BOMB, type PlayNames, ROCKET } from './InGameAudio.ts';
import { SnatchStageAudio } from './SnatchStageAudio.ts';

declare global {
  interface ApcMembers {
    gameAudio: GameAudio;
  }
}

/** How long a chat bubble stays when the length of its phrase is unknown. */
const PHRASE_SECONDS = 3.5;
/** A phrase that loads late is not worth a retry. */
const NO_RETRY = { retry: 0 };
const each = (heads: readonly number[], names: PlayNames[number]): PlayNames =>
  Object.fromEntries(heads.map((head) => [head, names]));

/** All sounds of the card room. */
class GameAudio extends SnatchStageAudio {
  protected override readonly plays: PlayNames = {
    ...this.plays,
    ...each([61, 81, 101, 121], BOMB),
    ...each([71, 91, 111, 131, 141, 151], ROCKET),
  };

  /** Plays a recorded phrase and returns its length in seconds. Gives up when it takes too long to load. */
  async playChatNew(sex: number, urls?: { man?: string; woMan?: string }): Promise<{ id: number; duration: number }> {
    const url = sex === 1 ? urls?.man : urls?.woMan;
    const loading = url ? audio.playAudio({ url, ext: '.mp3' }, { loadOptions: NO_RETRY }) : undefined;
    const limit = setTimeout(() => loading instanceof Task && loading.cancel('late'), PHRASE_SECONDS * 1000);
    const playing = await loading;
    clearTimeout(limit);
    return { id: -1, duration: playing?.value?.source?.duration || PHRASE_SECONDS };
  }

  /** @outside */
  playHallMusic(): void {
    audio.stopByChannel(AudioChannel.Music);
    audio.playMusic(R.gameSound.music.bgm_hall);
  }

  /** @outside */
  playSettleEnd(): void {
    void this.settleAudio.playSettleWin();
  }

  stopWinLoseAudio(): void {
    this.settleAudio.stopWinLoseAudio();
  }

  playSettleGradeWin(): void {
    this.settleAudio.playSettleGradeWin();
  }

  playSettleGradeLose(): void {
    this.settleAudio.playSettleGradeLose();
  }

  playSettleGradeStarUp(): void {
    this.settleAudio.playSettleGradeStarUp();
  }

  playSettleGradeStarDown(): void {
    this.settleAudio.playSettleGradeStarDown();
  }
}

export const gameAudio = new GameAudio();
events.on('LEAVE_TABLE', gameAudio.stopForQuitGame, gameAudio);
// Also when the session ends in the middle of a hand.
events.on('FORGET_TABLE', gameAudio.stopForQuitGame, gameAudio);
apc.defineVar('gameAudio', gameAudio);
