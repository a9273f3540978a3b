import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { openGift } from './DailyGiftBtnItem.ts';
import { DailyGiftDt } from './DailyGiftData.ts';

/** Leads to the draw of the lucky numbers, which the list of daily gifts leaves out. */
export class LuckyNumberButton extends XComponent {
  override onLoad(): void {
    const { millionsBeans } = apc.hallData!.hallPopActData.actId;
    NodeTool.onClickEnd(this.node, () => openGift(DailyGiftDt.cfg_btnList.get(millionsBeans)!), this);
  }
}
