import { apc } from '#client/framework/apc.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { explainOnTap, type Good, showGood } from '../../common/showGood.ts';

declare global {
  interface Doors {
    RewardItem?: typeof RewardItem;
  }
}

/** Adds the item and its explanation to a reward cell. */
export class RewardItem extends XComponent {
  setUI(good: Good): void {
    showGood(this.node, good, this.retainer);
    explainOnTap(this.node, good);
  }
}

apc.defineVar('RewardItem', RewardItem);
