import { prefab } from '#engine';
import { LuckyContinuationDialog } from '#client/activity/luckyContinuation/LuckyContinuationDialog.ts';
import { Streak } from '../../parts/streak.tsx';

/** A page of the offers hub. */
export default prefab(() => (
  <node name="luckyContinuationDialog2">
    <LuckyContinuationDialog />
    <Streak x={64} y={-10} />
  </node>
));
