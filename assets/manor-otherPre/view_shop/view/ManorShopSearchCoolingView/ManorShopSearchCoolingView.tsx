/*
 * Tells the player that the merchant is resting and shows the time in lbl_time, which starts
 * without text and is left to ManorShopSearchCoolingView.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Heading, Picture, Reading } from '#client/kit/index.ts';
import { ManorShopSearchCoolingView } from '#client/src/manor/view_shop/ManorShopSearchCoolingView.ts';

/**
 * The picture ends at x -126 and the text box starts at -95, so there is little room to widen
 * either.
 */
export default prefab(() => (
  <node name="ManorShopSearchCoolingView">
    <ManorShopSearchCoolingView />
    <DialogFrame size="s" title="休息中" w={640}>
      <Picture src={R['manor-res'].work.merchant} w={168} h={252} x={-210} y={-8} />
      <Reading text="查找商品是个累活，我休息一下再帮您找您想要的商品。" size={25} x={90} y={40} w={370} h={110} />
      <Heading name="lbl_time" size={40} x={90} y={-70} w={240} />
    </DialogFrame>
  </node>
));
