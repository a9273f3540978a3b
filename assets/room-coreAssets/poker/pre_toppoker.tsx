/*
 * Makes the shared top card available as a prefab of its own.
 */
import { prefab } from '#engine';
import { TopCard } from '../table/topCard.tsx';

export default prefab(() => <TopCard name="pre_toppoker" />);
