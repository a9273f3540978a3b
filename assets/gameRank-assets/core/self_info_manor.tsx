import { prefab } from '#engine';
import { FarmOwnRow } from '../parts/rows.tsx';

export default prefab(() => <FarmOwnRow />);
