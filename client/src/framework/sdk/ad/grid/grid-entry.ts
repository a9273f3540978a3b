import { SdkEntryStandard } from '../../base/utils/standard-entry.ts';
import { PALGridAd } from './grid-base.ts';

type Condition = boolean | (() => boolean);
const holds = (condition: Condition): boolean => (typeof condition === 'function' ? condition() : condition);

class GridEntry extends SdkEntryStandard<PALGridAd> {
  /** The ad is hidden while one of these conditions is true. */
  readonly showCondition: Record<
    | 'noAd'
    | 'OpenDeal'
    | 'bkTipsShow'
    | 'dialogShow'
    | 'visitBubbleShow'
    | 'pressureShow'
    | 'chatBubbleShow'
    | 'outpoker'
    | 'counterShow'
    | 'resultIsShow'
    | 'shopShow',
    Condition
  > = {
    noAd: true,
    OpenDeal: () => false,
    bkTipsShow: false,
    dialogShow: () => false,
    visitBubbleShow: false,
    pressureShow: false,
    chatBubbleShow: false,
    outpoker: false,
    counterShow: false,
    resultIsShow: false,
    shopShow: () => false,
  };

  isCanShow(): boolean {
    return !Object.values(this.showCondition).some(holds);
  }

  createBaseIns(): PALGridAd {
    return new PALGridAd();
  }
}
export const gridAd = new GridEntry();
