/*
 * Draws one tier line for an expanded income entry, with a label and a bonus.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, Picture } from '#client/kit/index.ts';

/**
 * The text columns repeat x -286 and 234 from the AddDescItem header so that names and amounts
 * line up; move them together.
 */
export default prefab(() => (
  <node name="IncomeTier" w={700} h={42}>
    <Picture name="bg" src={R.common.ui.row} w={700} h={42} opacity={130} />
    <Heading name="lbl_tier" size={22} align="left" x={-286} w={300} />
    <Heading name="lbl_bonus" size={22} align="right" x={234} w={170} />
  </node>
));
