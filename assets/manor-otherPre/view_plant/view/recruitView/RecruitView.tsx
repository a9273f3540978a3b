import { prefab } from '#engine';
import { DialogFrame, Figures, INK, Progress, Reading, RoundButton, Sheet, TextButton } from '#client/kit/index.ts';
import { RecruitView } from '#client/src/manor/view_staff/RecruitView.ts';

export default prefab(() => (
  <node name="RecruitView">
    <RecruitView />
    <DialogFrame size="s" title="招工" w={600}>
      <Reading name="lbl_staffCount" size={24} y={104} />
      <Sheet w={520} h={130} y={8}>
        <RoundButton name="btn_sub" sign="minus" x={-204} />
        <Progress name="pro_progress" w={290} h={34} tone="leaf">
          <Figures name="lbl_num" size={21} color={INK.white} edge={INK.main} />
        </Progress>
        <RoundButton name="btn_add" sign="plus" x={204} />
      </Sheet>
      <TextButton name="btn_recruit" text="招 工" y={-126} />
    </DialogFrame>
  </node>
));
