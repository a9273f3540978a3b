/*
 * Builds the reward dialog: rays, stars and a title over a golden band, one area for the rewards
 * and a second for those of the pass, then the buttons and hints. Each area offers a plain row
 * that grows with its contents and a scrolling list, which starts hidden. Both lists and the
 * script use the same RewardItem prefab, so a reward looks alike wherever it is shown. Most
 * optional parts start hidden and are switched on by ManorRewardDialog.
 */
import { type Element, Layout, prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { EDGE, Hint, INK, ListView, Note, Picture, TextButton, Veil } from '#client/kit/index.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';

const { ui } = R.common;
const { gain } = R['activity-assets'].texture;
/**
 * The path follows the folders of the prefab, so moving RewardItem.tsx means changing it here.
 */
const { RewardItem } = R['manor-otherPre'].view_common.view.reward_dialog;

/**
 * Places of the stars as x and y from the centre of the dialog. They start at opacity 0 and stay
 * unseen until something fades them in.
 */
const STARS = [
  [-330, 250],
  [305, 262],
  [-235, 160],
  [255, 150],
  [-395, 165],
  [400, 190],
  [10, 318],
] as const;

/**
 * The container widens with its rewards. It appears once in each reward area under the same name,
 * sv_content, so it has to be looked up through its parent.
 */
const Row = (): Element => (
  <node name="sv_content" h={216}>
    <Layout type="horizontal" spacingX={18} resize="container" />
  </node>
);

/**
 * The order of sf_titles matters to a script that picks a title by index: the gain title is 0, the
 * activity title 1. The smaller rays are turned by 13 degrees so that their beams don't cover
 * those of the larger ones. The buttons btn_normalGet, btn_multipleGet and btn_use have no
 * position here and would lie on top of each other at the centre if shown without being placed.
 */
export default prefab(() => (
  <node name="RewardDialog" w={1334} h={750}>
    <ManorRewardDialog sf_titles={[gain.title_gain, gain.title_activity]} pfb_reward={RewardItem} />
    <Veil deep />
    <node name="nd_main">
      <Picture name="sp_light" src={ui.rays} w={920} h={920} y={214} opacity={150} />
      <node name="nd_bgArea">
        <Picture name="sp_dress" src={ui.rays} w={560} h={560} y={214} angle={13} opacity={110} />
        <Picture name="sp_content_bg" src={gain.band} w={1334} h={258} y={68} />
        <node name="title_bg" y={214} />
      </node>
      <node name="nd_stars">
        {STARS.map(([x, y]) => (
          <Picture src={gain.star} x={x} y={y} opacity={0} />
        ))}
      </node>
      <node name="sp_title" y={236}>
        <Sprite sizeMode="raw" />
      </node>
      <node name="nd_actRewardTips" y={160} active={false}>
        <Note name="label" size={24} bold color={INK.cream} edge={EDGE.coral} />
      </node>
      <node name="nd_rewardArea" y={68}>
        <Row />
        <ListView
          name="sv_reward"
          render="onRewardListRender"
          row={RewardItem}
          across
          w={1100}
          h={220}
          gap={18}
          active={false}
        />
      </node>
      <Hint name="lbl_passTips" text="购买高级通行证可获得" y={22} active={false} />
      <node name="nd_centerPassArea" y={-113} active={false}>
        <Row />
        <ListView
          name="sv_list"
          render="onPassRewardListRender"
          row={RewardItem}
          across
          w={1100}
          h={220}
          gap={18}
          active={false}
        />
      </node>
      <Hint name="nd_spricalTips" y={-132} w={640} active={false} />
      <TextButton name="btn_normalGet" text="直接领取" tone="wood" size="l" active={false} />
      <TextButton name="btn_multipleGet" text="确定" icon={ui.sign_play} w={270} size="l" active={false} />
      <TextButton name="btn_giveUp" text="放弃领取" tone="wood" size="l" active={false} x={-180} y={-222} />
      <TextButton name="btn_use" text="去使用" tone="jade" size="l" active={false} />
      <Hint name="nd_clickTips" text="点击屏幕任意位置继续" y={-312} active={false} />
    </node>
  </node>
));
