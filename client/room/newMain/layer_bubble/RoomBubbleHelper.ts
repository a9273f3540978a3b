import { audio, AudioChannel, audioSwitch } from '#client/framework/audio/audio-index.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { roomChatDataCfg } from '#client/room/main/chat/ChatTextConfig.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { voice } from '#client/src/framework/sdk/voice/voice-entry.ts';
import { ChatKind } from '#protocol/numbers.ts';
import { gameAudio } from '../../main/audioEffect/GameAudio.ts';
import { RoomHelperBaseMod } from '../core/RoomHelperBaseMod.ts';
import { ofSeat, type Slots } from '../core/slots.ts';
import type { RoomBubbleView } from './RoomBubbleView.ts';

/** A `scaleX` of -1 mirrors the bubble. */
export interface BubblePlace {
  x: number;
  y: number;
  scaleX: number;
  /** Position of the dots in the bubble. */
  innerX?: number;
}

/** How long a phrase is shown that is missing in this client's list. */
const UNKNOWN_PHRASE_SECONDS = 3.5;
const MAX_CLIP_SECONDS = 120;

/** Positions of the bubbles, and the events that show them. */
export class RoomBubbleHelper extends RoomHelperBaseMod<RoomBubbleView> {
  /** The bubbles that the view has created. */
  readonly bubbleIsInit = { chat: false, bankup: false, addbean: false };

  /**
   * The player's own bubble stands beside the head, over the empty lower part of the cards. The one across stands above the
   * played cards.
   */
  readonly _chatInfo: Slots<BubblePlace> = [
    { x: -500, y: -304, scaleX: 1 },
    { x: 575, y: 170, scaleX: -1 },
    { x: -108, y: 211, scaleX: 1 },
    { x: -595, y: 170, scaleX: 1 },
  ];
  readonly _bankupInfo: Slots<BubblePlace> = [
    { x: -456, y: -139, scaleX: -1 },
    { x: 456, y: 187, scaleX: 1 },
    { x: 0, y: 0, scaleX: 1 },
    { x: -456, y: 187, scaleX: -1 },
  ];
  readonly _addBeanInfo: Slots<BubblePlace> = [
    { x: -397, y: -262, scaleX: -1, innerX: 14 },
    { x: 397, y: 112, scaleX: 1, innerX: -25 },
    { x: 0, y: 0, scaleX: 1, innerX: 14 },
    { x: -397, y: 112, scaleX: -1, innerX: 14 },
  ];

  getBubbleChatInfo(seat: number): BubblePlace {
    return ofSeat(this._chatInfo, seat);
  }

  getBubbleBankupInfo(seat: number): BubblePlace {
    return ofSeat(this._bankupInfo, seat);
  }

  getBubbleAddBeanInfo(seat: number): BubblePlace {
    return ofSeat(this._addBeanInfo, seat);
  }

  override onEvent(): void {
    const view = this.view!;
    const hideBlood = (): void => {
      view.hideBubbleBankup();
      view.hideBubbleAddbean();
    };
    events.on('S2C_CHAT', this.showPhrase, this);
    events.on('S2C_BANKRUPTCY', () => view.showBubbleAddbean(), this);
    events.on('S2C_ONE_END_GAME', (seat) => view.showBubbleBankup(seat), this);
    const endHand = (): void => {
      hideBlood();
      view.hideBubbleChat();
    };
    events.on('S2C_END_GAME', endHand, this);
    events.on('NEXT_GAME', hideBlood, this);
    events.on('S2C_GIVEUP', () => view.hideBubbleAddbean(), this);
    events.on('S2C_GAME_RECOVERY', () => view.hideBubbleAddbean(), this);
    const leave = (seat: number): void => {
      view.hideBubbleBankup(seat);
      view.hideBubbleAddbean(seat);
    };
    events.on('S2C_SOMEONE_QUIT', leave, this);
    const undress = (): void => view.comp_bubbleChatItem.forEach((bubble) => bubble.onAllPlayerSkinChange());
    events.on('S2C_ALL_PLAY_USE_SKIN', undress, this);
  }

  private showPhrase(): void {
    if (rData.isReplay === 1) return;
    const { view } = this;
    view?.insBubbleChat();
    const { srcUid, sex, playerChatArr } = rData.chatinfo;
    const seat = rData.getIndexByUid(srcUid);
    const box = playerChatArr[seat];
    const line = box?.msgbox[0];
    const bubble = view?.comp_bubbleChatItem[seat];
    if (!box || !line || !bubble) return;
    if (line.type === ChatKind.Voice && !box.isTalking) this.playClip(seat);
    if (line.type !== ChatKind.Phrase && line.type !== ChatKind.HeroLine) return;
    bubble.updateChatText(line.text, line.type, srcUid);
    const entry = roomChatDataCfg.getCfg()[line.index];
    void gameAudio.playChatNew(sex, entry?.audioUrl);
    bubble.bubbleTween({ time: entry?.duration ?? UNKNOWN_PHRASE_SECONDS, cb: () => this.goOn(seat) });
  }

  /** Plays the voice messages of a seat one after another. */
  private playClip(seat: number): void {
    const box = rData.chatinfo.playerChatArr[seat]!;
    const [clip] = box.msgbox;
    const bubble = this.view?.comp_bubbleChatItem[seat];
    if (clip?.type !== ChatKind.Voice || !bubble || !/^https?:/.test(clip.text)) return;
    rData.chatinfo.beginClip(seat);
    const seconds = Math.min(MAX_CLIP_SECONDS, Math.max(1, Math.round((clip.count ?? 0) / 1000)));
    bubble.updateChatText(`     ${seconds}″`, clip.type, rData.Seat[seat]?.userInfo.uid ?? 0);
    voice.ins.playRecord(clip.text, () => {
      if (audioSwitch.getMusicIsOpen) audio.resumeByChannel(AudioChannel.Music);
    });
    bubble.bubbleTween({ time: seconds, cb: () => this.goOn(seat) });
  }

  /** Continues with the next voice message of the seat. */
  private goOn(seat: number): void {
    rData.chatinfo.endClip(seat);
    this.playClip(seat);
  }
}
