/*
 * Exposes the shared Fashion part as a prefab without a dialog frame.
 */
import { prefab } from '#engine';
import { Fashion } from '../../parts/fashion.tsx';

export default prefab(() => <Fashion />);
