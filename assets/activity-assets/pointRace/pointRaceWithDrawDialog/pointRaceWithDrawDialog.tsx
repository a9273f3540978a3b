import { prefab } from '#engine';
import { Layout } from '#engine';
import { PointRaceWithDrawDialog } from '#client/activity/pointRace/PointRaceWithDrawDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Note, Picture, TextButton } from '#client/kit/index.ts';

const PLACES = 4;

export default prefab(() => (
  <node name="pointRaceWithDrawDialog">
    <PointRaceWithDrawDialog />
    <DialogFrame title="奖品详情" w={700} h={420}>
      <node name="nd_rewards" y={46}>
        <Layout resize="container" spacingX={24} />
        {Array.from({ length: PLACES }, () => (
          <node w={132} h={170}>
            <Picture src={R.common.ui.cell_legend} w={124} h={124} y={16} />
            <Picture name="reward_icon" w={76} h={76} y={20} />
            <Note name="lbl_name" y={-66} size={18} w={150} h={24} />
          </node>
        ))}
      </node>
      <TextButton name="btn_get" text="领 奖" y={-132} />
    </DialogFrame>
  </node>
));
