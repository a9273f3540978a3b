/*
 * Lays out a small message dialog driven by the shared TipsDialog, with an empty text area and two
 * buttons.
 */
import { prefab } from '#engine';
import { DialogFrame, Reading, Sheet, TextButton } from '#client/kit/index.ts';
import { TipsDialog } from '#client/src/common/mod/TipsDialog.ts';

/**
 * The cancel button starts hidden and the confirm button sits in the middle, so the layout at rest
 * is that of a dialog with one button.
 */
export default prefab(() => (
  <node name="bonusGiftBagTipsDialog">
    <TipsDialog />
    <DialogFrame size="s" w={620} title="温馨提示">
      <Sheet tone="amber" w={540} h={190} y={30} />
      <Reading name="txt_node" size={26} y={30} w={500} h={160} />
      <TextButton name="btn_common_canel" text="取 消" tone="wood" x={-150} y={-116} active={false} />
      <TextButton name="btn_common_sure" text="确 定" y={-116} />
    </DialogFrame>
  </node>
));
