/*
 * Builds the offer to watch a video and so avoid losing a star, with a full progress bar and a
 * figure that starts at 5 beside it. The link to go on playing is a text with a box of 200 by 40,
 * larger than its letters.
 */
import { prefab } from '#engine';
import { GradeProtectDialog } from '#client/activity/gradeProtect/GradeProtectDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { CloseButton, DialogFrame, Figures, INK, Picture, Progress, Reading, TextButton } from '#client/kit/index.ts';

const { ui, grade } = R.common;

/**
 * The frame's own close button is off, and a named one stands 10 and 12 units inside the top right
 * corner.
 */
export default prefab(() => (
  <node name="gradeProtectDialog">
    <GradeProtectDialog />
    <DialogFrame title="失败保护" w={680} h={440} close={false}>
      <CloseButton name="close_btn" x={330} y={208} />
      <Picture src={ui.rays} w={230} h={230} y={96} />
      <Picture src={grade.star_bright} w={110} h={110} y={96} />
      <Reading text="观看完整视频可以避免本次掉星,连胜不中断" size={24} y={10} w={600} />
      <Progress name="pg_component" w={420} h={26} y={-38} value={1} />
      <Figures name="time_label" text="5" size={28} x={240} y={-38} color={INK.gain} />
      <TextButton name="watchtv_btn" text="看视频" icon={ui.sign_play} w={230} y={-104} />
      <Reading name="go_on_node" text="继续对局 >" size={21} y={-176} w={200} h={40} color={INK.soft} />
    </DialogFrame>
  </node>
));
