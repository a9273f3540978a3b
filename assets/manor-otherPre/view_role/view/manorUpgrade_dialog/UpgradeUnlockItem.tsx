/*
 * Wraps the shared unlock cell as a prefab for the level-up celebration.
 */
import { prefab } from '#engine';
import { INK } from '#client/kit/index.ts';
import { UnlockCell } from '../../../parts/unlock.tsx';

/**
 * White ink is set here alone; LevelDialog uses the same cell with its default colour.
 */
export default prefab(() => <UnlockCell name="UpgradeUnlockItem" color={INK.white} />);
