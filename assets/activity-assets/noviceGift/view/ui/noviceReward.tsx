/*
 * Defines the reward cell that noviceGiftItem hands to its component.
 */
import { prefab } from '#engine';
import { RewardCell } from '#client/kit/index.ts';

export default prefab(() => <RewardCell name="noviceReward" size={84} />);
