import { prefab } from '#engine';
import { PowerChangeItem } from '#client/hall/main/sceneChange/PowerChangeItem.ts';
import { LevelCard } from '../../../hall-coreAssets/parts/level.tsx';

export default prefab(() => <LevelCard name="powerChange_item" view={<PowerChangeItem />} />);
