/*
 * Puts the whole farm screen together from back to front: the map, a shade along the top, the
 * hall's controls, the bars for visits and, last, the clouds. Later siblings are drawn over
 * earlier ones, so the order of the nodes is the order of depth. Inside the map a flat sea colour
 * lies lowest, then the input layer, then the main layer with the ground and the layers above it.
 */
import { BlockInput, type Element, prefab, Skeleton, TiledLayer, TiledMap, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import { ManorCloudEffect } from '#client/src/manor/core/map/map_ui/ManorCloudEffect.ts';
import { ManorMapUI } from '#client/src/manor/core/map/map_ui/ManorMapUI.ts';
import { ManorMapView } from '#client/src/manor/core/map/view/ManorMapView.ts';
import { HallLeftNode } from '../../../hall-coreAssets/newFirstHall/prefab/hall_left_node_new.tsx';
import { HallTopNode } from '../../../hall-coreAssets/newFirstHall/prefab/hall_top_node.tsx';
import { HallBottomNode } from '../../parts/bottom.tsx';
import { VisitBars } from '../../parts/visit.tsx';

const { cloud, ground, scene } = R['manor-res'];
/**
 * Tints a stretched single-pixel picture behind the main layer, so this colour shows wherever the
 * ground draws nothing.
 */
const SEA = 0x59c3d3;
/** Pictures of shores, meadows and road joints are centred on the corners of cells, so they lie half a cell lower. */
const HALF = -52;
/**
 * Zero margins on four sides make a Widget stretch its node over the whole parent, so a node that
 * uses this needs no size of its own.
 */
const ALL = { left: 0, right: 0, top: 0, bottom: 0 } as const;

/** A layer that is drawn as one piece, so that a change in one layer doesn't redraw the others. */
const Layer = ({ name, y = 0 }: { name: string; y?: number }): Element => (
  <node name={name} y={y} cameraLayer>
    <TiledLayer />
  </node>
);

/**
 * The layers run from water up to effects. The ones shifted by HALF sit 52 lower than their
 * neighbours, and a new layer with corner-centred pictures needs the same shift. `as never`
 * switches off the type check of `tilesets`, so the compiler won't notice a wrong entry there.
 */
const Ground = (): Element => (
  <node name="tile_layer">
    <node name="tiledmap">
      <TiledMap tilesets={[ground.tiles, ground.water] as never} />
      <Layer name="terrain_water" />
      <Layer name="terrain_soil" y={HALF} />
      <Layer name="terrain_grass" y={HALF} />
      <Layer name="road" />
      <Layer name="road_joint" y={HALF} />
      <Layer name="road_effect" />
      <Layer name="terrain_effect" />
    </node>
  </node>
);

/**
 * The size 1334 by 750 is only a starting value, since the Widget stretches the root to its
 * parent. The six layers after the ground are created empty and stack in the order of the array,
 * so moving a name there changes what covers what. BlockInput in the clouds keeps touches from
 * reaching the controls beneath while the clouds are active.
 */
export default prefab(() => (
  <node name="Manor" w={1334} h={750}>
    <Widget {...ALL} />
    <ManorMapUI />
    <node name="mapView">
      <Widget {...ALL} />
      <ManorMapView />
      <Picture src={R.common.ui.pixel} color={SEA}>
        <Widget {...ALL} />
      </Picture>
      <node name="input_layer">
        <Widget {...ALL} />
      </node>
      <node name="main_layer" cameraLayer>
        <Ground />
        {['bottom_layer', 'item_layer', 'top_layer', 'float_layer', 'ui_layer', 'debug_layer'].map((name) => (
          <node name={name} />
        ))}
      </node>
    </node>
    <Picture src={scene.shade_top} h={128}>
      <Widget left={0} right={0} top={0} />
    </Picture>
    <HallLeftNode />
    <HallTopNode slots={['people', 'money', 'coin', 'goldBar']} />
    <HallBottomNode />
    <VisitBars />
    <node name="clouds">
      <Widget {...ALL} />
      <BlockInput />
      <Skeleton data={cloud.cloud} />
      <ManorCloudEffect />
    </node>
  </node>
));
