import { bind, Node, stopTweens, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import Dot from '#client/src/framework/dot/Dot.ts';
import DotData from '#client/src/framework/dot/DotData.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';

declare global {
  interface ApcMembers {
    ResultPlayGiftCrl: typeof ResultPlayGiftCrl;
  }
  interface HubEvents {
    /** The number of games until the next gift box has changed. */
    RESULT_PLAYGIFT: [];
  }
}

const DIALOG = R['room-activityAssets'].playGift.prefab.playGiftDialog;
const MOVE_INTERVAL_SECONDS = 3;

/** The play-gift box on the result panel. Its counts are static, since they outlive the panels. */
export class ResultPlayGiftCrl extends XComponent {
  /** Games left until the next box; 0 or less when a box is ready. */
  static surplusCount = 0;
  /** Games that a box takes; -1 when unknown. */
  static totalCount = -1;
  /** The dialog has already opened by itself for this box. */
  static isShow = false;
  /** A box was claimed in this hand. */
  static isGetReward = false;

  static get SurplusCount(): number {
    return this.surplusCount;
  }

  static set SurplusCount(count: number) {
    this.surplusCount = count;
    events.emit('RESULT_PLAYGIFT');
  }

  @bind(Node) nd_box!: Node;
  @bind(Node) nd_canGetRedPoint!: Node;
  private _boxOriginY = 0;

  override onLoad(): void {
    super.onLoad();
    this._boxOriginY = this.nd_box.y;
    onTap(this.node, this.onTap, this);
    this.retainer.on('RESULT_PLAYGIFT', this.refresh, this);
  }

  show(): void {
    this.node.active = !SwitchControl.isReviewed;
    if (this.node.active) this.refresh();
  }

  private refresh(): void {
    const { surplusCount, isGetReward, isShow } = ResultPlayGiftCrl;
    const isWaiting = surplusCount <= 0;
    const text = isWaiting ? '可领' : `再打${isGetReward ? surplusCount : surplusCount - 1}局`;
    NodeTool.setLabelForChild(this.nd_canGetRedPoint, text);
    stopTweens(this.nd_box);
    this.nd_box.scale = 1;
    if (!isWaiting) {
      this.wobble();
      return;
    }
    this.jump();
    if (isShow) return;
    ResultPlayGiftCrl.isShow = true;
    this.open();
  }

  private wobble(): void {
    const { nd_box: box } = this;
    const swell = tween(box).to(0.1, { scaleX: 1.1, scaleY: 1.2 }).to(0.1, { scaleX: 1, scaleY: 1 });
    tween(box).repeatForever(tween(box).repeat(2, swell).delay(MOVE_INTERVAL_SECONDS)).start();
  }

  private jump(): void {
    const { nd_box: box, _boxOriginY: y } = this;
    const easing = 'smooth';
    box.y = y;
    const leap = tween(box)
      .to(0.35, { y: y + 30, scaleX: 0.8, scaleY: 1.2 }, { easing })
      .to(0.2, { y, scaleX: 1.4, scaleY: 0.6 }, { easing })
      .to(0.2, { scaleX: 1, scaleY: 1 }, { easing });
    tween(box).repeatForever(leap.delay(MOVE_INTERVAL_SECONDS)).start();
  }

  private onTap(): void {
    void Dot.pickDot(DotData.dotName.playGiftBox_click);
    if (ResultPlayGiftCrl.surplusCount <= 0) this.open();
  }

  private open(): void {
    void ui.waitsOpen(DIALOG);
  }
}

apc.defineVar('ResultPlayGiftCrl', ResultPlayGiftCrl);
