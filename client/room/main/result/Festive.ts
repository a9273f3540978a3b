// Animated parts of a result panel: dolls, light rays and confetti.

import { Component, type Node, type SpriteFrame, tween } from '#engine';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { random } from '#client/framework/shared/utils/random.ts';
import { view } from '#client/framework/view/View.ts';
import { rData } from '../tableinfo/RData.ts';

/** Shows the doll as landlord or peasant, as the player was. */
export class ResultDoll extends Component {
  landlord: SpriteFrame | null = null;
  farmer: SpriteFrame | null = null;

  override onLoad(): void {
    NodeTool.setSpriteFrame(this.node.children[0], rData.resultInfo.seats[0]?.isDZ ? this.landlord : this.farmer);
  }
}

/** Confetti: the child nodes fall once and disappear. */
export class Confetti extends Component {
  override onEnable(): void {
    for (const scrap of this.node.children) this.drop(scrap);
  }

  private drop(scrap: Node): void {
    const { width, height } = view.win_size;
    const fall = random(26, 44) / 10;
    const x = random(-width / 2, width / 2);
    Object.assign(scrap, { x, y: height / 2 + random(20, 260), angle: random(0, 360), opacity: 255 });
    tween(scrap)
      .parallel(
        tween(scrap).by(fall, { y: -height - 300, angle: random(-900, 900) }, { easing: 'sineIn' }),
        tween(scrap).by(fall, { x: random(-90, 90) }, { easing: 'sineInOut' }),
        tween(scrap)
          .delay(fall * 0.7)
          .to(fall * 0.3, { opacity: 0 }),
      )
      .start();
  }
}
