/*
 * Offers to hire the market merchant again, with a strip of packs that differ in days and price.
 * The ManorShopEmploymentView component drives it, and onPackRender fills each pack.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Heading, ListView, Picture, Reading, Sheet } from '#client/kit/index.ts';
import { ManorShopEmploymentView } from '#client/src/manor/view_shop/ManorShopEmploymentView.ts';
import { PriceButton } from '../../../parts/price.tsx';

/**
 * Four packs of 176 take 704 of the list's 744 before any gap. The merchant picture keeps the 2 to
 * 3 shape used for him in the other shop dialogs, so scale both sides together.
 */
export default prefab(() => (
  <node name="ManorShopEmploymentView">
    <ManorShopEmploymentView />
    <DialogFrame size="m" title="你想要再次雇佣我吗？">
      <Picture src={R['manor-res'].work.merchant_happy} w={128} h={192} x={-300} y={112} />
      <Reading
        text="我可以应您要求找到任何货物。当然要收取一点费用。"
        size={25}
        align="left"
        x={-210}
        y={110}
        w={540}
        h={80}
      />
      <ListView name="list" w={744} h={220} y={-100} across render="onPackRender">
        <node w={176} h={210}>
          <Sheet w={172} h={206} tone="amber" />
          <Heading name="lbl_days" size={40} y={36} />
          <PriceButton name="btn_buy" tone="jade" y={-54} />
        </node>
      </ListView>
    </DialogFrame>
  </node>
));
