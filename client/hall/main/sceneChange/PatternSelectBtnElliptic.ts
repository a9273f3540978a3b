import { XComponent } from '#client/framework/x-component.ts';

/** Half axes of the ellipse on whose right half the tabs lie, and how far its middle stands to the left. */
const ACROSS = 180;
const DOWN = 360;
const LEFT = 160;

/** A tab of the second hall. */
export class PatternSelectBtnElliptic extends XComponent {
  override start(): void {
    this.updateX();
  }

  updateX(): void {
    const y = this.node.y + (this.node.parent?.y ?? 0);
    this.node.x = ACROSS * Math.sqrt(Math.max(0, 1 - (y / DOWN) ** 2)) - LEFT;
  }
}
