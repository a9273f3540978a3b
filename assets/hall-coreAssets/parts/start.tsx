import { type Element, type Node, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { HallBottomKsongBubble } from '#client/hall/hall_bottom/HallBottomKsongBubble.ts';
import { FastStartBtn } from '#client/hall/main/FastStartBtn.ts';
import { Bubble, ButtonText, EDGE, Figures, Note, Picture, pressAt } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { Rocking } from '#client/kit/Rocking.ts';

const { btn_start, btn_start_down, medal } = R['hall-coreAssets'].texture.icon;
const CAPTION = 0x6b3410;

/** The quick-start button. Its caption "btn_txt" names the game. */
export const FastStart = (place: Place & Pick<Partial<Node>, 'scale'>): Element => (
  <node name="comp_fastBtn" {...place} w={330} h={104}>
    <Sprite spriteFrame={btn_start} />
    <Button
      sprite_transition
      normal_sprite_frame={btn_start}
      pressed_sprite_frame={btn_start_down}
      {...pressAt(place.scale)}
    />
    <FastStartBtn />
    <Picture src={medal} x={-109} y={4} w={76} h={76}>
      <Picture src={R.common.ui.sprout} y={-22} w={50} h={50} anchorY={0.04}>
        <Rocking degrees={6} />
      </Picture>
    </Picture>
    <ButtonText text="快速开始" x={29} y={18} size={42} edge={EDGE.amber} />
    <Figures name="btn_txt" x={29} y={-22} size={22} w={216} color={CAPTION} />
    <node name="bubble" x={-20} y={52} active={false}>
      <HallBottomKsongBubble />
      <Bubble w={240} h={46}>
        <Note text="对局胜利可领" size={20} x={-36} />
        <Figures name="lbl_count" x={72} size={22} w={80} />
      </Bubble>
    </node>
  </node>
);
