/*
 * Lays out the dialog for missing materials: a sideways list of the items, filled through
 * onItemRender, above a button that buys them for gold bars.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, ListView, Reading, RewardCell, Well } from '#client/kit/index.ts';
import { InsufficientMaterialDialog } from '#client/src/manor/view_warehouse/InsufficientMaterialDialog.ts';
import { PriceButton } from '../../../parts/price.tsx';

/**
 * Four cells fit without scrolling: 4 * 108 + 3 * 8 = 456 of 470. The width 170 replaces the price
 * button's own 140.
 */
export default prefab(() => (
  <node name="InsufficientMaterialDialog">
    <InsufficientMaterialDialog />
    <DialogFrame size="s" title="材料不足">
      <Well w={490} h={130} y={60} />
      <ListView name="list" w={470} h={110} y={60} across render="onItemRender" gap={8}>
        <RewardCell size={108} />
      </ListView>
      <Reading text="使用金条购买所需的物品" size={23} y={-44} w={480} />
      <PriceButton name="btn_buy" icon={R.common.public.items[10003]} tone="jade" y={-112} w={170} />
    </DialogFrame>
  </node>
));
