import { type Element, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { EDGE, INK } from '#client/kit/style.ts';
import { Picture } from '#client/kit/surfaces.tsx';
import { Figures, Heading } from '#client/kit/text.tsx';
import { ItemChange } from './ItemChange.ts';

/** The cell of an item in reward dialogs, 168 by 216. */
export const ItemCell = ({ name }: { name?: string }): Element => (
  <node {...(name && { name })} w={168} h={216}>
    <ItemChange />
    <Picture name="icon_border" src={R.common.ui.cell_legend} w={152} h={152} y={28}>
      <node name="nd_rewardIconUnder" y={10} active={false}>
        <Sprite sizeMode="raw" />
      </node>
      <node name="icon_item_on" y={10}>
        <Sprite sizeMode="raw" />
      </node>
      <Figures name="ltxt_rewardCount" size={30} y={-52} w={140} color={INK.white} edge={INK.main} />
      <Figures name="lbl_useCount" size={24} y={-52} w={140} color={INK.white} edge={INK.main} />
    </Picture>
    <Heading name="ltxt_rewardWrite" size={25} y={-72} w={164} color={INK.white} edge={EDGE.coral} />
  </node>
);
