/*
 * Builds the general message dialog, which starts in its one-button form: confirm is centred, and
 * cancel waits inactive at x -150.
 */
import { prefab } from '#engine';
import { DialogFrame, Reading, TextButton } from '#client/kit/index.ts';
import { TipsDialog } from '#client/src/common/mod/TipsDialog.ts';

export default prefab(() => (
  <node name="TipsDialog">
    <TipsDialog />
    <DialogFrame size="s" w={620} title="温馨提示">
      <Reading name="txt_node" size={26} y={26} w={552} h={180} />
      <TextButton name="btn_common_canel" text="取 消" tone="wood" x={-150} y={-116} active={false} />
      <TextButton name="btn_common_sure" text="确 定" y={-116} />
    </DialogFrame>
  </node>
));
