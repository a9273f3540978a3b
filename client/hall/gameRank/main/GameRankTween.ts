import { bind, type Node, Node as NodeType, stopTweens, tween } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';

const SLIDE_SECONDS = 0.3;

/** Slides the board in from the left edge of the screen, and out again. */
export class GameRankTween extends XComponent {
  @bind(NodeType) nd_left!: Node;
  private isIn = false;

  private get edge(): number {
    return -this.node.width / 2;
  }

  private get outside(): number {
    return this.edge - this.nd_left.width;
  }

  leftAppearance(done?: () => void): void {
    this.nd_left.x = this.outside;
    this.slide(this.edge, () => {
      this.isIn = true;
      this.fit();
      done?.();
    });
  }

  /** Keeps the board at the edge when the window changes. */
  fit(): void {
    if (this.isIn) this.nd_left.x = this.edge;
  }

  leftExit(done?: () => void): void {
    this.isIn = false;
    this.slide(this.outside, done);
  }

  private slide(x: number, done?: () => void): void {
    stopTweens(this.nd_left);
    tween(this.nd_left)
      .to(SLIDE_SECONDS, { x }, { easing: 'smooth' })
      .call(() => done?.())
      .start();
  }
}
