/*
 * Wraps the shared PropCount panel as an exchange dialog, choosing its title and icon 72, with
 * PropExchDialog on the root.
 */
import { prefab } from '#engine';
import { PropExchDialog } from '#client/hall/PropDialog/PropExchDialog.ts';
import { PropCount } from '../../parts/propCount.tsx';

export default prefab(() => (
  <node name="PropExchDialog">
    <PropExchDialog />
    <PropCount title="道具兑换" icon={72} />
  </node>
));
