import { prefab } from '#engine';
import { DialogFrame, Reading, TextButton } from '#client/kit/index.ts';
import { ExchangeBuyDialog } from '#client/shop/exchange/ExchangeBuyDialog.ts';

export default prefab(() => (
  <node name="exchangeBuyDialog">
    <ExchangeBuyDialog />
    <DialogFrame size="s" title="温馨提示" close={false}>
      <Reading name="describe_label" size={26} y={24} w={460} h={150} />
      <TextButton name="btn_cancel" text="取 消" tone="wood" x={-120} y={-116} />
      <TextButton name="btn_sure" text="确 定" x={120} y={-116} />
    </DialogFrame>
  </node>
));
