/*
 * Wraps the shared reward cell as a prefab named RewardItem.
 */
import { prefab } from '#engine';
import { ItemCell } from '#client/activity/rewardDialog/ItemCell.tsx';

export default prefab(() => <ItemCell name="RewardItem" />);
