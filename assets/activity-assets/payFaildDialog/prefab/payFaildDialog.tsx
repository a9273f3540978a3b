/*
 * Small dialog for a failed payment, offering customer service or a plain confirmation. The
 * message in txt_node is empty here and has to be set at run time.
 */
import { prefab } from '#engine';
import { PayFaildDialog } from '#client/activity/payFaildDialog/PayFaildDialog.ts';
import { DialogFrame, Reading, TextButton } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="payFaildDialog">
    <PayFaildDialog />
    <DialogFrame size="s" title="温馨提示">
      <Reading name="txt_node" size={26} y={30} w={460} h={150} />
      <TextButton name="btn_service" text="联系客服" tone="sky" x={-120} y={-116} />
      <TextButton name="btn_common_sure" text="确 定" x={120} y={-116} />
    </DialogFrame>
  </node>
));
