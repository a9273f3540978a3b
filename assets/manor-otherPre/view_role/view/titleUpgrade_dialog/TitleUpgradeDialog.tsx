/*
 * Builds the full-screen celebration for a new title, with its icon, a rich text line and the
 * rewards. Rewards have two displays at the same place, a centred row and a scrolling list, both
 * using the reward cell of the manor level-up dialog.
 */
import { Layout, prefab, RichText } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, INK, ListView, Picture } from '#client/kit/index.ts';
import { TitleUpgradeDialog } from '#client/src/manor/view_role/TitleUpgradeDialog.ts';
import { Triumph } from '../../../parts/triumph.tsx';

const { UpgradeRewardItem } = R['manor-otherPre'].view_role.view.manorUpgrade_dialog;

/**
 * The list starts hidden and must not be shown together with rewardContent. At 104 per cell and a
 * gap of 14, seven rewards take 812 of the 900 units, while eight would need 930 and so call for
 * scrolling.
 */
export default prefab(() => (
  <node name="TitleUpgradeDialog" w={1334} h={750}>
    <TitleUpgradeDialog pfb_rewardItem={UpgradeRewardItem} />
    <Triumph>
      <Picture name="sp_icon" w={150} h={150} y={258} />
      <node name="rt_title" y={156} h={44}>
        <RichText fontSize={32} lineHeight={40} />
      </node>
      <Heading text="获得奖励" size={26} color={INK.white} y={104} />
      <node name="rewardContent" h={120} y={18}>
        <Layout type="horizontal" spacingX={14} resize="container" />
      </node>
      <ListView
        name="sv_reward"
        render="onRewardRender"
        row={UpgradeRewardItem}
        across
        w={900}
        h={120}
        y={18}
        gap={14}
        active={false}
      />
    </Triumph>
  </node>
));
