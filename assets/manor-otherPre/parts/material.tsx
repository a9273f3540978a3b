import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, INK, Note, Picture, Sheet, TextButton } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { ExtendItem } from '#client/src/manor/view_warehouse/ExtendItem.ts';

/** A required material. */
export const Material = ({ w = 170, ...place }: Place & { w?: number }): Element => (
  <node {...place} w={w} h={230}>
    <ExtendItem />
    <Sheet w={w} h={230} />
    <Note name="lbl_name" size={20} bold color={INK.main} y={92} w={w - 14} h={28} />
    <Picture src={R.common.ui.cell_common} w={100} h={100} y={22} />
    <Picture name="sp_icon" w={72} h={72} y={26} />
    <Figures name="lbl_num" size={22} y={-44} w={w - 14} />
    <TextButton name="btn_get" text="获取" tone="jade" size="s" w={118} y={-82} active={false} />
    <Picture name="icon_enough" src={R.common.ui.tag_leaf} w={40} h={40} y={-82} active={false}>
      <Picture src={R.common.ui.sign_check} w={30} h={30} />
    </Picture>
  </node>
);
