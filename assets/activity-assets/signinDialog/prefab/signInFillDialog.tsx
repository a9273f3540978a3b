/*
 * Builds the dialog for making up one missed day: the date, a row of rewards, and two ways to
 * sign, one marked with a play icon and one with a price.
 */
import { Layout, prefab } from '#engine';
import { SignInFillDialog } from '#client/activity/signinDialog/SignInFillDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  EDGE,
  Figures,
  Heading,
  INK,
  Picture,
  Reading,
  RewardCell,
  TextButton,
} from '#client/kit/index.ts';

const { ui, public: shared } = R.common;

/**
 * `item` stands beside `lay_reward` and not in it, so the row starts empty. The paid button takes
 * no `text`; its caption, item picture and cost sit in a layout that resizes to its content, so
 * the group stays together when the cost gains digits.
 */
export default prefab(() => (
  <node name="signInFillDialog">
    <SignInFillDialog />
    <DialogFrame title="补 签" w={640} h={440}>
      <Heading name="lbl_date" size={34} color={INK.gain} y={132} />
      <Reading text="立即补签获得奖励" y={90} />
      <node name="lay_reward" h={116} y={6}>
        <Layout resize="container" spacingX={18} />
      </node>
      <RewardCell name="item" size={110} />
      <TextButton name="btn_free" text="补签" icon={ui.sign_play} tone="jade" w={210} x={-124} y={-134} />
      <TextButton name="btn_pay" w={230} x={124} y={-134}>
        <node h={40} y={4}>
          <Layout resize="container" spacingX={6} />
          <Heading text="补签" size={32} color={INK.white} edge={EDGE.amber} />
          <Picture src={shared.items[5]} w={40} h={40} />
          <Figures name="lbl_cost" size={30} color={INK.white} edge={EDGE.amber} />
        </node>
      </TextButton>
    </DialogFrame>
  </node>
));
