/*
 * Lays out the dialog for changing the head picture, leaving the whole content to the shared
 * FaceFrame.
 */
import { prefab } from '#engine';
import { FaceFrame } from '#client/src/common/faces/FaceFrame.tsx';
import { HeadReplaceDialog } from '#client/src/manor/view_role/HeadReplaceDialog.ts';

export default prefab(() => (
  <node name="HeadReplaceDialog">
    <HeadReplaceDialog />
    <FaceFrame title="头像替换" cancel="返 回" />
  </node>
));
