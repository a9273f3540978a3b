import { XComponent } from '#client/framework/x-component.ts';

/** The tabs are on the right half of an ellipse: its half axes, and the distance of its centre to the left. */
const ACROSS = 180;
const DOWN = 360;
const LEFT = 160;

/** A tab of the second page. */
export class PatternSelectBtnElliptic extends XComponent {
  override start(): void {
    this.updateX();
  }

  updateX(): void {
    const y = this.node.y + (this.node.parent?.y ?? 0);
    this.node.x = ACROSS * Math.sqrt(Math.max(0, 1 - (y / DOWN) ** 2)) - LEFT;
  }
}
