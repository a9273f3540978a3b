/*
 * Builds a small notice that one title imprint was gained. The controller is imported under a
 * capitalised name, because JSX reads a lower-case tag as a built-in element.
 */
import { prefab } from '#engine';
import { resultTitleDialog as ResultTitleDialog } from '#client/activity/gradeProtect/resultTitleDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { CloseButton, DialogFrame, Heading, INK, Picture } from '#client/kit/index.ts';

const { ui, title } = R.common;

/**
 * The close button is placed by hand, as the frame's own is off.
 */
export default prefab(() => (
  <node name="resultTitleDialog">
    <ResultTitleDialog />
    <DialogFrame title="头衔印记" w={560} h={380} close={false}>
      <CloseButton name="close_btn" x={270} y={178} />
      <Picture src={ui.rays} w={250} h={250} y={30} />
      <Picture src={title.imprint} w={120} h={120} y={30} />
      <Heading name="label" text="印记+1" size={40} y={-94} color={INK.gain} />
    </DialogFrame>
  </node>
));
