import { bind, Label, Node, stopTweens, tween } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { RIGHT_SEAT } from '#client/room/main/SeatMap.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { ChatKind, GoodKind } from '#protocol/numbers.ts';
import { followSeat } from '../core/followSeat.ts';
import { roomClassics } from '../core/RoomClassics.ts';

/** The longest line, and the space around the text. */
const LINE = 420;
const MARGIN = { x: 62, y: 50 };
/** Distance from the left edge to the sign of a voice message. */
const ICON = 40;

/** Chat bubble of a player, in the player's own skin. Its tail points to the node. */
export class RoomBubbleChat extends XComponent {
  @bind(Label) lbl_chatText!: Label;
  @bind(Node) nd_iconTalk!: Node;

  /** View seat. */
  bubbleIndex = 0;
  /** The skin that shows or is loading. */
  _normalskinIdCache = 0;
  _tweenScaleX = 1;
  _tweenCbCache: (() => void) | null = null;

  private get skin(): Node {
    return this.lbl_chatText.node.parent!;
  }

  insInit(): void {
    this._tweenScaleX = this.node.scaleX;
    this.nd_iconTalk.active = false;
    if (rData.Seat.length > 0) void this.wear(0);
  }

  adapterPos(): void {
    roomClassics.tinyAdapterHorizontalNode(this.node, this.bubbleIndex);
    followSeat(this, this.node, this.bubbleIndex);
  }

  updateChatText(text: string, type: number, uid: number): void {
    this.nd_iconTalk.active = type === ChatKind.Voice;
    const bubble = rData.getSkinInfoByUid(uid)?.bubbleId ?? 0;
    if (bubble !== this._normalskinIdCache) void this.wear(bubble);
    this.lbl_chatText.overflow = 'none';
    this.lbl_chatText.string = text;
    const { node } = this.lbl_chatText;
    if (node.width > LINE) {
      node.width = LINE;
      this.lbl_chatText.overflow = 'resize-height';
    }
    this.skin.setSize(node.width + MARGIN.x, node.height + MARGIN.y);
    node.setPosition(this.skin.width / 2, this.skin.height / 2 + 1);
    // In a mirrored bubble, too, the sign stands before the text.
    const isMirrored = this.bubbleIndex === RIGHT_SEAT;
    this.nd_iconTalk.setPosition(isMirrored ? this.skin.width - ICON : ICON, node.y);
    this.nd_iconTalk.scaleX = isMirrored ? -1 : 1;
  }

  bubbleTween({ time, cb }: { time: number; cb: () => void }): void {
    const { node } = this;
    stopTweens(node);
    this._tweenCbCache = cb;
    this.lbl_chatText.node.scaleX = this.bubbleIndex === RIGHT_SEAT ? -1 : 1;
    Object.assign(node, { scaleX: 0, scaleY: 0, active: true });
    tween(node)
      .to(0.3, { scaleX: this._tweenScaleX, scaleY: 1 }, { easing: 'backOut' })
      .delay(time)
      .call(() => this.bubbleTweenStop())
      .start();
  }

  /** Shrinks the bubble and hides it. */
  bubbleTweenStop(): void {
    this.tell();
    stopTweens(this.node);
    tween(this.node)
      .to(0.3, { scaleX: 0, scaleY: 0 }, { easing: 'backIn' })
      .call(() => (this.node.active = false))
      .start();
  }

  forceHide(): void {
    stopTweens(this.node);
    this.node.active = false;
    this.tell();
  }

  private tell(): void {
    const told = this._tweenCbCache;
    this._tweenCbCache = null;
    told?.();
  }

  onAllPlayerSkinChange(): void {
    void this.wear(0);
  }

  private async wear(id: number): Promise<void> {
    const row = apc.dressUpCfg?.getTtileCfg(GoodKind.Bubble, id);
    if (!row) return;
    const isLatest = newest(this, 'skin');
    const before = this._normalskinIdCache;
    this._normalskinIdCache = id;
    this.lbl_chatText.node.color = this.nd_iconTalk.color = row.color;
    const picture = await ModLoadAsset.loadGather(GoodKind.Bubble, row.url, this.retainer);
    if (!isLatest()) return;
    if (picture) this.skin.sprite!.spriteFrame = picture;
    else this._normalskinIdCache = before;
  }
}
