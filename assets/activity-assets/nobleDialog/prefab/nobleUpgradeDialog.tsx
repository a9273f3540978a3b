/*
 * Builds the noble level-up screen over a deep veil, stacking rays, title, badge and closing hint
 * in nd_main. The rays come first so that the badge is drawn in front of them.
 */
import { prefab } from '#engine';
import { NobleUpgradeDialog } from '#client/activity/nobleDialog/NobleUpgradeDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { EDGE, Hint, Picture, Title, Veil } from '#client/kit/index.ts';
import { NobleBadge } from '../../parts/noble.tsx';

export default prefab(() => (
  <node name="nobleUpgradeDialog">
    <NobleUpgradeDialog />
    <Veil deep />
    <node name="nd_main">
      <Picture name="sp_slight" src={R.common.ui.rays} w={620} h={620} y={10} />
      <Title name="lbl_title" text="贵族等级提升" size={56} y={210} edge={EDGE.plum} />
      <NobleBadge size={260} y={6} />
      <Hint text="点击任意区域关闭界面" y={-232} />
    </node>
  </node>
));
