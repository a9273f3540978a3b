import { Component, tween } from '#engine';
import { utils } from '#client/framework/shared/utils/utils.ts';

const ROAM = { x: 46, y: 30 };
const FLIGHT_SECONDS = [1.6, 2.8] as const;
const REST_SECONDS = [0.4, 3] as const;

/** A firefly: it lights up near its position, flies a little and goes out. */
export class Firefly extends Component {
  private home = { x: 0, y: 0 };

  override start(): void {
    const { x, y } = this.node;
    this.home = { x, y };
    this.fly();
  }

  private fly(): void {
    const { node, home } = this;
    const somewhere = () => ({
      x: home.x + utils.randomFloat(-ROAM.x, ROAM.x),
      y: home.y + utils.randomFloat(-ROAM.y, ROAM.y),
    });
    const from = somewhere();
    node.setPosition(from.x, from.y);
    node.opacity = 0;
    const seconds = utils.randomFloat(...FLIGHT_SECONDS);
    tween(node).to(seconds, somewhere(), { easing: 'sineInOut' }).start();
    tween(node)
      .to(seconds / 2, { opacity: 255 }, { easing: 'sineInOut' })
      .to(seconds / 2, { opacity: 0 }, { easing: 'sineInOut' })
      .delay(utils.randomFloat(...REST_SECONDS))
      .call(() => this.fly())
      .start();
  }
}
