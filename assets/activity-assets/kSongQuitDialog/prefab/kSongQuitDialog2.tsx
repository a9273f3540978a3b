/*
 * Lays out a second quit dialog that shows a flower count between a heading and two buttons. The
 * buttons are 220 wide at x -128 and 128, which leaves a gap of 36.
 */
import { prefab } from '#engine';
import { KsongQuitDialog2 } from '#client/activity/ksongQuit/KsongQuitDialog2.ts';
import { DialogFrame, Figures, Heading, TextButton } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="kSongQuitDialog2">
    <KsongQuitDialog2 />
    <DialogFrame size="s" title="K歌鲜花">
      <Heading text="还可领取" size={30} y={74} />
      <Figures name="lbl_flowerCount" size={56} y={4} />
      <TextButton name="btn_quit" text="返回全民k歌" tone="sky" w={220} x={-128} y={-116} />
      <TextButton name="btn_goon" text="继续对局" w={220} x={128} y={-116} />
    </DialogFrame>
  </node>
));
