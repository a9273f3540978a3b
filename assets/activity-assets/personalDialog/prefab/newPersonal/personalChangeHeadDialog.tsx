/*
 * Pairs the PersonalChangeHeadDialog component with the shared FaceFrame, which gets only a title
 * and a cancel text.
 */
import { prefab } from '#engine';
import { PersonalChangeHeadDialog } from '#client/activity/personalDialog/PersonalChangeHeadDialog.ts';
import { FaceFrame } from '#client/src/common/faces/FaceFrame.tsx';

export default prefab(() => (
  <node name="personalChangeHeadDialog">
    <PersonalChangeHeadDialog />
    <FaceFrame title="更换头像" cancel="取 消" />
  </node>
));
