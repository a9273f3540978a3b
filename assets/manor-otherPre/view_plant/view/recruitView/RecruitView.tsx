/*
 * Lays out a small dialog for hiring staff: the current count, a sheet with the next one's picture
 * and two lines of text, and a button. The texts are empty here and are reached by their names.
 */
import { prefab } from '#engine';
import { DialogFrame, Picture, Reading, Sheet, TextButton } from '#client/kit/index.ts';
import { RecruitView } from '#client/src/manor/view_staff/RecruitView.ts';

export default prefab(() => (
  <node name="RecruitView">
    <RecruitView />
    <DialogFrame size="s" title="招工" w={600}>
      <Reading name="lbl_staffCount" size={24} y={110} />
      <Sheet w={520} h={140} y={6}>
        <Picture name="sp_next" w={100} h={100} x={-190} />
        <Reading name="lbl_hint" size={22} align="left" x={-124} w={370} h={60} y={26} />
        <Reading name="lbl_next" size={22} align="left" x={-124} w={370} h={34} y={-34} />
      </Sheet>
      <TextButton name="btn_recruit" text="立即前往" y={-126} />
    </DialogFrame>
  </node>
));
