import { bind, Node, stopTweens, tween, type TouchEvent } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { audio, AudioChannel, audioSwitch } from '#client/framework/audio/audio-index.ts';
import { httpUtils } from '#client/framework/net/http/HttpConfig.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { file } from '#client/src/framework/sdk/file/file-entry.ts';
import { voice } from '#client/src/framework/sdk/voice/voice-entry.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { logger } from '#engine/log.ts';
import { FRIEND_ROOM } from '#protocol/cards.ts';
import { ChatKind } from '#protocol/numbers.ts';
import { rData } from '../tableinfo/RData.ts';
import { coverScreen } from './coverScreen.ts';

const log = logger('table');

const NATIVE = 1;
/** Shortest recording, and shortest pause between two recordings. */
const MIN_MS = 1000;
const BLINK_SECONDS = 0.5;

const resumeMusic = (): void => {
  if (audioSwitch.getMusicIsOpen) audio.resumeByChannel(AudioChannel.Music);
};

/** Push-to-talk: records a voice message while its button is held. Only friend rooms that allow it have the button. */
export class PushToTalk extends XComponent {
  @bind(Node) btn_microphone!: Node;
  /** Covers the screen while a recording runs. */
  @bind(Node) bg_talking_node!: Node;
  @bind(Node) talking_mask_node!: Node;
  @bind(Node) icon_microphone!: Node;
  @bind(Node) icon_talk!: Node;
  @bind(Node) icon_cancel!: Node;
  @bind(Node) bg_cancel!: Node;

  /** How far the finger has to slide up to cancel. */
  readonly voice_slide_to_cancel = 100;
  voice_start = false;
  /** The recorder has started, so it will also report its end. */
  private isRecording = false;
  voice_Cancel = false;
  voice_Canceling = false;
  tooOffen = false;
  voice_SlideStartY = 0;
  voice_Time = 0;
  voice_StopTime = 0;

  static get isOffered(): boolean {
    const isAllowed = rData.gametype === FRIEND_ROOM && rData.readRoomObj.voiceSpeaker === 1;
    return isAllowed && game.ISAPP !== NATIVE && voice.ins.canRecord;
  }

  override onLoad(): void {
    super.onLoad();
    this.bg_talking_node.active = false;
    if (!voice.ins.canRecord) return;
    this.coverScreen();
    this.retainer.on(view.adapter.event.ON_RESIZED, this.coverScreen, this);
    for (const node of [this.btn_microphone, this.talking_mask_node]) {
      node.on('touch-move', this.onMove, this);
      node.on('touch-end', this.onLift, this);
      node.on('touch-cancel', this.cancel, this);
    }
    this.btn_microphone.on('touch-start', this.onPress, this);
    this.talking_mask_node.on(
      'touch-start',
      (event: TouchEvent) => (this.voice_SlideStartY = event.getLocation().y),
      this,
    );
    voice.ins.onStartRecord(() => this.onStarted());
    voice.ins.onStopRecord((clip) => this.onStopped(clip));
    voice.ins.onErrorRecord(() => this.finish());
  }

  override onDestroy(): void {
    this.cancel();
    if (voice.ins.canRecord) voice.ins.recordDataInit();
    super.onDestroy();
  }

  private coverScreen(): void {
    coverScreen(this.bg_talking_node);
    coverScreen(this.talking_mask_node);
  }

  private onPress(event: TouchEvent): void {
    this.tooOffen = serverNow() - this.voice_StopTime < MIN_MS;
    if (this.tooOffen) {
      toast.show('录音太频繁，请间隔1秒再录音');
      return;
    }
    this.voice_SlideStartY = event.getLocation().y;
    if (this.voice_start) return;
    this.voice_start = true;
    this.voice_Cancel = this.voice_Canceling = false;
    this.voice_Time = serverNow();
    voice.ins.startRecord();
  }

  private onMove(event: TouchEvent): void {
    const way = event.getLocation().y - this.voice_SlideStartY;
    if (!this.voice_start || this.tooOffen || way < this.voice_slide_to_cancel) return;
    this.voice_Canceling = true;
    this.showLook();
  }

  private onLift(): void {
    if (!this.voice_start || this.tooOffen) return;
    this.voice_StopTime = serverNow();
    this.stop();
  }

  /** Drops the current recording. */
  cancel(): void {
    if (!this.voice_start) return;
    this.voice_Cancel = true;
    this.stop();
  }

  private stop(): void {
    resumeMusic();
    voice.ins.stopRecord();
    if (!this.isRecording) this.finish();
  }

  // ---- what the recorder reports

  private onStarted(): void {
    if (!this.isValid || !this.voice_start) return;
    this.isRecording = true;
    this.voice_Time = serverNow();
    this.bg_talking_node.active = true;
    this.showLook();
    audio.pauseByChannel(AudioChannel.Music);
  }

  private onStopped({ tempFilePath, duration }: { tempFilePath: string; duration: number }): void {
    const isWanted = this.voice_start && !this.voice_Cancel && !this.voice_Canceling;
    const isLong = this.voice_StopTime - this.voice_Time >= MIN_MS;
    this.finish();
    if (!isWanted) return;
    if (isLong) void this.send(tempFilePath, duration);
    else toast.show('说的太短啦，请按住1秒以上');
  }

  private finish(): void {
    this.voice_start = this.voice_Cancel = this.voice_Canceling = this.isRecording = false;
    resumeMusic();
    if (!this.isValid) return;
    stopTweens(this.icon_talk);
    this.bg_talking_node.active = false;
  }

  private showLook(): void {
    const isCanceling = this.voice_Canceling;
    this.icon_cancel.active = this.bg_cancel.active = isCanceling;
    this.icon_microphone.active = this.icon_talk.active = !isCanceling;
    stopTweens(this.icon_talk);
    this.icon_talk.opacity = 255;
    if (isCanceling) return;
    tween(this.icon_talk).to(BLINK_SECONDS, { opacity: 0 }).to(BLINK_SECONDS, { opacity: 255 }).repeatForever().start();
  }

  private async send(path: string, duration: number): Promise<void> {
    const began = serverNow();
    try {
      const reply = JSON.parse(await file.ins.uploadFile(httpUtils.getCommonDoMainUrl('ma'), path)) as {
        data: { url: string };
      };
      const { url } = reply.data;
      log.info('语音地址', url, (serverNow() - began) / 1000);
      void socketSend.chat(
        rData.chatinfo.sendTpye.room,
        { type: ChatKind.Voice, text: url, count: duration, index: 0 },
        user.uid!,
      );
    } catch (error) {
      log.info('语音上传失败', error);
    }
  }
}
