import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, INK, Picture } from '#client/kit/index.ts';
import { ManorPassBuyLvItem } from '#client/src/manor/view_pass/ManorPassBuyLvItem.ts';

/** The reward of a pass level. */
export const PassGainCell = ({ name, rarity }: { name: string; rarity: 'rare' | 'legend' }): Element => (
  <Picture name={name} src={R.common.ui[`cell_${rarity}`]} w={98} h={98}>
    <ManorPassBuyLvItem />
    <Picture name="icon_prop" w={62} h={62} y={8} />
    <Figures name="lbl_propCount" size={19} color={INK.white} edge={INK.main} y={-32} w={88} />
  </Picture>
);
