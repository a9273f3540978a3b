import { bind, Label, Node, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { RealTimeMgr } from '#client/src/common/realTimeMgr/RealTimeMgr.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { rData } from '../tableinfo/RData.ts';

declare global {
  interface HubEvents {
    /** An expression was sent, so the chat panel closes. */
    CHAT_EXPRESSION_CLOSE: [];
  }
}

/**
 * One of the five expressions of a pack. Times are those of the hero's card, in seconds since 1970; an `endTime` of 0 means
 * no card, -1 a permanent one.
 */
export interface Expression {
  cid: number;
  index: number;
  startTime: number;
  endTime: number;
}

enum State {
  Free = 0,
  Locked = 1,
  Payable = 2,
}

/** Only owners of the hero's card can use this pack. Other packs can also be paid for. */
const FIRST_PACK = 400100;

/** Expression in the chat panel. A tap sends it. */
export class ChatExpreItem extends XComponent {
  @bind(Node, 'expression') node_expre!: Node;
  @bind(Node, 'lab') node_tip!: Node;
  @bind(Node) nd_diamondArea!: Node;
  @bind(Node) img_moneyIcon!: Node;
  @bind(Label) lbl_moneyCount!: Label;
  @bind(Label) lbl_surplusTime!: Label;

  _data: Expression = { cid: 0, index: 0, startTime: 0, endTime: 0 };
  isLock = State.Free;

  override onLoad(): void {
    super.onLoad();
    onTap(this.node, this.onClick, this);
  }

  initItemData(data: Expression): void {
    this._data = data;
    const price = user.emoticonConf[data.cid];
    this.lbl_moneyCount.string = utils.calcValueZh(price?.num ?? 0);
    void this.loadPictures(data, price?.tid);
    this.updateSurplusTime();
    this.updateState();
  }

  private async loadPictures(data: Expression, money?: number): Promise<void> {
    const { expression } = R['room-coreAssets'].texture.expression;
    const [picture, icon] = await Promise.all([
      this.retainer.load(expression.intoRes(SpriteFrame, `${data.cid}_${data.index}`)),
      money ? ModLoadAsset.loadRes(money, this.retainer) : null,
    ]);
    if (!this.isValid || this._data !== data) return;
    NodeTool.setSpriteFrame(this.node_expre, picture.value ?? null);
    NodeTool.setSpriteFrame(this.img_moneyIcon, icon);
  }

  updateState(): void {
    const { cid, endTime } = this._data;
    const isSpent = endTime === 0 || (endTime !== -1 && RealTimeMgr.ins.clientTime >= endTime);
    this.isLock = !isSpent ? State.Free : cid === FIRST_PACK ? State.Locked : State.Payable;
    this.nd_diamondArea.active = this.isLock === State.Payable;
    this.node_tip.active = this.isLock === State.Locked;
    this.node_expre.opacity = this.isLock === State.Locked ? 125 : 255;
  }

  updateSurplusTime(): void {
    const left = this._data.endTime - RealTimeMgr.ins.clientTime;
    this.lbl_surplusTime.node.active = left > 0;
    if (left > 0) this.lbl_surplusTime.string = utils.secondeTime2DHMS(left);
    else this.updateState();
  }

  private onClick(): void {
    if (this.isLock === State.Locked) return;
    const { cid, index } = this._data;
    const { room } = rData.chatinfo.sendTpye;
    void socketSend.chat(room, { type: cid, text: '', count: 1, index }, user.uid!);
    events.emit('CHAT_EXPRESSION_CLOSE');
  }
}
