/*
 * Builds an overlay that shows the load of a store as a bar at the right edge of the screen, along
 * with a hidden goods icon with a number.
 */
import { prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { EDGE, Figures, INK, Picture, Progress } from '#client/kit/index.ts';
import { GoodsHint } from '#client/src/manor/hint/Hint.ts';

const { scene } = R['manor-res'];

/**
 * The outer Widget stretches the root to the screen's width, and the inner one then pins `edge` to
 * its right side. Without the first, the panel would stay at the 1334 design width. The icons
 * nd_props and nd_builds share a spot, one for each kind of store.
 */
export default prefab(() => (
  <node name="GoodsHint" w={1334} h={750}>
    <GoodsHint />
    <Widget left={0} right={0} />
    <node name="edge">
      <Widget right={0} />
      <node name="panel" y={175}>
        <Picture src={R.common.ui.shade_deep} w={280} h={72} x={-150}>
          <Picture name="nd_props" src={scene.warehouse} w={62} h={62} x={-96} y={2} />
          <Picture name="nd_builds" src={scene.build} w={54} h={54} x={-96} />
          <Progress name="bar_load" w={150} h={24} x={30} tone="leaf" dark />
          <Figures name="lbl_load" size={18} x={30} color={INK.white} edge={EDGE.leaf} />
        </Picture>
      </node>
      <node name="nd_goods" active={false}>
        <Picture name="icon" w={96} h={96} />
        <Figures name="num" size={30} y={-44} color={INK.white} edge={INK.main} />
      </node>
    </node>
  </node>
));
