import { Component } from '#engine';

/** After a tap, its node ignores touches for a while (rate limit). */
export class LimitFrequentClickCustom extends Component {
  /** Seconds. */
  limitTime = 1;
  isClicked = false;

  override onLoad(): void {
    this.node.on('touch-end', this.block, this);
  }

  private block(): void {
    if (this.isClicked) return;
    this.isClicked = true;
    this.node.pauseTouches(true);
    this.scheduleOnce(this.unblock, this.limitTime);
  }

  private unblock(): void {
    this.isClicked = false;
    if (this.node.active) this.node.resumeTouches(true);
  }

  override onEnable(): void {
    this.isClicked = false;
    this.unschedule(this.unblock);
    this.node.resumeTouches(true);
  }
}
