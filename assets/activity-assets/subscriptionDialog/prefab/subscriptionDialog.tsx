/*
 * Builds the subscription gift dialog: a headline, a reward row whose container resizes with its
 * cells, a note that the gift is collected at tomorrow's login, and the subscribe button.
 */
import { Layout, prefab } from '#engine';
import { SubscriptionsDialog } from '#client/activity/subscription/SubscriptionsDialog.ts';
import { DialogFrame, Heading, INK, Note, RewardCell, TextButton } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="subscriptionDialog">
    <SubscriptionsDialog />
    <DialogFrame title="游戏豆赠送" w={620} h={480}>
      <Heading name="write_1" text="大礼包，现在订阅就送" size={28} color={INK.gold} y={134} />
      <node name="rewardItem" y={28}>
        <Layout spacingX={26} resize="container" />
        <RewardCell size={130} />
      </node>
      <Note name="bg_tips" text="明天登录领取礼包" size={20} y={-72} />
      <TextButton name="btn_get" text="订阅奖励" w={240} y={-146} />
    </DialogFrame>
  </node>
));
