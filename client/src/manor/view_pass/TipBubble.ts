import { bind, engine, Label, Node, RichText, type TouchEvent } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { isSecondTap } from '#client/framework/ui/UIDialog.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** From the end of the bubble. */
const TAIL = 40;
/** So far sideways, in all, and the finger scrolls. */
const SCROLL = 15;
/** The height of the last line. */
const FOOT = 48;

/** Explains what the player tapped, until he touches anything else or scrolls. */
export class TipBubble extends XComponent {
  /** What is explained, and what may be touched besides. */
  private spared: readonly Node[] = [];
  private moved = 0;
  private shownAt = -Infinity;

  get isShown(): boolean {
    return this.node.active;
  }

  /** Its tail points at the upper edge of the target. False: it was open and has closed. */
  toggle(target: Node, besides: readonly Node[] = []): boolean {
    if (this.isShown) {
      if (!isSecondTap(this.shownAt)) this.hide();
      return false;
    }
    const { x, y } = this.node.parent!.toLocal(target.toWorld({ x: 0, y: (1 - target.anchorY) * target.height }));
    this.node.setPosition(x, y);
    // It reaches towards the middle of the page.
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
    if (this.moved > SCROLL) this.hide();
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

  /** Without a last line it is lower. */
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
