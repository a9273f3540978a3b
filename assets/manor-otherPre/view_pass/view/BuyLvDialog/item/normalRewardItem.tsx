/*
 * Reward cell for the normal pass list, in the rare rarity.
 */
import { prefab } from '#engine';
import { PassGainCell } from '../../../../parts/passGain.tsx';

export default prefab(() => <PassGainCell name="normalRewardItem" rarity="rare" />);
