/*
 * Builds one task row of the novice gift dialog, with its progress, rewards and action.
 */
import { Layout, prefab } from '#engine';
import { NoviceGiftItem } from '#client/activity/noviceGift/NoviceGiftItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { EDGE, Figures, Heading, INK, Progress, Row, TextButton } from '#client/kit/index.ts';

/**
 * The two buttons and nd_got share x 286, and btn_go is the one visible at first, so a change of
 * state must hide one and show another. Rewards start empty; the 84 high holder matches the size
 * of noviceReward.
 */
export default prefab(() => (
  <Row name="noviceGiftItem" w={766} h={124}>
    <NoviceGiftItem pfb_reward={R['activity-assets'].noviceGift.view.ui.noviceReward} />
    <Heading name="lbl_task" size={26} align="left" x={-354} y={24} w={286} />
    <Progress name="pb_task" w={280} h={26} x={-214} y={-22}>
      <Figures name="lbl_progress" size={18} color={INK.white} edge={EDGE.amber} />
    </Progress>
    <node name="nd_reward" x={54} h={84}>
      <Layout resize="container" spacingX={10} />
    </node>
    <TextButton name="btn_go" text="去对局" size="s" tone="jade" w={150} x={286} />
    <TextButton name="btn_get" text="领取" size="s" w={150} x={286} active={false} />
    <Heading name="nd_got" text="已领取" size={26} color={INK.good} x={286} active={false} />
  </Row>
));
