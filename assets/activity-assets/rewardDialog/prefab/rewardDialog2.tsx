/*
 * Lays out a full-screen reward display: a title over light rays, a row of item cells and a set of
 * buttons and hints below. Nearly all of the controls start inactive, so the same tree serves
 * several ways of taking a reward, depending on which nodes RewardDialog2 turns on.
 */
import { Layout, prefab, Sprite } from '#engine';
import { ItemCell } from '#client/activity/rewardDialog/ItemCell.tsx';
import { RewardDialog2 } from '#client/activity/rewardDialog/RewardDialog2.ts';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, Hint, Picture, PictureButton, TextButton, Veil } from '#client/kit/index.ts';

const { ui } = R.common;
const { gain } = R['activity-assets'].texture;

/**
 * Positions of the title's stars. They are created with opacity 0, so they stay invisible until
 * something fades them in.
 */
const STARS = [
  [-330, 250],
  [305, 262],
  [-395, 165],
  [400, 190],
] as const;
/**
 * The shared height of the bottom row, so that its alternatives line up.
 */
const BELOW = -260;

/**
 * The screen-wide btn_normalGet comes first among its siblings, which keeps the later buttons
 * above it. On the bottom row btn_multipleGet and tips_close are both centred, so they should not
 * be active together, while btn_giveUp and tips_normalGet stand to the left and right. Five cells
 * are always created, whatever the number of rewards.
 */
export default prefab(() => (
  <node name="rewardDialog2">
    <RewardDialog2 />
    <Veil deep />
    <node name="nd_main">
      <node>
        {/* The whole screen takes the reward as it is. */}
        <node name="btn_normalGet" w={1334} h={750} active={false} />
        <Picture name="nd_light" src={ui.rays} w={920} h={920} y={214} opacity={150} />
        <Picture name="nd_bg" src={gain.band} w={1334} h={258} y={58} />
        <node name="nd_startFather">
          {STARS.map(([x, y]) => (
            <Picture src={gain.star} x={x} y={y} opacity={0} />
          ))}
        </node>
        <node name="nd_title" y={246}>
          <Sprite sizeMode="raw" spriteFrame={gain.title_gain} />
        </node>
        <Hint name="nd_rewardWrite" y={160} w={620} active={false} />
        <node name="rewardItemList" y={34} h={216}>
          <Layout resize="container" spacingX={18} />
          {[1, 2, 3, 4, 5].map(() => (
            <ItemCell />
          ))}
        </node>
        <Hint name="nd_tips_sprical" y={-96} w={640} active={false} />
        <PictureButton
          name="btn_multipleGet"
          face={ui.btn_amber_l}
          down={ui.btn_amber_l_down}
          w={250}
          h={88}
          y={BELOW}
          active={false}
        >
          <Picture src={ui.sign_play} w={44} h={44} x={-84} y={4} />
          <ButtonText text="确定" size={38} y={4} />
        </PictureButton>
        <TextButton name="btn_giveUp" text="放弃领取" tone="wood" size="l" x={-300} y={BELOW} active={false} />
        <TextButton name="btn_use" text="去使用" tone="jade" size="l" active={false} />
        <Hint name="tips_normalGet" text="点击屏幕直接领取>" x={302} y={BELOW} w={360} active={false} />
        <Hint name="tips_close" text="点击屏幕关闭" y={BELOW} w={360} active={false} />
      </node>
    </node>
  </node>
));
