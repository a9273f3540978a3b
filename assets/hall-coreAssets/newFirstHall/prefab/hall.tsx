import { Mask, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Hall } from '#client/hall/main/Hall.ts';
import { HallBackdrop } from '#client/hall/main/HallBackdrop.ts';
import { ScrollTextBar } from '#client/hall/main/scoll-text-bar/ScrollTextBar.ts';
import { Villagers } from '#client/hall/main/Villagers.ts';
import { Doll, INK, Note, Picture, Screen, Shade } from '#client/kit/index.ts';
import { HallBottomNode } from './hall_bottom_node_new.tsx';
import { HallCenterNode } from './hall_center_node.tsx';
import { HallLeftNode } from './hall_left_node_new.tsx';
import { HallTopNode } from './hall_top_node.tsx';

export default prefab(() => (
  <node name="Hall">
    <Hall />
    <node name="backdrop">
      <HallBackdrop />
      <Picture name="nd_landscape" w={1334} h={750} />
    </node>
    <node name="villagers" y={-251} opacity={0}>
      <Villagers />
      <Picture src={R['hall-coreAssets'].texture.icon.ground} y={-4} w={460} h={68} />
      <Doll src={R.common.doll.farmer_happy} x={94} y={6} scale={0.93} after={0.5} />
      <Doll src={R.common.doll.farmgirl_calm} x={-82} />
    </node>
    <Screen />
    <HallLeftNode />
    <HallCenterNode />
    <HallTopNode />
    <HallBottomNode />
    <Shade name="top_notice" w={560} h={34} y={220} active={false}>
      <ScrollTextBar />
      <node name="content" w={540} h={30}>
        <Mask />
        <node x={270}>
          <Note name="text1" align="left" color={INK.white} />
          <Note name="text2" align="left" color={INK.white} />
        </node>
      </node>
    </Shade>
    <node name="secondhall_area" />
  </node>
));
