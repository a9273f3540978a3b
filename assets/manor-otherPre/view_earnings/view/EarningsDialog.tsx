/*
 * Puts the shared earnings page into a dialog of its own; the page is named `page` for lookups.
 */
import { prefab } from '#engine';
import { DialogFrame } from '#client/kit/index.ts';
import { EarningsDialog } from '#client/src/manor/view_earnings/EarningsDialog.ts';
import { Earnings } from '../../parts/earnings.tsx';

export default prefab(() => (
  <node name="EarningsDialog">
    <EarningsDialog />
    <DialogFrame title="庄园收益" w={850}>
      <Earnings name="page" y={-8} />
    </DialogFrame>
  </node>
));
