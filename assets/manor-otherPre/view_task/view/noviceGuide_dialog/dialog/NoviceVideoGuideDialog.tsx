import { prefab } from '#engine';
import { TextButton } from '#client/kit/index.ts';
import { NoviceVideoGuideDialog } from '#client/src/manor/view_guide/NoviceVideoGuideDialog.ts';
import { Steps } from '../../../../../activity-assets/parts/steps.tsx';

export default prefab(() => (
  <node name="NoviceVideoGuideDialog" w={1334} h={750}>
    <NoviceVideoGuideDialog />
    <Steps title=" ">
      <TextButton name="btn_know" text="知道了" y={-200} />
    </Steps>
  </node>
));
