/*
 * Lays out the dialog for too few banknotes, with a button that leads to the shop. The icon and
 * the message have no content here and are set at run time.
 */
import { prefab } from '#engine';
import { DialogFrame, Picture, Reading, TextButton } from '#client/kit/index.ts';
import { InsufficientCashDialog } from '#client/src/manor/view_warehouse/InsufficientCashDialog.ts';

export default prefab(() => (
  <node name="InsufficientCashDialog">
    <InsufficientCashDialog />
    <DialogFrame size="s" title="纸币不足">
      <Picture name="sp_icon" w={130} h={130} y={56} />
      <Reading name="lbl_desc" size={26} y={-44} w={480} h={40} />
      <TextButton name="btn_goShop" text="前往购买" y={-118} />
    </DialogFrame>
  </node>
));
