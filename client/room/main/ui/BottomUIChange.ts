import { bind, bindOptional, Label, Node, type SpriteFrame, stopTweens, tween, Widget } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { device } from '#client/src/framework/sdk/device/device-entry.ts';
import { askForNextHand } from '#client/src/system/nextHand.ts';
import { GamePattern } from '#protocol/cards.ts';
import { moves } from '../moves.ts';
import { goNext } from '../result/nextGame.ts';
import { rData } from '../tableinfo/RData.ts';
import { isBreakThroughGame, isFriendGame, isMatchGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { forShape, Shape, shiftForShape } from './shape.ts';

const CHAT_PAUSE_SECONDS = 3;
/** Offset on wide screens. */
const CHAT_SHIFT = 100;
const HOME_BAR = 8;

/** Bar at the foot of the table: score or stamina, hands played, and the chat button. */
export class BottomUIChange extends XComponent {
  /** A full and an empty heart. */
  spf_heart: SpriteFrame[] = [];
  @bind(Node) room_score_bg!: Node;
  @bind(Node) room_phy_bg!: Node;
  @bind(Node) room_power_bg!: Node;
  @bind(Node) room_power_tips_bg!: Node;
  @bind(Node) room_power_tscore_bg!: Node;
  @bind(Node) node_heart!: Node;
  @bind(Node) power_ani!: Node;
  @bind(Label) room_friendPlayCount!: Label;
  @bind(Node) btn_chat!: Node;
  @bind(Node) nd_middle!: Node;
  @bindOptional(Node) nd_chatPanel?: Node | null;

  override onLoad(): void {
    super.onLoad();
    this.showBoxes();
    this.updateHearts();
    this.adapt();
    const { retainer } = this;
    // A replay shows its own bar here.
    const show = (isShown: boolean) => () => {
      this.nd_middle.active = isShown;
      this.btn_chat.active = isShown && this.hasChat;
    };
    retainer.on('S2C_ENTER_MATCH', this.onEnterMatch, this);
    // A returning player may have missed the end of a hand.
    retainer.on('S2C_ENTER_ROOMCARD', this.updatePlayCount, this);
    retainer.on('S2C_END_GAME', this.onEndGame, this);
    retainer.on('HIDE_CHAT', this.hideChat, this);
    retainer.on('RECOVER_CHAT', this.recoverChat, this);
    retainer.on('REP_HIDESOMETHING', show(false), this);
    retainer.on('REP_SHOWSOMETHING', show(true), this);
    retainer.on('NEXT_ROUND', this.nextRound, this);
    onTap(this.btn_chat, this.onClickChat, this);
  }

  override start(): void {
    this.updatePlayCount();
  }

  private get hasChat(): boolean {
    return !isBreakThroughGame(rData.gamePattern) && !isMatchGame(rData.gamePattern);
  }

  private showBoxes(): void {
    const isClassic = rData.gamePattern === GamePattern.CLASSIC;
    this.room_score_bg.active = isClassic && !rData.isEyMode;
    this.room_phy_bg.active = isClassic && rData.isEyMode;
    this.room_power_tips_bg.active = this.room_power_tscore_bg.active = false;
    this.room_friendPlayCount.node.active = isFriendGame(rData.gamePattern);
    this.btn_chat.active = this.hasChat;
  }

  private adapt(): void {
    const onLong = (node: Node, shift: { x?: number; y?: number }): void =>
      shiftForShape(this, node, (shape) => (shape === Shape.long ? shift : {}));
    if (this.nd_chatPanel) onLong(this.nd_chatPanel, { x: CHAT_SHIFT });
    if (device.ins.isIOS()) onLong(this.room_phy_bg, { y: rData.roomBothHighAdapta - HOME_BAR });
  }

  private onEnterMatch(): void {
    this.updateHearts();
    NodeTool.setLabelForChild(this.room_power_tscore_bg, ModData.eyInfo?.tScores[0] ?? 0);
    if (isMatchGame(rData.gamePattern)) this.node.active = true;
  }

  private updateHearts(): void {
    const left = ModData.eyInfo?.leftEy ?? 0;
    const [full, empty] = this.spf_heart;
    for (const [i, heart] of this.node_heart.children.entries()) {
      NodeTool.setSpriteFrame(heart, (i < left ? full : empty) ?? null);
    }
  }

  private updatePlayCount(): void {
    this.room_friendPlayCount.string = `局数: ${rData.curPlayCount}/${rData.readRoomObj.pCount}`;
  }

  private onEndGame(): void {
    this.updatePlayCount();
    this.hideChat();
  }

  // Chat

  private onClickChat(): void {
    if (rData.isEndGame) return;
    NodeTool.setActivity(this.nd_chatPanel, true);
    BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.click_room_function, tipStr: ['聊天按钮'] });
  }

  private hideChat(): void {
    NodeTool.setActivity(this.nd_chatPanel, false);
  }

  /** Rate limit: the next message is allowed after a pause. */
  private recoverChat(): void {
    this.scheduleOnce(() => rData.letChat(true), CHAT_PAUSE_SECONDS);
  }

  /** The stamina challenge goes on: a heart rises, and the next match is requested. */
  private nextRound(): void {
    const heart = this.power_ani;
    const { y } = heart;
    stopTweens(heart);
    heart.active = true;
    tween(heart)
      .by(0.5, { y: 100 })
      .delay(0.5)
      .call(() => Object.assign(heart, { active: false, y }))
      .delay(0.5)
      .call(() => void this.beginRound())
      .start();
  }

  private async beginRound(): Promise<void> {
    if (rData.blcokEventQuitRoom) return;
    const reply = await askForNextHand();
    // Without a reply the table would stay empty. From here on the request is retried.
    if (!reply && this.isValid && TabelState.getMainStatus() === GameState.None) goNext();
  }

  /** Requests the parts of the multiple. */
  askForMultiple(): void {
    playClickAudio();
    moves.askForMultiple();
  }
}

/** Keeps the left column inside the safe area of a wide screen. */
export class LeftArea extends XComponent {
  override onLoad(): void {
    super.onLoad();
    const widget = this.getComponent(Widget);
    if (!widget) return;
    const { left } = widget;
    forShape(this, (shape) => {
      widget.left = shape === Shape.long ? view.insets.left || 50 : left;
      widget.updateAlignment();
    });
  }
}
