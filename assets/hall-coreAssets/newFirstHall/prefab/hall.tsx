import { type Element, Mask, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Drifting } from '#client/hall/main/Drifting.ts';
import { Firefly } from '#client/hall/main/Firefly.ts';
import { Hall } from '#client/hall/main/Hall.ts';
import { HallBackdrop } from '#client/hall/main/HallBackdrop.ts';
import { OfferSky } from '#client/hall/main/OfferSky.ts';
import { ScrollTextBar } from '#client/hall/main/scoll-text-bar/ScrollTextBar.ts';
import { Villagers } from '#client/hall/main/Villagers.ts';
import { Bubble, Doll, INK, Note, Picture, Screen, Shade } from '#client/kit/index.ts';
import { HallBottomNode } from './hall_bottom_node_new.tsx';
import { HallCenterNode } from './hall_center_node.tsx';
import { HallLeftNode } from './hall_left_node_new.tsx';
import { HallTopNode } from './hall_top_node.tsx';

const { scenery, icon } = R['hall-coreAssets'].texture;

/** Moving clouds and a boat. */
const Scenery = (): Element => (
  <>
    {(
      [
        [-480, 250, 1, 7],
        [-70, 300, 0.7, 4],
        [430, 215, 1.1, 9],
        [-260, 190, 0.5, 5],
      ] as const
    ).map(([x, y, scale, speed]) => (
      <Picture src={scenery.cloud} x={x} y={y} w={180} h={88} scale={scale}>
        <Drifting speed={speed} />
      </Picture>
    ))}
    <Picture src={scenery.boat} x={-440} y={-88} w={160} h={96} scale={0.8}>
      <Drifting speed={14} swell={2.5} />
    </Picture>
  </>
);

const Speech = ({ flip = false }: { flip?: boolean }): Element => (
  <Bubble name="speech" w={236} h={48} y={322} flip={flip} active={false}>
    <Note name="words" size={21} bold w={212} h={30} />
  </Bubble>
);

export default prefab(() => (
  <node name="Hall">
    <Hall />
    <node name="backdrop">
      <HallBackdrop />
      <Picture name="nd_landscape" w={1334} h={750} />
      <Scenery />
    </node>
    <node name="villagers" y={-251} opacity={0}>
      <Villagers />
      <node name="nd_offerSky" w={300} h={190} y={441}>
        <OfferSky />
      </node>
      <Picture src={icon.ground} y={-4} w={460} h={68} />
      {[-190, -110, 30, 150, 210].map((x, index) => (
        <Picture src={scenery.firefly} x={x} y={60 + 70 * (index % 3)} w={28} h={28} opacity={0}>
          <Firefly />
        </Picture>
      ))}
      <node name="nd_people">
        <node x={94} y={6}>
          <Doll name="doll" src={R.common.doll.farmer_happy} scale={0.93} after={0.5} />
          <Speech flip />
        </node>
        <node x={-82}>
          <Doll name="doll" src={R.common.doll.farmgirl_calm} />
          <Speech />
        </node>
      </node>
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
