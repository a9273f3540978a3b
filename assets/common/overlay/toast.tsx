import { BlockInput, Label, prefab, RichText, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ToastUI } from '#client/framework/toast/toast-ui.ts';
import { EDGE, FONT } from '#client/kit/index.ts';

/** A template that is copied for each message: a background with a text. */
export default prefab(() => (
  <node name="toast">
    <ToastUI img_toastBg={R.common.ui.hint} />
    <node name="mask" w={4000} h={4000}>
      <BlockInput />
    </node>
    <node name="bg" w={742} h={44}>
      <Sprite />
    </node>
    <node name="text">
      <Label font={FONT.reading} bold outline={{ color: EDGE.dark, width: 2 }} />
    </node>
    <node name="rich_text">
      <RichText />
    </node>
  </node>
));
