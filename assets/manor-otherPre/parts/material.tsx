import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Picture, TextButton } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { ExtendItem } from '#client/src/manor/view_warehouse/ExtendItem.ts';

/** A material that something takes. */
export const Material = ({ w = 170, ...place }: Place & { w?: number }): Element => (
  <node {...place} w={w} h={220}>
    <ExtendItem />
    <Picture src={R.common.ui.cell_common} w={122} h={122} y={38} />
    <Picture name="sp_icon" w={84} h={84} y={44} />
    <Figures name="lbl_num" size={22} y={-38} w={160} />
    <TextButton name="btn_get" text="获取" size="s" y={-82} active={false} />
    <Picture name="icon_enough" src={R.common.ui.tag_leaf} w={40} h={40} y={-80} active={false}>
      <Picture src={R.common.ui.sign_check} w={30} h={30} />
    </Picture>
  </node>
);
