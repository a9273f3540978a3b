/*
 * Shows the investment offer in a titled dialog frame with a row of bonus tags.
 * InvestmentGiftDialog and Investment also serve the unframed page InvestmentGiftDialog, so a
 * change to either has to suit both layouts.
 */
import { prefab } from '#engine';
import { InvestmentGiftDialog } from '#client/activity/investmentGift/InvestmentGiftDialog.ts';
import { DialogFrame } from '#client/kit/index.ts';
import { Bonus } from '#client/src/common/Bonus.tsx';
import { Investment } from '../../parts/investment.tsx';

export default prefab(() => (
  <node name="InvestmentGiftDialog2">
    <InvestmentGiftDialog />
    <DialogFrame size="m" w={860} title="投资好礼">
      <Investment w={256} y={-34} />
      <Bonus name="tags" x={-330} y={162} size={18} />
    </DialogFrame>
  </node>
));
