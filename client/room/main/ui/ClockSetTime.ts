import { bind, type Color, Label, Node, stopTweens, tween } from '#engine';
import { serverNow, serverSeconds } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { roomClassics } from '../../newMain/core/RoomClassics.ts';
import { slotOf } from '../../newMain/core/slots.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { rData } from '../tableinfo/RData.ts';
import { SelfBtnChange } from './SelfBtnChange.ts';
import { Shape, shiftForShape } from './shape.ts';

const PLAIN_INK: Color = 0x6060e2;
const SCALE = 0.85;
/** From this many seconds on, the clock warns. */
const URGENT = 5;
const SHAKES = 5;
/** The seat across the table. */
const ACROSS = 2;
/** Position beside the player's buttons. */
const OWN_PLACE = { x: -76, below: 30 };

/** Counts down the rest of a turn. Deactivating the node stops it. */
export class ClockSetTime extends XComponent {
  @bind(Label) TimeLabel!: Label;
  @bind(Node) nd_face!: Node;

  /** View seat; -1 for a clock among buttons. */
  seatIndex = -1;
  timerTotal = 0;
  /** End of the countdown, in milliseconds since 1970. */
  future = 0;
  needAudio = true;
  private _curSkinId = 0;
  /** The skin that was requested last. */
  private wantedSkin = 0;
  private startY = 0;
  private isBouncing = false;

  override onLoad(): void {
    super.onLoad();
    this.startY = this.node.y;
    // The buttons reach their new place at the end of the next frame.
    const follow = (): void => {
      this.scheduleOnce(() => this.scheduleOnce(() => this.seatIndex === 0 && this.moveToButtons()));
    };
    this.retainer.on(view.adapter.event.ON_RESIZED, follow, this);
  }

  override onDisable(): void {
    this.stopTimer();
  }

  /** Starts the clock of the current step with the skin of player `uid`; 0 is the own one. */
  showInit(needAudio = true, uid = 0): void {
    this.needAudio = needAudio;
    this.setStateTime();
    if (this.seatIndex === 0) this.moveToButtons();
    void this.updateSkin(uid);
    const appears = !this.node.active && !rData.isRecover;
    this.node.active = true;
    this.node.scale = appears ? 0.1 : SCALE;
    if (appears) tween(this.node).to(0.24, { scale: SCALE }, { easing: 'backOut' }).start();
  }

  setStateTime(): void {
    const seconds = rData.tableTime.getTime();
    if (seconds) this.startTimer(seconds);
  }

  startTimer(seconds: number): void {
    this.unschedule(this.tick);
    this.future = serverNow() + seconds * 1000;
    this.show(seconds);
    this.schedule(this.tick, 1);
  }

  stopTimer(): void {
    this.unschedule(this.tick);
    stopTweens(this.node);
    this.node.angle = 0;
    if (!this.isBouncing) return;
    this.isBouncing = false;
    this.node.scale = 1;
    this.node.y = this.startY;
  }

  /** Moves the clock towards the edge of its seat. Across the table it follows the hand, which only long screens move. */
  adapterPos(): void {
    const { node, seatIndex } = this;
    if (slotOf(seatIndex) === ACROSS) {
      shiftForShape(this, node, (shape) => ({ x: shape === Shape.long ? roomClassics.outwards(seatIndex) : 0 }));
    } else if (seatIndex > 0) roomClassics.tinyAdapterHorizontalNode(node, seatIndex);
  }

  private moveToButtons(): void {
    const buttons = roomClassics.rootView?.node.getComponentInChildren(SelfBtnChange)?.node;
    if (!buttons || !this.node.parent) return;
    const { y } = this.node.parent.toLocal(buttons.toWorld());
    this.node.setPosition(OWN_PLACE.x, y - OWN_PLACE.below);
    this.startY = this.node.y;
  }

  private show(seconds: number): void {
    this.timerTotal = seconds;
    NodeTool.setLabel(this.TimeLabel, String(seconds).padStart(2, '0'));
  }

  private readonly tick = (): void => {
    const left = Math.max(0, Math.floor(this.future / 1000) - serverSeconds());
    this.show(left);
    const warns = this.needAudio && rData.countdownAudio === 1 && rData.nowTurnId === 0;
    if (left <= URGENT && warns) gameAudio.countDownEffect();
    this.setAnim();
  };

  private setAnim(): void {
    if (this.timerTotal <= 0) this.stopTimer();
    else if (this.timerTotal === URGENT) this.bounce();
    else if (this.timerTotal <= 3) this.shake();
  }

  private bounce(): void {
    if (this.isBouncing) return;
    this.isBouncing = true;
    const { node, startY } = this;
    tween(node)
      .to(0.1, { scaleY: 0.7 })
      .parallel(
        tween(node)
          .to(0.15, { y: startY + 15 })
          .to(0.2, { y: startY }),
        tween(node).to(0.15, { scaleX: 0.9, scaleY: 1 }),
      )
      .to(0.1, { scaleX: 1.1, scaleY: 0.6 })
      .to(0.2, { scale: 1 })
      .call(() => (this.isBouncing = false))
      .start();
  }

  private shake(): void {
    const once = tween(this.node).to(0.06, { angle: -4 }).to(0.06, { angle: 4 }).to(0.06, { angle: 0 });
    tween(this.node).repeat(SHAKES, once).start();
  }

  /** Keeps the old face while the picture loads, and when it can't be loaded. */
  async updateSkin(uid: number): Promise<void> {
    const skin = rData.getSkinInfoByUid(uid || user.uid)?.clockId ?? 0;
    this.wantedSkin = skin;
    if (skin === this._curSkinId) return;
    const face = await ModLoadAsset.loadRes(skin, this.retainer, '', GoodKind.Clock);
    if (!face || this.wantedSkin !== skin || !this.isValid) return;
    NodeTool.setSpriteFrame(this.nd_face, face);
    this._curSkinId = skin;
    this.TimeLabel.node.color = apc.dressUpCfg?.getTtileCfg(GoodKind.Clock, skin)?.color ?? PLAIN_INK;
  }
}
