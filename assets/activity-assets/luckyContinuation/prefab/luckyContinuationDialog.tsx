/*
 * Puts the shared Streak part in a dialog frame. luckyContinuationDialog2 uses the same part and
 * component without a frame, so edits to Streak reach both.
 */
import { prefab } from '#engine';
import { LuckyContinuationDialog } from '#client/activity/luckyContinuation/LuckyContinuationDialog.ts';
import { DialogFrame } from '#client/kit/index.ts';
import { Streak } from '../../parts/streak.tsx';

export default prefab(() => (
  <node name="luckyContinuationDialog">
    <LuckyContinuationDialog />
    <DialogFrame w={980} h={530} title="好运连连">
      <Streak y={-18} />
    </DialogFrame>
  </node>
));
