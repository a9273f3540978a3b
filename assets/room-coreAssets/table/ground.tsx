import { type Element, Sprite, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Cover, Note } from '#client/kit/index.ts';
import { TabelArea } from '#client/room/main/ui/TabelArea.ts';
import { Layer } from './layer.tsx';

/** How far a bomb shakes the picture, in units. */
const SHAKE = 20;

/** The lowest layer: the cloth, whose picture depends on the game, and the text on it. */
export const Ground = (): Element => (
  <Layer name="nd_tableArea">
    <TabelArea />
    <node name="nd_cloth" w={1334} h={750}>
      <Sprite />
      <Cover beyond={SHAKE} />
    </node>
    <node name="nd_writing">
      <node name="logo" y={162}>
        <Note name="logo_label" size={20} color={0x9fdccd} />
      </node>
      <Note name="lbl_bombRules" size={18} color={0x8cc6bd} y={146} anchorY={1} />
    </node>
    <node name="nd_foot" h={74 + SHAKE}>
      <Widget left={-SHAKE} right={-SHAKE} bottom={-SHAKE} />
      <Sprite spriteFrame={R.common.ui.foot_shade} />
    </node>
  </Layer>
);
