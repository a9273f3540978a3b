/*
 * Lays out a small consent prompt with a face picture, one line explaining that other players will
 * recognise you, and a single confirm button. AccreditDialog sits on the root, outside the frame
 * it works with.
 */
import { prefab } from '#engine';
import { AccreditDialog } from '#client/activity/accreditDialog/AccreditDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Avatar, DialogFrame, Reading, TextButton } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="accreditDialog">
    <AccreditDialog />
    <DialogFrame title="温馨提示" size="s">
      <Avatar face={R.common.public.texture.special.face} size={92} y={76} />
      <Reading text="同意后，牌友们就能认出您" size={22} y={-14} w={440} />
      <TextButton name="btn_affirm" text="确 定" w={220} y={-104} />
    </DialogFrame>
  </node>
));
