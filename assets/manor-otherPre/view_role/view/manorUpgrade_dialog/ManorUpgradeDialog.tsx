/*
 * Builds the full-screen celebration for a new manor level: the level on top, then a band of
 * unlocked things and a band of rewards. Both bands come from one helper, which prepares two
 * displays at the same place, a plain row and a scrolling list. The ManorUpgradeDialog component
 * receives the cell prefabs, and the lists get the same ones, so either display shows the same
 * cells.
 */
import { type Element, Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { EDGE, Heading, INK, ListView, Picture, Title } from '#client/kit/index.ts';
import { ManorUpgradeDialog } from '#client/src/manor/view_role/ManorUpgradeDialog.ts';
import { Triumph } from '../../../parts/triumph.tsx';

/**
 * These are asset routes, not imported components. Each is used twice below, as a component
 * property and as a list's cell, and the two uses must stay the same.
 */
const { UpgradeUnlockItem, UpgradeRewardItem } = R['manor-otherPre'].view_role.view.manorUpgrade_dialog;

/**
 * Node names and the render callback are plain strings, so the type checker won't notice if one
 * stops matching the component.
 */
interface Places {
  row: string;
  list: string;
  render: string;
  cell: AssetRoute;
  y: number;
}
/** A row of things: centred if there are few, otherwise scrollable. Seven fit, the most that a level opens. */
const Things = ({ row, list, render, cell, y }: Places): Element => (
  <node y={y}>
    <node name={row} h={160}>
      <Layout type="horizontal" spacingX={14} resize="container" />
    </node>
    <ListView name={list} render={render} row={cell} across w={1080} h={160} gap={14} active={false} />
  </node>
);

/**
 * The list in each band starts hidden while the row is active; showing both would draw the cells
 * twice. Rewards sit inside sp_reward_bg, so their y adds up: -152 and -24 put them at -176 within
 * Triumph.
 */
export default prefab(() => (
  <node name="ManorUpgradeDialog" w={1334} h={750}>
    <ManorUpgradeDialog pfb_unLockItem={UpgradeUnlockItem} pfb_rewardItem={UpgradeRewardItem} />
    <Triumph>
      <Picture src={R.common.public.items[10001]} w={186} h={186} y={266} />
      <Title name="lbl_level" size={64} y={264} edge={EDGE.amber} />
      <Heading name="lbl_lev" size={34} color={INK.white} y={157} w={800} />
      <Things row="unlockContent" list="sv_unlock" render="onUnlockRender" cell={UpgradeUnlockItem} y={30} />
      <node name="sp_reward_bg" w={900} h={170} y={-152}>
        <Heading text="获得奖励" size={26} color={INK.white} y={54} />
        <Things row="rewardContent" list="sv_list" render="onRewardRender" cell={UpgradeRewardItem} y={-24} />
      </node>
    </Triumph>
  </node>
));
