import { stopTweens, tween } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { RatioType } from '#client/framework/view/view-adapters/PortraitAdapter.ts';
import { XComponent } from '#client/framework/x-component.ts';

/** From the left edge of the window: between the activities and the modes. */
const LEFT = 310;
const WIDE_LEFT = 450;
const FADE = 0.25; // s

/** The two who greet the player in the first hall. */
export class Villagers extends XComponent {
  override onLoad(): void {
    this.retainer.on(apc.view.adapter.event.ON_RESIZED, this.place, this);
    this.place();
  }

  private place(): void {
    const isWide = apc.view.ratio_type === RatioType.x18_9;
    this.node.x = (isWide ? WIDE_LEFT : LEFT) - apc.view.win_size.width / 2;
  }

  setShown(isShown: boolean): void {
    const { node } = this;
    stopTweens(node);
    if (isShown) node.active = true;
    tween(node)
      .to(FADE, { opacity: isShown ? 255 : 0 })
      .call(() => (node.active = isShown))
      .start();
  }
}
