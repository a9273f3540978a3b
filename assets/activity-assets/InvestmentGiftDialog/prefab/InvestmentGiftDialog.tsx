import { prefab } from '#engine';
import { InvestmentGiftDialog } from '#client/activity/investmentGift/InvestmentGiftDialog.ts';
import { Investment } from '../../parts/investment.tsx';

/** A page of the offers hub. */
export default prefab(() => (
  <node name="InvestmentGiftDialog">
    <InvestmentGiftDialog />
    <Investment x={50} y={-22} />
  </node>
));
