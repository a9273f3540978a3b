/*
 * Wraps the shared PropCount panel as a purchase dialog, choosing its title and icon 5, with
 * PropBuyDialog on the root.
 */
import { prefab } from '#engine';
import { PropBuyDialog } from '#client/hall/PropDialog/PropBuyDialog.ts';
import { PropCount } from '../../parts/propCount.tsx';

export default prefab(() => (
  <node name="PropBuyDialog">
    <PropBuyDialog />
    <PropCount title="购买道具" icon={5} />
  </node>
));
