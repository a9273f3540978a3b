/*
 * Exposes the shared Earnings part as a page prefab, adding nothing of its own.
 */
import { prefab } from '#engine';
import { Earnings } from '../../../../parts/earnings.tsx';

export default prefab(() => <Earnings />);
