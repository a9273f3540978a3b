/*
 * Builds a 110 by 110 box button that carries two behaviours on its root, Flight and Ending. The
 * button fills the root exactly, so both share the same bounds.
 */
import { prefab } from '#engine';
import { preferentialPropActBtn as Ending } from '#client/activity/preferentialDialog/preferentialPropActBtn.ts';
import { preferentialPropFlyBox as Flight } from '#client/activity/preferentialDialog/preferentialPropFlyBox.ts';
import { R } from '#client/core/common/reference/R.ts';
import { PictureButton } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="flyBox" w={110} h={110}>
    <Flight />
    <Ending />
    <PictureButton name="nd_box" face={R['activity-assets'].texture.gift.airdrop} w={110} h={110} />
  </node>
));
