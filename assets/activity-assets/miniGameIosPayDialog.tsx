/*
 * Builds the payment dialog that shows a code picture to be saved to the album and scanned.
 */
import { prefab, Sprite } from '#engine';
import { MiniGameIosPayDialog } from '#client/activity/miniGameIosPayDialog/MiniGameIosPayDialog.ts';
import { DialogFrame, Reading, TextButton, Well } from '#client/kit/index.ts';

/**
 * The picture box is 246 inside a well of 270, leaving a border of 12 on each side. Custom size
 * mode keeps that box whatever picture is set.
 */
export default prefab(() => (
  <node name="MiniGameIosPayDialog">
    <MiniGameIosPayDialog />
    <DialogFrame size="m" title="支付">
      <Well w={270} h={270} y={60} />
      <node name="sp_img" w={246} h={246} y={60}>
        <Sprite sizeMode="custom" />
      </node>
      <Reading text="点击下方保存图片到相册后，识别二维码进行支付" size={22} w={680} h={34} y={-108} />
      <TextButton name="btn_save" text="保存相册" y={-186} />
    </DialogFrame>
  </node>
));
