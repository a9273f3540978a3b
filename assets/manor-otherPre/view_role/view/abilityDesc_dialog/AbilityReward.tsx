/*
 * Lays out one small reward, an icon with its count, which AbilityDescDialog hands to its title
 * panel.
 */
import { prefab } from '#engine';
import { Heading, Picture } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="AbilityReward" w={130} h={48}>
    <Picture name="sp_icon" w={40} h={40} x={-36} />
    <Heading name="lbl_count" size={23} align="left" x={-10} />
  </node>
));
