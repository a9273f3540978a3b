import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { openGift } from './DailyGiftBtnItem.ts';
import { DailyGiftDt } from './DailyGiftData.ts';

/** Leads to the draw of the lucky numbers, which the list of daily gifts leaves out. */
export class LuckyNumberButton extends XComponent {
  override onLoad(): void {
    const { millionsBeans } = apc.hallData!.hallPopActData.actId;
    onTap(this.node, () => openGift(DailyGiftDt.cfg_btnList.get(millionsBeans)!), this);
  }
}
