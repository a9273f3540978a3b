import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture, Tag } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { ResultPlayGiftCrl } from '#client/room/main/result/act/playGfit/ResultPlayGiftCrl.ts';

/** Shows how many games are left until the next box. */
export const GiftBox = (place: Place): Element => (
  <node name="comp_resultPlayGiftCrl" w={92} h={100} active={false} {...place}>
    <ResultPlayGiftCrl />
    <Picture name="nd_box" src={R.common.public.texture.prop.icon_supriseBox} w={72} h={72} y={8} />
    <node name="nd_canGetRedPoint" y={-38}>
      <Tag tone="coral" w={92} text="对局礼盒" />
    </node>
  </node>
);
