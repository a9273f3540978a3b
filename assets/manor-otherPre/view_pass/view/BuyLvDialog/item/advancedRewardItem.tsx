/*
 * Reward cell for the advanced pass lists, in the legend rarity.
 */
import { prefab } from '#engine';
import { PassGainCell } from '../../../../parts/passGain.tsx';

export default prefab(() => <PassGainCell name="advancedRewardItem" rarity="legend" />);
