/*
 * Lets the player pick the goods the merchant should look for. Tabs and a grid fill the left side,
 * and the chosen item with its action button fills the right. ManorShopSearchView connects them
 * through onType and onItemRender.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Heading,
  ListView,
  Picture,
  RewardCell,
  Sheet,
  Tabs,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { ManorShopSearchView } from '#client/src/manor/view_shop/ManorShopSearchView.ts';
import { TimeLeft } from '../../../parts/timeLeft.tsx';

/**
 * Five cells need 5 * 122 + 4 * 10 = 650 of the grid's 656 units, so a larger cell or gap breaks
 * the columns. btn_search and btn_help lie at the same place and both start active, so one has to
 * be hidden for the other to be usable.
 */
export default prefab(() => (
  <node name="ManorShopSearchView">
    <ManorShopSearchView />
    <DialogFrame title="选择商品">
      <Tabs name="tabs" items={['所有', '植物', '食物', '建材']} on="onType" x={-490} y={212} anchorX={0} />
      <Well w={680} h={440} x={-160} y={-34} />
      <ListView name="list" w={656} h={424} x={-160} y={-34} columns={5} gap={10} render="onItemRender">
        <RewardCell size={122} chosen={false} />
      </ListView>
      <Sheet w={290} h={300} x={344} y={36} />
      <Picture src={R.common.ui.rays} w={260} h={260} x={344} y={60} opacity={110} />
      <Picture name="sp_item" w={130} h={130} x={344} y={60} />
      <Heading name="lbl_name" size={28} x={344} y={-66} w={260} />
      <TextButton name="btn_search" text="搜索" x={344} y={-186} />
      <TextButton name="btn_help" text="求助" x={344} y={-186} />
      <TimeLeft name="nd_time" x={344} y={-238} />
    </DialogFrame>
  </node>
));
