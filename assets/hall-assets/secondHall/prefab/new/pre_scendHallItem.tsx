import { prefab } from '#engine';
import { ScreenItem } from '#client/hall/main/sceneChange/ScreenItem.ts';
import { LevelCard } from '../../../../hall-coreAssets/parts/level.tsx';

export default prefab(() => <LevelCard name="pre_scendHallItem" view={<ScreenItem />} />);
