import { prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import { CompoundBuildingView } from '#client/src/manor/core/map/mods/building/view/compound/CompoundBuildingView.ts';
import { ManorMapRenderable } from '#client/src/manor/core/map/view/render/ManorMapRenderable.ts';
import { BuildingPicture } from '../../../../../parts/building.tsx';

const { income, income_ring } = R['manor-res'].map;

export default prefab(() => (
  <node name="CompoundBuildingView">
    <ManorMapRenderable />
    <CompoundBuildingView />
    <BuildingPicture />
    <Picture name="nd_schedule" src={income} y={250} active={false}>
      <node name="pb_manorHarvest">
        <Sprite spriteFrame={income_ring} fillRange={0} type="filled" />
      </node>
    </Picture>
  </node>
));
