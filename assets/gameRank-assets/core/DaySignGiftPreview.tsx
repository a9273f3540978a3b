import { prefab } from '#engine';
import { DaySignGiftPreview } from '#client/hall/gameRank/main/DaySignGiftPreview.ts';
import { DialogFrame, ListView, Reading, RewardCell, Well } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="DaySignGiftPreview">
    <DaySignGiftPreview />
    <DialogFrame title="奖励预览" w={960} h={380}>
      <Reading name="lbl_tip" y={92} size={24} bold w={600} h={36} />
      <Well w={880} h={158} y={-32} />
      <ListView name="sv_list" render="onListRender" across w={868} h={130} y={-32} gap={14}>
        <RewardCell size={112} />
      </ListView>
    </DialogFrame>
  </node>
));
