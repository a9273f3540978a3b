/*
 * Wraps the shared reward cell as a prefab that dialogs can load by route.
 */
import { prefab } from '#engine';
import { RewardCell } from '#client/kit/index.ts';

/**
 * TitleUpgradeDialog uses this cell too, in a strip 120 high, so a size above 120 would no longer
 * fit there.
 */
export default prefab(() => <RewardCell name="UpgradeRewardItem" size={104} />);
