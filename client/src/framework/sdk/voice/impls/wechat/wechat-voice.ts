import { audio, AudioChannel, audioSwitch } from '#client/framework/audio/audio-index.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { logger } from '#engine/log.ts';
import type { HostSound } from '../../../hosts/hosts.ts';
import { login } from '../../../login/login-entry.ts';
import { PALVoice } from '../../voice-base.ts';

const log = logger('host');

const RECORDING = { duration: 120_000, sampleRate: 8000, numberOfChannels: 1, encodeBitRate: 24_000, format: 'mp3' };
const MICROPHONE = 'scope.record';

export class PALVoice_WechatGame extends PALVoice {
  override readonly canRecord = true;
  private readonly _rm = wx.getRecorderManager();
  /** The sounds that are playing. */
  private _acs: HostSound[] = [];

  override startRecord(): void {
    const isLatest = newest(this, 'recording');
    const permissions = login.ins.getSetting('authSetting') as Promise<Record<string, boolean> | undefined>;
    void permissions.then((granted) => {
      const isGranted = granted?.[MICROPHONE];
      // Players who were never asked are asked now, and can speak the next time.
      if (granted && isGranted === undefined) login.ins.scopeAuthorize(MICROPHONE);
      if (!isGranted) log.info('拒绝了授权录音');
      else if (isLatest()) this._rm.start(RECORDING);
    });
  }
  /** Also cancels a recording that hasn't started. */
  override stopRecord(): void {
    newest(this, 'recording');
    this._rm.stop();
  }
  override onStartRecord(listener: () => void): void {
    if (listener) this._rm.onStart(listener);
  }
  override onStopRecord(listener: (clip: { tempFilePath: string; duration: number }) => void): void {
    this._rm.onStop((clip) => listener?.(clip));
  }
  override onErrorRecord(listener: (error: unknown) => void): void {
    this._rm.onError((error) => listener?.(error));
  }

  /** The caller starts the music again. */
  override playRecord(source: string, listener: (state: 1 | 2) => void): void {
    const sound = wx.createInnerAudioContext();
    sound.src = source;
    sound.onPlay(() => {
      this._acs.push(sound);
      if (audioSwitch.getMusicIsOpen) audio.pauseByChannel(AudioChannel.Music);
    });
    sound.onCanplay(() => sound.play());
    sound.onPause(() => {
      this.recordDataDestory();
      listener(1);
    });
    sound.onEnded(() => {
      this._acs = this._acs.filter((other) => other !== sound);
      sound.destroy();
      listener(2);
    });
    sound.onError(({ errCode }) => log.error(errCode));
  }
  override recordDataInit(): void {
    this.recordDataDestory();
  }
  override recordDataDestory(): void {
    const sounds = this._acs;
    this._acs = [];
    for (const sound of sounds) {
      sound.stop();
      sound.destroy();
    }
  }
}
