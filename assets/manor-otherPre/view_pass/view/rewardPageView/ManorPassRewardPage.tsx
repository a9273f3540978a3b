/*
 * Lays out the reward page of the pass: two horizontal bands with a fixed cap at the left of each,
 * and a sideways list of reward columns running over both. The list takes its row from the
 * ManorPassRewardItem prefab and has it filled by the handler named in render.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Heading, ListView, Picture, Tag, TextButton } from '#client/kit/index.ts';
import { ManorPassRewardPage } from '#client/src/manor/view_pass/ManorPassRewardPage.ts';

const art = R['manor-otherPre'].texture.pass;
/**
 * Distance of each band from the middle. It must match the y of 113 and -113 that
 * ManorPassRewardItem gives its two rewards, or these would slide off the bands.
 */
const BAND = 113;

/**
 * The list spans x -382 to 566, starting to the right of the caps. A gap of 0 lets the road pieces
 * of neighbouring columns join. The buy button and the owned tag share one place and both start
 * hidden.
 */
export default prefab(() => (
  <node name="ManorPassRewardPage" y={4}>
    <ManorPassRewardPage />
    <Picture src={art.band_normal} w={1142} h={138} y={BAND} />
    <Picture src={art.band_advanced} w={1142} h={138} y={-BAND} />
    <ListView
      name="comp_list"
      w={948}
      h={398}
      x={92}
      gap={0}
      across
      render="onRenderReward"
      row={R['manor-otherPre'].view_pass.view.rewardPageView.ManorPassRewardItem}
    />
    <Picture src={R.common.public.items[10001]} w={54} h={54} x={-382} />
    <Picture src={art.cap_normal} x={-464} y={BAND}>
      <Picture src={art.pass} w={78} h={78} x={-9} y={20} />
      <Heading text="经济通行证" size={24} color={0x0e474c} x={-9} y={-38} />
    </Picture>
    <Picture src={art.cap_advanced} x={-464} y={-BAND}>
      <Picture src={art.crown} w={50} h={50} x={-9} y={42} />
      <Heading text="高级通行证" size={24} color={0x7a3d0b} x={-9} y={4} />
      <TextButton name="btn_buy" tone="coral" size="s" w={126} x={-9} y={-36} limit={1000} active={false} />
      <Tag name="nd_owned" text="已开通" tone="leaf" w={100} x={-9} y={-36} active={false} />
    </Picture>
  </node>
));
