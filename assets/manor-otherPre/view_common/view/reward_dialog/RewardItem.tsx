import { prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ItemChange } from '#client/activity/rewardDialog/ItemChange.ts';
import { EDGE, Figures, Heading, INK, Picture } from '#client/kit/index.ts';

const { cell_legend } = R.common.ui;

export default prefab(() => (
  <node name="RewardItem" w={168} h={216}>
    <ItemChange />
    <Picture name="icon_border" src={cell_legend} w={152} h={152} y={28}>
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
));
