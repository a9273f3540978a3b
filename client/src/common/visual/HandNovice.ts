import { Animation, bind, bindOptional, Component, Node, stopTweens, tween } from '#engine';

/** A hand that points at the place to tap. */
export class HandNovice extends Component {
  @bindOptional(Animation) clicklight_anim: Animation | null = null;
  @bind(Node) hand!: Node;

  override onEnable(): void {
    this.hand.scale = 1;
    tween(this.hand)
      .to(0.2, { scale: 0.8, x: -16, y: 16 }, { easing: 'sineOut' })
      .call(() => this.clicklight_anim?.play())
      .to(0.2, { scale: 1, x: 0, y: 0 })
      .delay(1)
      .repeatForever()
      .start();
  }

  override onDisable(): void {
    stopTweens(this.hand);
  }
}
