import { bind, Label, Node, ProgressBar, stopTweens, tween } from '#engine';
import { serverNow } from '#client/core/data/serverTime.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { rData } from '../../main/tableinfo/RData.ts';

declare global {
  interface ApcMembers {
    RoomRedPacketControl: typeof RoomRedPacketControl;
  }
}

const RED_PACKETS = 2;
const GAIN = { from: 117, to: 132 };

/** Bar that fills until the next red packet, with the player's balance. */
export class RoomRedPacketControl extends XComponent {
  @bind(ProgressBar) progress!: ProgressBar;
  @bind(Label) changelabel!: Label;
  @bind(Label) room_icon_label!: Label;
  @bind(Node) add!: Node;

  /** When the bar will be full, in milliseconds since 1970; null while it stands still. */
  private fullAt: number | null = null;

  override onLoad(): void {
    super.onLoad();
    for (const part of [this.progress.node, this.add]) onTap(part, () => {}, this);
    this.echo(() => (this.room_icon_label.string = calcValueZh(user.userAssetsUi.redpacket)));
    this.retainer.on('S2C_REDPACKET', this.goOn, this);
    this.retainer.on('S2C_START_GAME', this.beginHand, this);
    this.retainer.on('S2C_END_GAME', this.stop, this);
    this.retainer.on('S2C_UPDATE_MONEY', (_seat, type, change) => type === RED_PACKETS && this.credit(change), this);
  }

  override start(): void {
    this.changelabel.node.opacity = 0;
    this.goOn();
  }

  override update(): void {
    if (this.fullAt === null) return;
    const { totalTime } = rData.redPacketData;
    const left = (this.fullAt - serverNow()) / 1000;
    if (left <= 0) this.fill(totalTime);
    this.progress.progress = left <= 0 ? 0 : 1 - left / totalTime;
  }

  private fill(seconds: number): void {
    this.fullAt = rData.redPacketData.totalTime > 0 ? serverNow() + seconds * 1000 : null;
  }

  private goOn(): void {
    const isRunning = TabelState.getMainStatus() >= GameState.StartGame && !rData.isEndGame;
    if (!isRunning || SwitchControl.isReviewed) return this.stop();
    const { surplusTime, getTime } = rData.redPacketData;
    const since = (serverNow() - getTime) / 1000;
    this.fill(since > 1 ? surplusTime - since : surplusTime);
    this.update();
  }

  private beginHand(isFirst: number): void {
    if (isFirst !== 0 && this.fullAt !== null) return;
    this.progress.progress = 0;
    this.fill(rData.redPacketData.surplusTime);
  }

  private stop(): void {
    this.fullAt = null;
    this.progress.progress = 0;
  }

  private credit(change: number): void {
    if (this.fullAt !== null) this.fill(rData.redPacketData.totalTime);
    const { node } = this.changelabel;
    this.changelabel.string = `+${change}`;
    stopTweens(node);
    Object.assign(node, { x: GAIN.from, opacity: 0 });
    tween(node).to(0.3, { x: GAIN.to, opacity: 255 }).delay(0.6).set({ opacity: 0 }).start();
  }
}

apc.defineVar('RoomRedPacketControl', RoomRedPacketControl);
