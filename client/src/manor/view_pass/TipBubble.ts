import { bind, engine, Label, Node, RichText, type TouchEvent } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { isSecondTap } from '#client/framework/ui/UIDialog.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** Distance of the tail from the end of the bubble. */
const TAIL = 40;
/** Total movement from which a touch counts as scrolling. */
const SCROLL_DISTANCE = 15;
/** Height of the last line. */
const FOOT = 48;

/** A bubble that explains what the player has tapped. It closes when the player touches something else or scrolls. */
export class TipBubble extends XComponent {
  /** Nodes that can be touched without closing the bubble: the target and its buttons. */
  private spared: readonly Node[] = [];
  private moved = 0;
  private shownAt = -Infinity;

  get isShown(): boolean {
    return this.node.active;
  }

  /** Opens the bubble above the target, or closes it and returns false if it was open. */
  toggle(target: Node, besides: readonly Node[] = []): boolean {
    if (this.isShown) {
      if (!isSecondTap(this.shownAt)) this.hide();
      return false;
    }
    const { x, y } = this.node.parent!.toLocal(target.toWorld({ x: 0, y: (1 - target.anchorY) * target.height }));
    this.node.setPosition(x, y);
    // The bubble extends towards the middle of the page.
    const side = x > 0 ? -1 : 1;
    const [frame] = this.node.children;
    frame!.x = (frame!.width / 2 - TAIL) * side;
    frame!.children[0]!.scaleX = side;
    this.node.active = true;
    this.shownAt = engine.time;
    this.spared = [target, ...besides];
    this.moved = 0;
    NodeTool.getCanvas()?.on('touch-start', this.onTouch, this, true);
    NodeTool.getCanvas()?.on('touch-move', this.onMove, this, true);
    return true;
  }

  hide(): void {
    this.node.active = false;
    this.stopListening();
  }

  private onTouch(event: TouchEvent): void {
    this.moved = 0;
    const isSpared = (node: Node): boolean =>
      node.isValid && node.activeInHierarchy && NodeTool.checkTouchInBoundingBox(event.getLocation(), node);
    if (!this.spared.some(isSpared)) this.hide();
  }

  private onMove(event: TouchEvent): void {
    this.moved += Math.abs(event.getDelta().x);
    if (this.moved > SCROLL_DISTANCE) this.hide();
  }

  private stopListening(): void {
    NodeTool.getCanvas()?.off('touch-start', this.onTouch, this, true);
    NodeTool.getCanvas()?.off('touch-move', this.onMove, this, true);
  }

  override onDestroy(): void {
    this.stopListening();
    super.onDestroy();
  }
}

export class RewardBubble extends TipBubble {
  @bind(RichText) lbl_from!: RichText;
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_write!: Label;
  @bind(Node) lbl_lock!: Node;
  @bind(Node) btn_check!: Node;
  private cut = 0;

  /** Makes the bubble lower if the last line is empty. */
  fit(): void {
    const cut = this.lbl_lock.active || this.btn_check.active ? 0 : FOOT;
    const change = cut - this.cut;
    const [frame] = this.node.children;
    const [ground] = frame!.children;
    ground!.height -= change;
    ground!.y += change / 2;
    frame!.y -= change;
    this.cut = cut;
  }
}

export class TaskBubble extends TipBubble {
  @bind(Label) lbl_taskDesc!: Label;
  @bind(Label) lbl_score!: Label;
  @bind(Node) btn_go!: Node;
}

export class PrivilegeBubble extends TipBubble {
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_write!: Label;
}
