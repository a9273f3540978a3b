/*
 * Shows what the merchant found as a strip of offers, each with its own price button, and a button
 * to search again. ManorShopSelectionView drives it, and onOfferRender fills each offer.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, ListView, Picture, Sheet, TextButton } from '#client/kit/index.ts';
import { ManorShopSelectionView } from '#client/src/manor/view_shop/ManorShopSelectionView.ts';
import { PriceButton } from '../../../parts/price.tsx';

/**
 * The list is centred in a node moved to x 100, which keeps it right of the merchant: it starts at
 * -170 and he ends at -215. Three offers take 516 of its 540 units before any gap.
 */
export default prefab(() => (
  <node name="ManorShopSelectionView">
    <ManorShopSelectionView />
    <DialogFrame size="m" title="这是我能找到的：">
      <Picture src={R['manor-res'].work.merchant_happy} w={170} h={255} x={-300} y={20} />
      <node x={100} y={24}>
        <ListView name="list" w={540} h={260} across render="onOfferRender">
          <node w={172} h={250}>
            <Sheet w={168} h={246} />
            <Picture name="sp_icon" w={84} h={84} y={52} />
            <Figures name="lbl_num" size={26} y={-18} w={140} />
            <PriceButton name="btn_buy" y={-80} />
          </node>
        </ListView>
      </node>
      <TextButton name="btn_again" text="重新搜索" tone="sky" y={-178} />
    </DialogFrame>
  </node>
));
