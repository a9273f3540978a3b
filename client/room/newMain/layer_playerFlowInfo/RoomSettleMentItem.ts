import { bind, Label, stopTweens, tween, type Vec2 } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';

export interface Amount {
  /** The amount with its sign. */
  bean: string;
  isWin: boolean;
  /** Durations in seconds. */
  showTime?: number;
  hideTime?: number;
}

export interface AmountPlace extends Vec2 {
  anchorX: number;
  rise?: number;
  size?: number;
}

/** Distance from the edge, since the points of the blood game stand above the heads. */
const BESIDE_POINTS = 46;

/** The amount that a seat has won or lost. */
export class RoomSettleMentItem extends XComponent {
  @bind(Label) lbl_win!: Label;
  @bind(Label) lbl_lose!: Label;

  seatIndex = 0;
  private startPos: Vec2 = { x: 0, y: 0 };
  private rise = 50;
  private size = 1;
  /** Width for the text. */
  private room = 0;

  /** Puts the text over the middle of the node, on either side. */
  insInit({ x, y, anchorX, rise = 50, size = 1 }: AmountPlace): void {
    Object.assign(this, { rise, size });
    this.node.setPosition(x, y);
    this.node.anchorX = anchorX;
    this.startPos = { x, y };
    const isBlood = rData.cardGame.paysDuringHand;
    this.room = this.node.width - (isBlood ? BESIDE_POINTS : 0);
    const inwards = anchorX === 1 ? -1 : 1;
    for (const { node } of [this.lbl_win, this.lbl_lose]) {
      node.x = (this.node.width / 2) * inwards;
      if (isBlood) Object.assign(node, { anchorX, x: BESIDE_POINTS * inwards });
    }
    this.node.active = false;
  }

  show({ bean, isWin, showTime = 0.8, hideTime = 3 }: Amount): void {
    const { node, startPos, rise, size } = this;
    stopTweens(node);
    this.lbl_win.node.active = isWin;
    this.lbl_lose.node.active = !isWin;
    const label = isWin ? this.lbl_win : this.lbl_lose;
    label.string = bean;
    label.updateSize();
    // A large amount would reach the cards of its seat, so it shrinks.
    label.node.scale = Math.min(1, this.room / label.node.width);
    Object.assign(node, { ...startPos, scale: size * 0.8, active: true });
    const course = tween(node)
      .to(showTime, { y: startPos.y + rise, scale: size })
      .delay(hideTime);
    // In other games the amount stays until the table is cleared.
    if (rData.cardGame.paysDuringHand) course.call(() => this.hide());
    course.start();
  }

  hide(): void {
    stopTweens(this.node);
    this.node.active = false;
  }

  /** @outside */
  runRest(): void {
    this.hide();
  }
}
